namespace Toybox;

/// <summary>
/// A level of detail: a coarser mesh, or null for none, for a thing that covers less than this share of the picture's height.
/// </summary>
public readonly record struct DetailStep(float Height, Mesh? Mesh);

/// <summary>Draws a mesh at its object's pose.</summary>
public sealed class MeshRenderer : Renderer
{
    /// <summary>The mesh, which other renderers may share.</summary>
    public Mesh? Mesh { get; set; }

    /// <summary>The levels of detail, the largest height first.</summary>
    public DetailStep[] Details { get; set; } = [];

    public override Bounds Bounds => Mesh != null ? Around(Mesh.Bounds, Transform.DrawnMatrix) : new Bounds(Transform.DrawnPosition, Vector3.Zero);

    internal override void Collect(DrawList into)
    {
        var mesh = Mesh;
        if (mesh == null) return;
        if (Details.Length > 0)
        {
            var height = into.HeightOf(Bounds) * PictureSettings.DetailBias;
            foreach (var step in Details)
                if (height < step.Height) mesh = step.Mesh;
        }
        if (mesh != null) into.Add(this, mesh, Transform.DrawnMatrix);
    }
}
