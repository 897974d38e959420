using KZ.Networking.Objects;
using KZ.Networking.Utils;
using Skein.Model;
using Skein.Utils;

namespace KZ.Game;

/// <summary>Moves players to other crews for one stage, and back again.</summary>
/// <remarks>
/// A crew's record is removed with its last member, so players carry their wins along. Otherwise no rotation would ever be won.
/// </remarks>
sealed class Transfers
{
    readonly record struct Original(int Crew, int Wins, Colour Colour);

    readonly Dictionary<NetBruiser, Original> originals = [];

    /// <summary>The wins with which each crew began the stage.</summary>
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

    /// <summary>Lets the caller deal players out to other crews, each of which begins with the wins of its best member.</summary>
    public void Lend(List<NetBruiser> players, Action deal)
    {
        foreach (var player in players)
            originals.TryAdd(player, new Original(player.CrewId, Won(player.CrewId), player.PrimaryColor));
        deal();
        foreach (var crew in players.GroupBy(static player => player.CrewId, player => originals[player].Wins))
            KZNetUtils.SetCrewPlaylistScore(crew.Key, begunWith[crew.Key] = crew.Max());
    }

    /// <summary>
    /// Returns the players who are still there to their own crews and colours, with their own wins and those of this stage.
    /// </summary>
    public void Restore()
    {
        if (Wire.NetworkServer.active && NetUtils.Model != null)
        {
            var present = NetUtils.GetPlayers<NetBruiser>();
            var lent = originals.Where(original => present.Contains(original.Key) && original.Value.Crew >= 0).ToList();
            var wins = lent.ToLookup(static original => original.Value.Crew, original => original.Value.Wins + Won(original.Key.CrewId));
            foreach (var (player, original) in lent)
                if (original.Crew != player.CrewId) player.PrimaryColor = original.Colour;
            Move(lent.Select(static original => (original.Key, original.Value.Crew)));
            if (lent.Count > 0) present.FindAll(player => !originals.ContainsKey(player)).ForEach(KZNetUtils.BeginWithoutWins);
            foreach (var crew in wins) KZNetUtils.SetCrewPlaylistScore(crew.Key, crew.Max());
        }
        originals.Clear();
        begunWith.Clear();
    }

    /// <summary>The wins of a crew, without those with which it began the stage if players have been lent to it.</summary>
    int Won(int crew) => Math.Max(KZNetUtils.GetCrewPlaylistScore(crew) - begunWith.GetValueOrDefault(crew), 0);
}
