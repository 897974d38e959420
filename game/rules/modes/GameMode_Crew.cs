using KZ.Core.Bootstrappers;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Networking.Utils;

namespace KZ.Game;

/// <summary>Crew melee: team against team.</summary>
public sealed class GameMode_Crew() : LastCrewStanding(Row)
{
    public const string ID = "crew";

    readonly Transfers crews = new();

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

    public override void Init()
    {
        DealAtDedicatedHost();
        base.Init();
    }

    public override void JIPInitBruiser(NetBruiser bruiser)
    {
        base.JIPInitBruiser(bruiser);
        DealAtDedicatedHost();
    }

    public override void SetupCrewIDsForOnlineSession(int totalPlayers, bool privateGame)
    {
        if (privateGame) OneTeamPrevention();
        else SetBalancedTeams(2, totalPlayers);
        LogLV.LogFormatI("SETUP CREWS");
    }

    public override bool IsGameValid() => localSingleCrew || Crews.Count > 1;
    public override bool CanGoOn() => localSingleCrew || CountParticipants() > 1;

    public override void SendRoundOverMessage(bool mapComplete)
    {
        if (GetRoundWinners() is [var winner]) Announce(winner, winner.CrewColor, mapComplete);
        else AnnounceDraw(mapComplete);
    }

    public override void Cleanup()
    {
        base.Cleanup();
        crews.Restore();
    }

    /// <summary>Assigns crews on a dedicated host, where each player arrives as a crew of one.</summary>
    void DealAtDedicatedHost()
    {
        if (!NetworkBootstrapper.IsDedicatedServer) return;
        var players = KZNetUtils.GetRelevantBruisers();
        crews.Lend(players, () => SetupCrewIDsForOnlineSession(players.Count, privateGame: false));
        players.ForEach(Publish);
    }
}
