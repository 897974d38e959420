using KZ.Networking.Utils.Spawn;

namespace KZ.Content;

/// <summary>Takes ground that can give way out of navigation and respawning while it is out of place.</summary>
sealed class Footing : Component
{
    /// <summary>The shift in metres and the tilt in degrees at which it counts as away. It is back within two thirds of them.</summary>
    const float Shifted = 0.6f, Tilted = 30;

    Vector3 place;
    Quaternion turn;
    List<KZSpawnPoint> points = [];

    public NavHole Hole { get; set; } = null!;

    protected override void OnAttached()
    {
        (place, turn) = (Transform.Position, Transform.Rotation);
        points = GetAllInChildren<KZSpawnPoint>().FindAll(static point => point.SpawnPointType.HasFlag(KZSpawnPoint.SpawnPointTypes.RespawnPoint));
    }

    protected override void OnStep()
    {
        // Only the tilt counts: a floor that merely spins is still there.
        var tilt = Maths.Angle(Vector3.Transform(Vector3.UnitY, Transform.Rotation * Quaternion.Inverse(turn)), Vector3.UnitY);
        var away = Math.Max(Vector3.Distance(Transform.Position, place) / Shifted, tilt / Tilted) > (Hole.Enabled ? 2 / 3f : 1);
        if (away || Hole.Enabled) SetAway(away);
    }

    protected override void OnDisabled() => SetAway(true);

    void SetAway(bool away)
    {
        if (Hole != null) Hole.Enabled = away;
        foreach (var point in points) point.Locked = away;
    }
}
