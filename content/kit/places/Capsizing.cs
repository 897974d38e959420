using KZ.Networking.Utils.Spawn;

namespace KZ.Content;

/// <summary>Takes a hanging deck out of navigation and respawning while it is too steep or has fallen.</summary>
sealed class Capsizing : Component
{
    const float Steepest = 40;

    NavSurface deck = null!;
    List<KZSpawnPoint> points = [];

    /// <summary>The height below which the deck counts as fallen.</summary>
    public float Lowest { get; set; }

    protected override void OnStarted()
    {
        deck = Get<NavSurface>()!;
        Enabled = Stage.HasAuthority;
        points = GetAllInChildren<KZSpawnPoint>().FindAll(static point => point.SpawnPointType.HasFlag(SpawnPoints.Respawn));
    }

    protected override void OnStep()
    {
        var bears = Maths.Angle(Transform.Up, Vector3.UnitY) <= Steepest && Transform.Position.Y > Lowest;
        if (bears == deck.Enabled) return;
        deck.Enabled = bears;
        foreach (var point in points) point.Locked = !bears;
    }
}
