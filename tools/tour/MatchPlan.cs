using KZ.Config;
using KZ.Content;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>The settings of a match between pilots, the same in the tour and in the show scene.</summary>
public sealed record MatchPlan(string Stage, GameModeEnum Mode, int Players, int Seed)
{
    /// <summary>Seconds at the start of the first round in which the pilots touch nothing.</summary>
    public const float HandsOff = 10;

    const int Wins = 3;

    /// <summary>Whether the match is a room's, with the last players at a second machine.</summary>
    public bool WithGuest { get; init; }

    /// <summary>The players at the host: all but two with a guest, and at least one.</summary>
    public int HostPlayers => WithGuest ? Math.Max(Players - 2, 1) : Players;

    public string ModeId => Row.Id;

    /// <summary>The number of crews; null where each player is one.</summary>
    public int? Crews => Row.Crews > 1 ? 2 : null;

    /// <summary>The seconds of a round, as from the menu, so that a stage's final events come.</summary>
    public int StageTime => Row.Target?.Sets == ModeTarget.Setting.Minutes ? 90 : 300;

    /// <summary>The least that the menu offers; but a single flag would tell little.</summary>
    public int Score =>
        Mode == GameModeEnum.CaptureTheFlag ? 2 : Row.Target is { Sets: ModeTarget.Setting.Score, Values: [var least, ..] } ? least : 0;

    /// <summary>Free mode has no end.</summary>
    public bool HasRounds => Mode != GameModeEnum.Libre;

    /// <summary>Points decide, not who falls. A big fight's points are lives.</summary>
    public bool IsAboutPoints => Row.HasScoreStrip && Mode != GameModeEnum.BigFight;

    /// <summary>A single player has no opponent in these modes, so the round only has to end.</summary>
    public bool IsPractice => Players == 1 && Row.NeedsRivals;

    public static int UsualPlayers(GameModeEnum mode) => GameModes.Of(mode).Crews == 1 ? 2 : 8;

    ModeRow Row => GameModes.Of(Mode);

    /// <summary>Enters the players and starts a rotation of this one entry that never ends.</summary>
    public Pilots Launch()
    {
        // The computer's fighters wait for nobody.
        var pilots = Pilots.TakeOver(Row.Framing.Computers ? 0 : HandsOff);
        LocalGame.EnterMany(HostPlayers, Crews);
        var rotation = KZConfigLoader.CreateRotationConfig([Stage], Mode, Wins, random: false, StageTime, Score);
        rotation.RestartOnCompletion = true;
        if (WithGuest) LocalGame.StartForRoom(rotation, machines: 2, Players);
        else LocalGame.Start(rotation);
        return pilots;
    }
}
