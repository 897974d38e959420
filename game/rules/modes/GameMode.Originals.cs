using KZ.Networking.Objects;
using KZ.Networking.Utils;

namespace KZ.Game;

// For modes that change players' crews or costumes: each player's own are remembered, and restored for the next stage.
partial class GameMode
{
    readonly record struct Original(int Crew, int Wins, NetCostume Costume, Colour PrimaryColor, Colour CostumeColor);

    readonly Dictionary<NetBruiser, Original> originals = [];

    /// <summary>
    /// Remembers a player's crew, wins, costume and colours. Call it before any of them changes; only the first call counts.
    /// </summary>
    protected void RememberOriginal(NetBruiser player)
    {
        var wins = Math.Max(KZNetUtils.GetCrewPlaylistScore(player.CrewId), 0);
        originals.TryAdd(player, new Original(player.CrewId, wins, player.Costume, player.PrimaryColor, player.CostumeColor));
    }

    // The wins are restored too, because a crew's record is removed with its last member.
    protected void RestoreOriginal(NetBruiser player)
    {
        if (!originals.Remove(player, out var original))
        {
            if (IsInitialised) KZNetUtils.BeginWithoutWins(player);
            return;
        }
        player.Costume = original.Costume;
        player.PrimaryColor = original.PrimaryColor;
        player.CostumeColor = original.CostumeColor;
        MoveToCrew(player, original.Crew);
        KZNetUtils.SetCrewPlaylistScore(original.Crew, original.Wins);
    }
}
