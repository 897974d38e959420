using KZ.Game;

namespace KZ.Gamemodes;

/// <summary>
/// The table row of a game mode: all that the rest of the game must know of it. It stands beside the mode's rules and is listed in
/// <see cref="GameModes"/>.
/// </summary>
public sealed record ModeRow
{
    public required GameModeEnum Mode { get; init; }

    /// <summary>The mode's name in rotation files, in the session's model and in text keys.</summary>
    public required string Id { get; init; }

    /// <summary>Makes the rules for one stage.</summary>
    public required Func<GameMode> Make { get; init; }

    /// <summary>
    /// The crews that players choose from in the set-up; 0 where each player is a crew. From 2 on, rooms and servers deal the players out to
    /// two crews.
    /// </summary>
    public required int Crews { get; init; }

    /// <summary>Whether a lone player has nobody to beat, because the computer does not play.</summary>
    public required bool NeedsRivals { get; init; }

    /// <summary>
    /// Whether nobody respawns and the last crew standing wins. In all other modes part of the stage must last, or nobody could respawn.
    /// </summary>
    public required bool IsElimination { get; init; }

    /// <summary>
    /// Whether roaming decks, such as cable cars, must stay in place, because hills, bases or late entrants need them there.
    /// </summary>
    public required bool NeedsSteadyGround { get; init; }

    /// <summary>The set-up's row of values; null for a mode without one.</summary>
    public required ModeTarget? Target { get; init; }

    /// <summary>Whether the crews' points are shown above the match.</summary>
    public required bool HasScoreStrip { get; init; }

    /// <summary>Whether the crews' wins are shown after each stage.</summary>
    public required bool HasScoreScreen { get; init; }

    /// <summary>The text that names a player by the crew's colour, such as "Red team"; null for the colour alone.</summary>
    public required string? PlayerName { get; init; }

    /// <summary>The bruisers that the camera keeps in view, and how.</summary>
    public required ModeFraming Framing { get; init; }
}

/// <summary>How the camera frames a mode's bruisers.</summary>
/// <param name="Computers">Whether computer bruisers are kept in view too.</param>
/// <param name="FadeIn">Seconds over which a new bruiser is blended into the view; 0 for at once.</param>
/// <param name="PlayerRadius">Metres that stay visible round a player's bruiser.</param>
/// <param name="ComputerRadius">Metres that stay visible round a computer bruiser.</param>
public sealed record ModeFraming(bool Computers, float FadeIn = 0, float PlayerRadius = 1, float ComputerRadius = 0.3f);

/// <summary>
/// The target of a mode: the title of its row in the set-up, the setting that the row's value changes, and the values on offer.
/// </summary>
public sealed record ModeTarget(string Title, ModeTarget.Setting Sets, params int[] Values)
{
    public enum Setting { Wins, Score, Minutes, EndlessWaves }

    /// <summary>Text keys that are shown in place of the values 0, 1 and so on.</summary>
    public string[]? Labels { get; init; }
}
