namespace Toybox;

/// <summary>A solid from which a navigation mesh is built, in the mesh's own space.</summary>
public readonly record struct NavSource
{
    public int Area { get; private init; }

    /// <summary>The transform of the mesh; without a mesh, that of a unit cube round the origin.</summary>
    internal Matrix4x4 Matrix { get; private init; }

    internal Mesh? Mesh { get; private init; }
    internal bool Convex { get; private init; }

    /// <summary>Whether it is not solid, and only sets the area of the floor inside.</summary>
    internal bool IsMark { get; private init; }

    internal static Bounds UnitCube => new(default, new Vector3(0.5f));

    internal Bounds Bounds => Enclose(Mesh?.Bounds ?? UnitCube, Matrix);

    public static NavSource Box(Vector3 centre, Vector3 size, Quaternion? rotation = null, int area = NavArea.Floor) => new()
    {
        Matrix = Matrix4x4.CreateScale(size) * Matrix4x4.CreateFromQuaternion(rotation ?? Quaternion.Identity)
            * Matrix4x4.CreateTranslation(centre),
        Area = area,
    };

    /// <summary>A thin level box, by its extents along x and z and its top.</summary>
    public static NavSource Slab(float x0, float x1, float z0, float z1, float top, int area = NavArea.Floor) =>
        Box(new((x0 + x1) / 2, top - 0.1f, (z0 + z1) / 2), new(x1 - x0, 0.2f, z1 - z0), area: area);

    /// <summary>A box that is not solid and sets the area of the floor inside.</summary>
    public static NavSource Mark(Vector3 centre, Vector3 size, int area, Quaternion? rotation = null) =>
        Box(centre, size, rotation, area) with { IsMark = true };

    /// <summary>A collider at its present pose, in world space or in the frame of a moving transform.</summary>
    public static NavSource Of(Collider collider, int area = NavArea.Floor, Transform? frame = null)
    {
        var (shape, mesh) = collider switch
        {
            BoxCollider box => (Matrix4x4.CreateScale(box.Size) * Matrix4x4.CreateTranslation(box.Centre), null),
            SphereCollider sphere => (Matrix4x4.CreateTranslation(sphere.Centre), MeshKit.Sphere(sphere.Radius, 16)),
            CapsuleCollider capsule => (Lying(capsule.Axis) * Matrix4x4.CreateTranslation(capsule.Centre),
                MeshKit.Capsule(capsule.Radius, Math.Max(capsule.Height, 2 * capsule.Radius), 16)),
            _ => (Matrix4x4.Identity, (collider as MeshCollider)?.Mesh ?? new Mesh()),
        };
        var matrix = shape * collider.Transform.WorldMatrix;
        if (frame != null)
            matrix *= Matrix4x4.CreateTranslation(-frame.Position) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(frame.Rotation));
        return new NavSource { Matrix = matrix, Mesh = mesh, Convex = collider is not MeshCollider { Convex: false }, Area = area };

        static Matrix4x4 Lying(int axis) =>
            axis == 0 ? Matrix4x4.CreateRotationZ(MathF.PI / 2) : axis == 2 ? Matrix4x4.CreateRotationX(MathF.PI / 2) : Matrix4x4.Identity;
    }

    /// <summary>The box along the axes round a transformed one.</summary>
    internal static Bounds Enclose(Bounds box, Matrix4x4 matrix)
    {
        return new Bounds(Vector3.Transform(box.Centre, matrix), Along(Vector3.UnitX) + Along(Vector3.UnitY) + Along(Vector3.UnitZ));

        Vector3 Along(Vector3 axis) => Vector3.Abs(Vector3.TransformNormal(axis * box.Extents, matrix));
    }
}
