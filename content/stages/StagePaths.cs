using KZ.Game;
using Wire;

namespace KZ.Content;

/// <summary>Builds navigation meshes in a stage's recipe, for computer bruisers.</summary>
public static class StagePaths
{
    /// <summary>The navigation mesh over the fixed, solid colliders in a box. Only a server builds it.</summary>
    public static NavSurface FixedMesh(Vector3 centre, Vector3 extents, NavSettings? settings = null) =>
        Surface(new GameObject("Navigation"), settings, surface => surface.Bounds = new Bounds(centre, extents));

    /// <summary>
    /// A mesh that moves with a thing. It lies over the given colliders, or over all solid ones that the thing has by now.
    /// </summary>
    public static NavSurface MovingMesh(GameObject thing, NavSettings? settings = null, params Collider[] colliders) =>
        Surface(thing, settings, surface => surface.Deck = colliders.Length > 0
            ? colliders
            : thing.GetAllInChildren<Collider>(inactive: true).FindAll(static collider => !collider.Trigger));

    /// <summary>Links these meshes wherever their edges come near each other, as they move.</summary>
    public static NavCrossings Crossings(params IEnumerable<NavSurface> meshes) =>
        new GameObject("Crossings").Add<NavCrossings>(crossings => crossings.Surfaces.AddRange(meshes));

    /// <summary>
    /// Enables the skills of computer bruisers for this stage: they climb and work together, and those of a wave enter one by one.
    /// </summary>
    public static void AddEnemySkills() => new GameObject("Enemies' skills").Add<EnemySkills>();

    static NavSurface Surface(GameObject owner, NavSettings? settings, Action<NavSurface> setUp) => owner.Add<NavSurface>(surface =>
    {
        (surface.Settings, surface.LayerMask) = (settings ?? new(), KZIATrepar.WorldLayers);
        surface.Enabled = !NetworkClient.active || NetworkServer.active;
        setUp(surface);
    });

    sealed class EnemySkills : Component
    {
        static float SecondsBetween(int enemies) => 1.5f;

        protected override void OnStarted()
        {
            KZIATrepar.MapaActivo = KZIATrepar.Avanzada = true;
            KZWavesHooks.AISpawnInterval ??= SecondsBetween;
        }

        protected override void OnDestroyed()
        {
            KZIATrepar.MapaActivo = KZIATrepar.Avanzada = false;
            if (KZWavesHooks.AISpawnInterval == SecondsBetween) KZWavesHooks.AISpawnInterval = null;
        }
    }
}
