using KZ.Networking.Objects;
using KZ.Networking.Utils;

namespace KZ.Game;

// For modes that change players' crews or costumes: each player's own are remembered, and restored for the next stage.
partial class GameMode
{
    readonly record struct Home(int Crew, int Wins, NetCostume Costume, Colour PrimaryColor, Colour CostumeColor);

    readonly Dictionary<NetBruiser, Home> homes = [];

    /// <summary>
    /// Remembers a player's crew, wins, costume and colours. Call it before any of them changes; only the first call counts.
    /// </summary>
    protected void RememberHome(NetBruiser player)
    {
        var wins = Math.Max(KZNetUtils.GetCrewPlaylistScore(player.CrewId), 0);
        homes.TryAdd(player, new Home(player.CrewId, wins, player.Costume, player.PrimaryColor, player.CostumeColor));
    }

    // The wins are restored too, because a crew's record is removed with its last member.
    protected void SendHome(NetBruiser player)
    {
        if (!homes.Remove(player, out var home))
        {
            if (IsInitialised) KZNetUtils.BeginWithoutWins(player);
            return;
        }
        player.Costume = home.Costume;
        player.PrimaryColor = home.PrimaryColor;
        player.CostumeColor = home.CostumeColor;
        MoveToCrew(player, home.Crew);
        KZNetUtils.SetCrewPlaylistScore(home.Crew, home.Wins);
    }
}
