using KZ.Networking.Utils.Spawn;

namespace KZ.Content;

/// <summary>On a deck that hangs: while it is too steep or has fallen, no path leads over it and nobody comes back on it.</summary>
sealed class Capsizing : Component
{
    const float Steepest = 40;

    NavSurface deck = null!;
    List<KZSpawnPoint> points = [];

    /// <summary>Below this height it has fallen.</summary>
    public float Lowest { get; set; }

    protected override void OnStarted()
    {
        (deck, Enabled) = (Get<NavSurface>()!, Stage.HasAuthority);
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
