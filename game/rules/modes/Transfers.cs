using KZ.Networking.Objects;
using KZ.Networking.Utils;
using Skein.Model;
using Skein.Utils;

namespace KZ.Game;

/// <summary>Lends players to other crews for one stage, and gives them back.</summary>
/// <remarks>A crew's record goes with its last member, so players take their wins along: else no rotation would ever be complete.</remarks>
sealed class Transfers
{
    readonly record struct Home(int Crew, int Wins, Colour Colour);

    readonly Dictionary<NetBruiser, Home> homes = [];

    /// <summary>With how many wins each crew began to play together.</summary>
    readonly Dictionary<int, int> begunWith = [];

    /// <summary>Moves players for good, all at once, so that two crews can change places.</summary>
    public static void Move(IEnumerable<(NetBruiser Player, int Crew)> moves)
    {
        var movers = moves.Where(static move => move.Player.CrewId != move.Crew)
            .Select(static move => (move.Player, move.Crew, Wins: KZNetUtils.GetCrewPlaylistScore(move.Player.CrewId))).ToList();
        foreach (var (player, _, _) in movers) KZNetUtils.RemoveBruiserFromCrew(player);
        foreach (var (player, crew, wins) in movers)
        {
            player.CrewId = crew;
            KZNetUtils.SetBruisersCrew(player);
            NetUtils.Model!.UpdateCollectionItem(NetModelKeys.NET_PLAYERS, player);
            if (wins > KZNetUtils.GetCrewPlaylistScore(crew)) KZNetUtils.SetCrewPlaylistScore(crew, wins);
        }
    }

    public void Lend(List<(NetBruiser Player, int Crew)> moves) => Lend(moves.ConvertAll(static move => move.Player), () => Move(moves));

    /// <summary>Has players dealt to other crews. Each crew begins with the wins of its best member.</summary>
    public void Lend(List<NetBruiser> players, Action deal)
    {
        foreach (var player in players)
            homes.TryAdd(player, new Home(player.CrewId, Math.Max(KZNetUtils.GetCrewPlaylistScore(player.CrewId), 0), player.PrimaryColor));
        deal();
        foreach (var crew in players.GroupBy(static player => player.CrewId, player => homes[player].Wins))
            KZNetUtils.SetCrewPlaylistScore(crew.Key, begunWith[crew.Key] = crew.Max());
    }

    /// <summary>Gives those who are still there the crew and colour that they came with, and their own wins with those of this stage.</summary>
    public void Restore()
    {
        if (Wire.NetworkServer.active && NetUtils.Model != null)
        {
            var present = NetUtils.GetPlayers<NetBruiser>();
            var lent = homes.Where(home => present.Contains(home.Key) && home.Value.Crew >= 0).ToList();
            var wins = lent.ToLookup(static home => home.Value.Crew, home => home.Value.Wins + Won(home.Key.CrewId));
            foreach (var (player, home) in lent)
                if (home.Crew != player.CrewId) player.PrimaryColor = home.Colour;
            Move(lent.Select(static home => (home.Key, home.Value.Crew)));
            if (lent.Count > 0) present.FindAll(player => !homes.ContainsKey(player)).ForEach(KZNetUtils.BeginWithoutWins);
            foreach (var crew in wins) KZNetUtils.SetCrewPlaylistScore(crew.Key, crew.Max());
        }
        homes.Clear();
        begunWith.Clear();

        int Won(int crew) => Math.Max(KZNetUtils.GetCrewPlaylistScore(crew) - begunWith.GetValueOrDefault(crew), 0);
    }
}
