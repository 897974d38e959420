using Wire;

namespace Skein.Utils;

/// <summary>A place of a stage where a bruiser can appear.</summary>
public abstract class SkeinSpawnPosition : NetworkStartPosition
{
    /// <summary>Nobody may appear here while it is set.</summary>
    public virtual bool Locked { get; set; }

    public virtual Vector3 Position => Transform.Position;
    public virtual Quaternion Rotation => Transform.Rotation;
}
