using KZ.Gamemodes;
using KZ.Networking.Objects;

namespace KZ.Game;

/// <summary>Base of the elimination modes, melee and crew melee: nobody respawns, and the last crew standing wins the stage.</summary>
public abstract class LastCrewStanding(ModeRow row) : GameMode(row)
{
    protected static ModeTarget Rounds { get; } = new("MENU_ROUNDS", ModeTarget.Setting.Wins, 1, 2, 3, 4, 5, 6, 7, 8);

    public override bool IsRoundOver() => GetNumRemainingCrewsAlive() < (localSingleCrew ? 1 : 2);

    public override List<NetCrew> GetRoundWinners() => Crews.FindAll(static crew => HasLivingMember(crew.CrewID));

    public override void EndRound() { }

    protected override bool IsFinalKnockout() => CountParticipants(onlyAlive: true) == 1;

    protected override bool GameWinnerFilter(NetCrew crew)
    {
        if (_Config is not null) return localSingleCrew || crew.CrewMapScore > 0;
        LogLV.LogFormatE("GAMEWINNERFILTER: Config is null, This is a problem, returning false for winner");
        return false;
    }
}
