using KZ.Networking.Objects;
using KZ.Networking.Utils;

namespace KZ.Game;

// For modes that put players into other crews or clothes: what each brought to the stage, and takes on to the next.
partial class GameMode
{
    readonly record struct Home(int Crew, int Wins, NetCostume Costume, Colour PrimaryColor, Colour CostumeColor);

    readonly Dictionary<NetBruiser, Home> homes = [];

    /// <summary>Call it before anything of the player is changed; only the first time counts.</summary>
    protected void RememberHome(NetBruiser player)
    {
        var wins = Math.Max(KZNetUtils.GetCrewPlaylistScore(player.CrewId), 0);
        homes.TryAdd(player, new Home(player.CrewId, wins, player.Costume, player.PrimaryColor, player.CostumeColor));
    }

    // A crew's record goes with its last member, and its wins with it.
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
