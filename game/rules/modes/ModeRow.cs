using KZ.Game;

namespace KZ.Gamemodes;

/// <summary>All that the game must know of a mode. It is written beside the mode's rules and named in <see cref="GameModes"/>.</summary>
public sealed record ModeRow
{
    public required GameModeEnum Mode { get; init; }

    /// <summary>The mode's name in rotation files, in the session's model and in text keys.</summary>
    public required string Id { get; init; }

    /// <summary>Makes the rules for one stage.</summary>
    public required Func<GameMode> Make { get; init; }

    /// <summary>The crews that players choose from in the set-up; 0 where each player is a crew.</summary>
    public required int Crews { get; init; }

    /// <summary>Whether a lone player has nobody to beat, because the computer does not play.</summary>
    public required bool NeedsRivals { get; init; }

    /// <summary>Whether the fallen stay out and the last crew standing wins. In all other modes a stage must keep its ground.</summary>
    public required bool IsElimination { get; init; }

    /// <summary>Whether decks that roam, such as cable cars, must stay in place, because hills, bases or late entrants need them there.</summary>
    public required bool NeedsSteadyGround { get; init; }

    /// <summary>The set-up's row of values; null for a mode without one.</summary>
    public required ModeTarget? Target { get; init; }

    /// <summary>Whether the crews' points stand over the match.</summary>
    public required bool HasScoreStrip { get; init; }

    /// <summary>Whether the crews' wins are shown after each stage.</summary>
    public required bool HasScoreScreen { get; init; }

    /// <summary>The text that names a player by the crew's colour, such as "Red team"; null for the colour alone.</summary>
    public required string? PlayerName { get; init; }

    /// <summary>Whom the camera keeps in view.</summary>
    public required ModeFraming Framing { get; init; }
}

/// <summary>How the camera frames a mode's bruisers.</summary>
/// <param name="Computers">Whether it follows computer bruisers too.</param>
/// <param name="FadeIn">Seconds in which it turns to somebody new; with 0 it does so at once.</param>
/// <param name="PlayerRadius">Metres that it leaves round a player's bruiser.</param>
/// <param name="ComputerRadius">Metres that it leaves round a computer bruiser.</param>
public sealed record ModeFraming(bool Computers, float FadeIn = 0, float PlayerRadius = 1, float ComputerRadius = 0.3f);

/// <summary>What a mode is played to: the title of the set-up's row, what its value sets, and the values on offer.</summary>
public sealed record ModeTarget(string Title, ModeTarget.Setting Sets, params int[] Values)
{
    public enum Setting { Wins, Score, Minutes, EndlessWaves }

    /// <summary>Words that are shown in place of the values 0, 1 and so on.</summary>
    public string[]? Labels { get; init; }
}
