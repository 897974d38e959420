using KZ.Gamemodes;

namespace KZ.Game;

/// <summary>Melee: everybody against everybody.</summary>
public sealed class GameMode_Survival() : LastCrewStanding(GameModeEnum.Melee)
{
    public const string ID = "melee";

    public override string GetID() => ID;

    public override bool IsGameValid() => localSingleCrew || CountParticipants() > 1;

    public override void SendRoundOverMessage(bool mapComplete)
    {
        if (BruisersOf(GetRoundWinners()) is [var winner]) Announce(winner, mapComplete);
        else AnnounceDraw(mapComplete);
    }
}
