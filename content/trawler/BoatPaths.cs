using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using Wire;

namespace KZ.Content;

/// <summary>
/// Adds the boat's navigation mesh, links and throw points, with the ways out of the water. In waves the director brings its own.
/// </summary>
sealed class BoatPaths : Component
{
    readonly List<NavLink> links = [];
    NavInstance? mesh;

    /// <summary>The floors from the water up to the decks, in the hull's frame.</summary>
    public List<NavSource> Steps { get; } = [];

    protected override void OnStarted()
    {
        if (!NetworkServer.active || KZNetUtils.GetCurrentMode() == GameModeEnum.Waves) return;
        mesh = NavMesh.Add(KZTrawlerOleadas.Decks([.. Steps]), Transform);
        KZTrawlerOleadas.LinkDecks(Transform, links);
        KZTrawlerOleadas.CrearPuntosLanzamiento(Transform);
    }

    protected override void OnDestroyed()
    {
        links.ForEach(static link => link.Remove());
        if (mesh is { Valid: true }) mesh.Remove();
    }
}
