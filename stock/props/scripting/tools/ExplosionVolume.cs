namespace KZ.Game.Tool;

/// <summary>Settings of an explosion, which nothing triggers.</summary>
public sealed class ExplosionVolume : PhysicsVolumeBase
{
    public Vector3 _explosionOrigin;
    public float _explosionForce, _explosionRadius, _explosionUplift;
}
