using KZ.Core.Bootstrappers;
using KZ.Data;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;

namespace KZ.Game;

// The assignment of bruisers to crews, and the crews that are still in the round.
partial class GameMode
{
    readonly Transfers dealt = new();

    /// <summary>The model's own list of all bruiser records.</summary>
    protected static List<NetBruiser> Players => NetUtils.Model.Live()?.GetCollection<NetBruiser>(NetModelKeys.NET_PLAYERS) ?? [];

    /// <summary>The model's own list of all crews. <see cref="Publish(NetCrew)"/> changes it, so loop over a copy to publish.</summary>
    protected static List<NetCrew> Crews => NetUtils.Model.Live()?.GetCollection<NetCrew>(KZModelKeys.NET_CREWS) ?? [];

    /// <summary>The ids of the crews with a living member.</summary>
    public static List<int> RemainingCrewsAlive() => [.. Crews.Select(static crew => crew.CrewID).Where(HasLivingMember)];

    public static int GetNumRemainingCrewsAlive()
    {
        var count = 0;
        foreach (var crew in Crews)
            if (HasLivingMember(crew.CrewID)) count++;
        return count;
    }

    /// <summary>Counts the bruisers of members who play, without those that are out of the game. Does not allocate.</summary>
    public static int CountParticipants(bool onlyAlive = false)
    {
        var count = 0;
        foreach (var bruiser in Players)
            if (!bruiser.GameOver && (bruiser.Alive || !onlyAlive) && KZNetUtils.GetMember(bruiser) is { Spectating: false }) count++;
        return count;
    }

    /// <summary>
    /// Assigns the crews of a hosted game. In a public one there are two, or each player is a crew where the mode's row says so.
    /// </summary>
    public virtual void SetupCrewIDsForOnlineSession(int totalPlayers, bool privateGame)
    {
        if (row.Crews < 2)
        {
            if (!privateGame) Assign(KZNetUtils.GetRelevantBruisers(), static index => index);
            return;
        }
        if (privateGame) OneTeamPrevention();
        else SetBalancedTeams(2, totalPlayers);
        LogLV.LogFormatI("SETUP CREWS");
    }

    protected static bool HasLivingMember(int crewId)
    {
        foreach (var bruiser in Players)
            if (bruiser.Alive && bruiser.CrewId == crewId) return true;
        return false;
    }

    /// <summary>All bruisers of some crews, alive or not.</summary>
    protected static List<NetBruiser> BruisersOf(List<NetCrew> crews) =>
        [.. crews.SelectMany(static crew => KZNetUtils.GetBruisersInCrew(crew.CrewID))];

    /// <summary>Splits the players into two halves if they are all in one crew.</summary>
    protected static void OneTeamPrevention()
    {
        var bruisers = KZNetUtils.GetRelevantBruisers();
        if (AreOneCrew(bruisers)) Assign(bruisers, index => index < bruisers.Count / 2 ? 0 : 1);
    }

    protected static void OneTeamPrevention(int totalTeams)
    {
        if (AreOneCrew(KZNetUtils.GetRelevantBruisers())) SetBalancedTeams(totalTeams);
    }

    /// <summary>Deals the players out to the crews in turn.</summary>
    protected static void SetBalancedTeams(int totalTeams)
    {
        if (totalTeams < 1) return;
        var bruisers = KZNetUtils.GetRelevantBruisers();
        if (bruisers.Count == 0) LogLV.LogFormatI("[GAMEMODE] SetBalancedTeams: ERROR no bruisers to assign");
        else LogLV.LogFormatI("[GAMEMODE] SetBalancedTeams: Single pool | Size: {0}", bruisers.Count);
        Assign(bruisers, index => index % totalTeams);
    }

    /// <summary>Deals the players out to crews. Players from one lobby stay together; a single party is split by machine.</summary>
    protected static void SetBalancedTeams(int totalTeams, int totalPlayers)
    {
        var members = NetUtils.GetParticipatingMembers();
        var parties = Parties(members);
        if (parties.Count < 2 || totalTeams < 1)
        {
            SplitByMachine(members, (totalPlayers + 1) / 2);
            return;
        }
        var sizes = new int[totalTeams];
        foreach (var party in parties.OrderBy(static party => party.Count))
        {
            var smallest = Array.IndexOf(sizes, sizes.Min());
            Assign(party, _ => smallest);
            sizes[smallest] += party.Count;
        }
    }

    /// <summary>Moves a bruiser into a crew, which is made if it is new. A crew that it leaves empty goes.</summary>
    protected static void MoveToCrew(NetBruiser bruiser, int crewId)
    {
        if (bruiser.CrewId != KZNetUtils.NoCrew) KZNetUtils.RemoveBruiserFromCrew(bruiser);
        bruiser.CrewId = crewId;
        KZNetUtils.SetBruisersCrew(bruiser);
    }

    /// <summary>
    /// Assigns crews for this stage on a dedicated host, where each player arrives as a crew of one. Those of a private game have chosen.
    /// </summary>
    void DealAtDedicatedHost()
    {
        if (row.Crews < 2 || !NetworkBootstrapper.IsDedicatedServer) return;
        var players = KZNetUtils.GetRelevantBruisers();
        dealt.Lend(players, () => SetupCrewIDsForOnlineSession(players.Count, KZNetUtils.IsPrivateGame));
        players.ForEach(Publish);
    }

    static void Assign(List<NetBruiser> bruisers, Func<int, int> crewOfIndex)
    {
        for (var i = 0; i < bruisers.Count; i++) MoveToCrew(bruisers[i], crewOfIndex(i));
    }

    static bool AreOneCrew(List<NetBruiser> bruisers) => bruisers.TrueForAll(bruiser => bruiser.CrewId == bruisers[0].CrewId);

    /// <summary>Groups the bruisers by lobby and platform; empty when a member's platform is not known.</summary>
    static List<List<NetBruiser>> Parties(List<NetMember> members)
    {
        var platforms = members.ConvertAll(KZNetUtils.GetPlatformForMember);
        if (platforms.Contains(null)) return [];
        return
        [
            .. platforms.GroupBy(static platform => (platform!.CurrentLobbyID?.ToString(), platform.UserInfo.platformKey))
                .Select(static party => party.SelectMany(KZNetUtils.GetBruisersForPlatform!).ToList()),
        ];
    }

    static void SplitByMachine(List<NetMember> members, int crewSize)
    {
        var sizes = new int[2];
        // The first crew is filled first, so whoever has its colour comes first, and whoever has the second's comes last.
        foreach (var bruisers in members.Select(NetUtils.GetPlayers<NetBruiser>).OrderBy(Turn))
        {
            var crew = Array.FindIndex(sizes, size => size + bruisers.Count <= crewSize);
            if (crew < 0)
            {
                // No crew has room for all bruisers of the machine.
                foreach (var bruiser in bruisers)
                {
                    var smaller = sizes[1] < sizes[0] ? 1 : 0;
                    MoveToCrew(bruiser, smaller);
                    sizes[smaller]++;
                }
                continue;
            }
            LogLV.LogFormatI("Assigning {0} to crew {1}", bruisers.Count, crew);
            Assign(bruisers, _ => crew);
            sizes[crew] += bruisers.Count;
        }

        static int Turn(List<NetBruiser> machine) =>
            ColorCacheHandler.GetIndexForCrewColor(machine.FirstOrDefault()?.PrimaryColor ?? default) switch { 0 => 0, 1 => 2, _ => 1 };
    }
}
