using KZ.Gamemodes;

namespace KZ.Game;

/// <summary>Crew melee: team against team.</summary>
public sealed class GameMode_Crew() : LastCrewStanding(GameModeEnum.CrewMelee)
{
    public const string ID = "crew";

    public override string GetID() => ID;

    public override void SetupCrewIDsForOnlineSession(int totalPlayers, bool privateGame)
    {
        if (privateGame) OneTeamPrevention();
        else SetBalancedTeams(2, totalPlayers);
        LogLV.LogFormatI("SETUP CREWS");
    }

    public override bool IsGameValid() => localSingleCrew || Crews.Count > 1;

    public override void SendRoundOverMessage(bool mapComplete)
    {
        if (GetRoundWinners() is [var winner]) Announce(winner, winner.CrewColor, mapComplete);
        else AnnounceDraw(mapComplete);
    }
}
