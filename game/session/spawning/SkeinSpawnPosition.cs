using Wire;

namespace Skein.Utils;

/// <summary>Base of the places on a stage where a bruiser can spawn.</summary>
public abstract class SkeinSpawnPosition : NetworkStartPosition
{
    /// <summary>Whether the place is taken, so that nobody can spawn here.</summary>
    public virtual bool Locked { get; set; }

    public virtual Vector3 Position => Transform.Position;
    public virtual Quaternion Rotation => Transform.Rotation;
}
