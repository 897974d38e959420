namespace Toybox;

/// <summary>The graphics of a canvas in the order in which they are drawn, and the quads that come of them.</summary>
sealed class CanvasLayer
{
    readonly List<Graphic> graphics = [];
    readonly QuadBatch batch = new();
    bool changed;

    public Canvas Canvas = null!, Root = null!;

    /// <summary>The place in the tree, for canvases with the same sorting order.</summary>
    public int Sequence;

    public List<Graphic> Graphics => graphics;

    public void Begin(Canvas canvas, Canvas root, int sequence)
    {
        (Canvas, Root, Sequence) = (canvas, root, sequence);
        graphics.Clear();
        changed = true;
    }

    public void End()
    {
        graphics.Clear();
        batch.Visible = false;
        Canvas = Root = null!;
    }

    /// <summary>Draws what is stale.</summary>
    public void Update(Pen pen)
    {
        foreach (var graphic in graphics)
        {
            var area = graphic.Area!;
            var mesh = graphic.Mesh;
            if (graphic.Sharp && !graphic.ShapeStale && IsBlurred(mesh, DensityOf(area))) graphic.ShapeStale = true;
            if (graphic.ShapeStale)
            {
                // Drawing may find that everything must be drawn again.
                graphic.ShapeStale = false;
                pen.Begin(DensityOf(area));
                graphic.DrawWith(pen);
                mesh.Take(pen);
                graphic.PlaceStale = true;
            }
            var opacity = graphic.Group is { } group ? group.Whole : 1;
            if (!graphic.PlaceStale && mesh.Opacity == opacity && mesh.ClipVersion == (graphic.Clip?.Version ?? 0) && mesh.Matrix == area.ToCanvas) continue;
            graphic.PlaceStale = false;
            var upright = graphic.Sharp && Root.Mode == CanvasMode.Overlay && area.ToCanvas is { M12: 0, M21: 0 };
            mesh.Place(area.ToCanvas, graphic.Colour * graphic.Tint, opacity, graphic.Clip, upright ? Root.Scale : 0);
            changed = true;
        }
        if (!changed) return;
        changed = false;
        batch.Clear();
        foreach (var graphic in graphics) graphic.Mesh.AddTo(batch, graphic.Material != null ? graphic.Material : graphic.Clip?.Material);
    }

    /// <summary>Tells the renderer where the quads belong.</summary>
    public void Show(int order)
    {
        var area = Root.Area!;
        batch.Order = order;
        batch.Layer = Root.GameObject.Layer;
        batch.Camera = Root.Camera;
        if (Root.Mode == CanvasMode.World)
        {
            batch.Space = QuadSpace.World;
            batch.Matrix = area.DrawnMatrix;
        }
        else if (Root.Mode == CanvasMode.Camera && Root.Camera != null)
        {
            batch.Space = QuadSpace.Camera;
            var scale = Root.Scale * Canvas.MetresPerPixel(Root.Camera, Root.PlaneDistance);
            batch.Matrix = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateTranslation(0, 0, Root.PlaneDistance);
        }
        else
        {
            batch.Space = QuadSpace.Overlay;
            batch.Matrix = area.WorldMatrix;
        }
        batch.Visible = true;
    }

    // World canvases come nearer and go. What lies on the screen is drawn for its very size, but not while it grows or shrinks.
    bool IsBlurred(GraphicMesh mesh, float density)
    {
        var drift = density / mesh.Density;
        if (drift is < 0.75f or > 1.34f) return true;
        if (Root.Mode == CanvasMode.World || MathF.Abs(drift - 1) < 0.004f) return false;
        var rests = mesh.SeenDensity == density;
        mesh.SeenDensity = density;
        // Still moving: look again in the next frame.
        if (!rests) CanvasChanges.Shapes = true;
        return rests;
    }

    float DensityOf(RectArea area) => Root.Scale * new Vector3(area.ToCanvas.M11, area.ToCanvas.M12, area.ToCanvas.M13).Length();
}
