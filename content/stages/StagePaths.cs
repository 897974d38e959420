using KZ.Game;
using Wire;

namespace KZ.Content;

/// <summary>The lines of a stage's recipe that let computer bruisers find their way.</summary>
public static class StagePaths
{
    /// <summary>The navigation mesh over the fixed, solid colliders in a box. Only a server builds it.</summary>
    public static NavSurface Mesh(Vector3 centre, Vector3 size, NavSettings? settings = null) =>
        new GameObject("Navigation").Add<NavSurface>(surface =>
            (surface.Bounds, surface.Settings, surface.Enabled) = (new Bounds(centre, size), settings ?? new(), !NetworkClient.active || NetworkServer.active));

    /// <summary>While the stage lives, computer bruisers climb and work together, and those of a wave enter one by one.</summary>
    public static void FitForEnemies() => new GameObject("Enemies' skills").Add<EnemySkills>();

    sealed class EnemySkills : Component
    {
        static float SecondsBetween(int enemies) => 1.5f;

        protected override void OnStarted()
        {
            KZIATrepar.MapaActivo = KZIATrepar.Avanzada = true;
            KZWavesHooks.AISpawnInterval = SecondsBetween;
        }

        protected override void OnDestroyed()
        {
            KZIATrepar.MapaActivo = KZIATrepar.Avanzada = false;
            if (KZWavesHooks.AISpawnInterval == SecondsBetween) KZWavesHooks.AISpawnInterval = null;
        }
    }
}
