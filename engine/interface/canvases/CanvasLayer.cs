namespace Toybox;

/// <summary>The graphics of a canvas in the order of drawing, and the quads made from them.</summary>
sealed class CanvasLayer
{
    /// <summary>The number of graphics in a batch. When one changes, only its batch is refilled and uploaded.</summary>
    const int GraphicsPerBatch = 48;

    readonly List<Graphic> graphics = [];
    readonly List<QuadBatch> batches = [];
    bool filled;

    public Canvas Canvas = null!, Root = null!;

    /// <summary>The position in the tree, which sorts canvases of the same sorting order.</summary>
    public int Sequence;

    public List<Graphic> Graphics => graphics;

    public void Begin(Canvas canvas, Canvas root, int sequence)
    {
        Canvas = canvas;
        Root = root;
        Sequence = sequence;
        graphics.Clear();
        filled = false;
    }

    public void End()
    {
        graphics.Clear();
        foreach (var batch in batches) batch.Visible = false;
        Canvas = Root = null!;
    }

    /// <summary>Redraws the graphics that have changed.</summary>
    public void Update(Pen pen)
    {
        for (var first = 0; first < graphics.Count; first += GraphicsPerBatch)
        {
            var end = Math.Min(first + GraphicsPerBatch, graphics.Count);
            var changed = !filled;
            for (var i = first; i < end; i++) changed |= Update(graphics[i], pen);
            if (!changed) continue;
            var share = first / GraphicsPerBatch;
            if (share == batches.Count) batches.Add(new QuadBatch());
            var batch = batches[share];
            batch.Clear();
            for (var i = first; i < end; i++)
            {
                var graphic = graphics[i];
                graphic.Mesh.AddTo(batch, graphic.Material != null ? graphic.Material : graphic.Clip?.Material);
            }
        }
        filled = true;
    }

    /// <summary>Updates the batches' place in the drawing order; gives the next free number.</summary>
    public int Show(int order)
    {
        var (space, matrix) = Place();
        var seen = space != QuadSpace.Camera || (Root.Camera!.Mask & 1 << Root.GameObject.Layer) != 0;
        var used = seen ? (graphics.Count + GraphicsPerBatch - 1) / GraphicsPerBatch : 0;
        for (var i = 0; i < batches.Count; i++)
        {
            var batch = batches[i];
            batch.Visible = i < used;
            if (i >= used) continue;
            batch.Order = order++;
            batch.Layer = Root.GameObject.Layer;
            batch.Camera = Root.Camera;
            batch.Space = space;
            batch.OnTop = Root.OnTop;
            batch.Matrix = matrix;
        }
        return order;
    }

    (QuadSpace, Matrix4x4) Place()
    {
        if (Root.Mode == CanvasMode.World) return (QuadSpace.World, Root.Area!.DrawnMatrix);
        if (Root.Mode == CanvasMode.Overlay || Root.Camera == null) return (QuadSpace.Overlay, Root.Area!.WorldMatrix);
        var scale = Root.Scale * Canvas.MetresPerPixel(Root.Camera, Root.PlaneDistance);
        return (QuadSpace.Camera, Matrix4x4.CreateScale(scale) * Matrix4x4.CreateTranslation(0, 0, Root.PlaneDistance));
    }

    /// <summary>Redraws a graphic if needed; true when its quads have changed.</summary>
    bool Update(Graphic graphic, Pen pen)
    {
        var area = graphic.Area!;
        var mesh = graphic.Mesh;
        if (graphic.Sharp && !graphic.ShapeStale && IsBlurred(mesh, DensityOf(area))) graphic.ShapeStale = true;
        if (graphic.ShapeStale)
        {
            // Drawing may find that everything must be redrawn.
            graphic.ShapeStale = false;
            pen.Begin(DensityOf(area));
            graphic.DrawWith(pen);
            mesh.Take(pen);
            graphic.PlaceStale = true;
        }
        var opacity = graphic.Group is { } group ? group.CombinedOpacity : 1;
        if (!graphic.PlaceStale && mesh.Opacity == opacity && mesh.ClipVersion == (graphic.Clip?.Version ?? 0) && mesh.Matrix == area.ToCanvas) return false;
        graphic.PlaceStale = false;
        mesh.Place(area.ToCanvas, graphic.Colour * graphic.Tint, opacity, graphic.Clip, graphic.Sharp ? ToWholePixels(area, mesh) : default);
        return true;
    }

    // Text is crisp when its pixels are those of the screen. While it turns or changes its size it is not aligned, or it would
    // jump.
    Vector3 ToWholePixels(RectArea area, GraphicMesh mesh)
    {
        if (Root.Mode != CanvasMode.Overlay || area.ToCanvas is not { M12: 0, M21: 0 } || MathF.Abs(DensityOf(area) / mesh.Density - 1) > 0.004f) return default;
        var corner = Root.Area!.Position;
        var at = new Vector2(area.ToCanvas.M41, area.ToCanvas.M42) * Root.Scale + new Vector2(corner.X, corner.Y);
        return new Vector3(MathF.Round(at.X) - at.X, MathF.Round(at.Y) - at.Y, 0) / Root.Scale;
    }

    // A canvas in the world may come closer or go away. On the screen, text is drawn for its exact size, but not while that
    // changes.
    bool IsBlurred(GraphicMesh mesh, float density)
    {
        var drift = density / mesh.Density;
        if (drift is < 0.75f or > 1.34f) return true;
        if (Root.Mode == CanvasMode.World || MathF.Abs(drift - 1) < 0.004f) return false;
        var rests = mesh.SeenDensity == density;
        mesh.SeenDensity = density;
        // The size is still changing: check again in the next frame.
        if (!rests) CanvasChanges.Shapes = true;
        return rests;
    }

    float DensityOf(RectArea area) => Root.Scale * new Vector3(area.ToCanvas.M11, area.ToCanvas.M12, area.ToCanvas.M13).Length();
}
