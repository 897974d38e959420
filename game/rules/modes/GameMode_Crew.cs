/*
 * Sets up the crew version of the elimination rules in LastCrewStanding, which decides when a
 * round ends and who survived it, and announces the result by crew.
 */
using KZ.Gamemodes;

namespace KZ.Game;

/// <summary>Crew melee: team against team.</summary>
public sealed class GameMode_Crew() : LastCrewStanding(Row)
{
    public const string ID = "crew";

    public static ModeRow Row { get; } = new()
    {
        Mode = GameModeEnum.CrewMelee,
        Id = ID,
        Make = static () => new GameMode_Crew(),
        Crews = 4,
        NeedsRivals = true,
        IsElimination = true,
        NeedsSteadyGround = false,
        Target = Rounds,
        HasScoreStrip = false,
        HasScoreScreen = true,
        PlayerName = "NAME_CREW",
        Framing = new(Computers: false),
    };

    public override bool IsGameValid() => localSingleCrew || Crews.Count > 1;
    /// <summary>
    /// Counts participants, not crews, so two players left in the same crew pass here although
    /// IsGameValid would refuse a start with that one crew.
    /// </summary>
    public override bool CanGoOn() => localSingleCrew || CountParticipants() > 1;

    public override void SendRoundOverMessage(bool mapComplete)
    {
        // The pattern matches exactly one surviving crew; none, or several, is a draw.
        if (GetRoundWinners() is [var winner]) Announce(winner, winner.CrewColor, mapComplete);
        else AnnounceDraw(mapComplete);
    }
}
