namespace Toybox;

/// <summary>A mesh as part of a merged one, with its pose there.</summary>
/// <param name="Colour">Paints the part; without one it keeps its own colours, or is white.</param>
public sealed record MeshPart(Mesh Mesh, Vector3 At = default, Colour? Colour = null)
{
    /// <summary>The rotation by Euler angles in degrees.</summary>
    public Vector3 Angles { get; init; }

    public Vector3 Scale { get; init; } = Vector3.One;

    /// <summary>The material slot of the part's triangles; a part with several slots fills this one and those after it.</summary>
    public int Slot { get; init; }

    internal Matrix4x4 Pose => Matrix4x4.CreateScale(Scale) * Matrix4x4.CreateFromQuaternion(Maths.FromEuler(Angles)) * Matrix4x4.CreateTranslation(At);
}
