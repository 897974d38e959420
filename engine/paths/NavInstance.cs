namespace Toybox;

/// <summary>
/// Navigation mesh data at a pose, which may be tilted or follow a transform. Queries are converted to its space; nothing is
/// copied.
/// </summary>
public sealed class NavInstance
{
    readonly Transform? follows;
    Vector3 position;
    Quaternion rotation;

    internal NavInstance(NavMeshData data, Vector3 position, Quaternion rotation, Transform? follows = null)
    {
        Data = data;
        this.position = position;
        this.rotation = rotation;
        this.follows = follows;
    }

    public NavMeshData Data { get; }

    /// <summary>Whether it has not been removed.</summary>
    public bool Valid { get; internal set; } = true;

    /// <summary>The transform that the mesh follows, or null.</summary>
    internal Transform? Deck => follows;

    /// <summary>The serial number of the newest hole that it was checked against.</summary>
    internal int LastHole { get; set; }

    public void Remove() => NavMesh.Remove(this);

    internal Vector3 ToWorld(Vector3 local)
    {
        Follow();
        return Vector3.Transform(local, rotation) + position;
    }

    internal Vector3 ToLocal(Vector3 point)
    {
        Follow();
        return Vector3.Transform(point - position, Quaternion.Conjugate(rotation));
    }

    internal Matrix4x4 ToWorldMatrix()
    {
        Follow();
        return Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(position);
    }

    // When the transform is destroyed, the mesh stays where it was last.
    void Follow()
    {
        if (follows != null) (position, rotation) = (follows.Position, follows.Rotation);
    }
}

/// <summary>A point on one rectangle of an instance. It moves with the instance.</summary>
readonly record struct NavPlace(NavInstance Instance, int Patch, Vector3 Local, int Version)
{
    public Vector3 World => Instance.ToWorld(Local);

    public int Area => Instance.Data.Patches[Patch].Area;

    /// <summary>Whether the instance is still there and its data is unchanged.</summary>
    public bool IsCurrent => Instance.Valid && Version == Instance.Data.Version;

    public bool SharesPatchWith(NavPlace other) => Instance == other.Instance && Patch == other.Patch && Version == other.Version;
}
