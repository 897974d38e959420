namespace KZ.Game.Tool;

/// <summary>The settings of a blast; nothing sets it off.</summary>
public sealed class ExplosionVolume : PhysicsVolumeBase
{
    public Vector3 _explosionOrigin;
    public float _explosionForce, _explosionRadius, _explosionUplift;
}
