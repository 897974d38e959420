/*
 * Sets up the elimination rules of LastCrewStanding for players who are each their own crew, and
 * announces the result by bruiser instead of by crew.
 */
using KZ.Gamemodes;

namespace KZ.Game;

/// <summary>Melee: everybody against everybody.</summary>
public sealed class GameMode_Survival() : LastCrewStanding(Row)
{
    public const string ID = "melee";

    public static ModeRow Row { get; } = new()
    {
        Mode = GameModeEnum.Melee,
        Id = ID,
        Make = static () => new GameMode_Survival(),
        Crews = 0,
        NeedsRivals = true,
        IsElimination = true,
        NeedsSteadyGround = false,
        Target = Rounds,
        HasScoreStrip = false,
        HasScoreScreen = true,
        PlayerName = null,
        Framing = new(Computers: false),
    };

    public override bool IsGameValid() => localSingleCrew || CountParticipants() > 1;

    public override void SendRoundOverMessage(bool mapComplete)
    {
        // The surviving crews are turned into their bruisers first, and only a list of exactly one
        // names a winner; an empty or longer list is a draw.
        if (BruisersOf(GetRoundWinners()) is [var winner]) Announce(winner, mapComplete);
        else AnnounceDraw(mapComplete);
    }
}
