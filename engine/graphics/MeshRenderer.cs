namespace Toybox;

/// <summary>Draws a mesh at the place of its object.</summary>
public sealed class MeshRenderer : Renderer
{
    /// <summary>The mesh; others may draw it too.</summary>
    public Mesh? Mesh { get; set; }

    public override Bounds Bounds => Mesh != null ? Around(Mesh.Bounds, Transform.DrawnMatrix) : new Bounds(Transform.DrawnPosition, Vector3.Zero);

    internal override void Collect(DrawList into)
    {
        if (Mesh != null) into.Add(this, Mesh, Transform.DrawnMatrix);
    }
}
