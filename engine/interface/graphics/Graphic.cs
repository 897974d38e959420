namespace Toybox;

/// <summary>The base of everything that a canvas draws, in the rectangle of its object.</summary>
public abstract class Graphic : Component
{
    static readonly List<Graphic> Fading = [];

    // The quads that were drawn last, and the state that they were drawn from.
    internal readonly GraphicMesh Mesh = new();
    internal bool ShapeStale = true, PlaceStale = true;
    internal ControlGroup? Group;
    internal ClipRegion? Clip;

    Colour tint = Colour.White;
    Fade fade;

    /// <summary>The colour, by which everything drawn is multiplied.</summary>
    public Colour Colour
    {
        get;
        set
        {
            if (field.Equals(value)) return;
            field = value;
            Retint();
        }
    } = Colour.White;

    public float Alpha
    {
        get => Colour.A;
        set => Colour = Colour.WithAlpha(value);
    }

    /// <summary>Whether pointers hit the graphic, visible or not.</summary>
    public bool TakesHits { get; set; } = true;

    /// <summary>A material that replaces the default one.</summary>
    public Material? Material
    {
        get;
        set
        {
            field = value;
            Retint();
        }
    }

    /// <summary>An outline or shadow; null for none.</summary>
    public GraphicOutline? Outline
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Redraw();
        }
    }

    /// <summary>The tint that fades multiply with the colour.</summary>
    public Colour Tint => tint;

    /// <summary>Fades the tint to a colour, with or without its alpha; 0 seconds set it at once.</summary>
    public virtual void CrossFade(Colour to, float seconds, bool ignoreTimeScale, bool withAlpha)
    {
        if (!withAlpha) to = to.WithAlpha(tint.A);
        if (!(seconds > 0) || !Running)
        {
            fade.Running = false;
            SetTint(to);
            return;
        }
        if (!fade.Listed) Fading.Add(this);
        fade = new Fade { From = tint, To = to, Seconds = seconds, Real = ignoreTimeScale, Running = true, Listed = true };
    }

    /// <summary>Has the graphic redrawn before the next picture.</summary>
    public void Redraw()
    {
        ShapeStale = true;
        CanvasChanges.Shapes = true;
    }

    /// <summary>Whether a point in the graphic's space hits it.</summary>
    protected internal virtual bool Hit(Vector2 point) => Area!.Rect.Contains(point);

    /// <summary>Adds the quads to the pen, in the space of the rectangle.</summary>
    protected virtual void Draw(Pen pen) { }

    /// <summary>Whether the quads depend on their size on the screen, and are aligned with whole pixels where possible.</summary>
    internal virtual bool Sharp => false;

    protected override void OnEnabled()
    {
        CanvasChanges.Order = true;
        Redraw();
        if (this is IMeasured && Area is { } area) Layout.Mark(area);
    }

    protected override void OnDisabled()
    {
        CanvasChanges.Order = true;
        if (fade.Running) SetTint(fade.To);
        fade.Running = false;
        if (this is IMeasured && Area is { } area) Layout.Mark(area);
    }

    protected override void OnRectangleChanged() => Redraw();

    void SetTint(Colour to)
    {
        if (tint.Equals(to)) return;
        tint = to;
        Retint();
    }

    void Retint()
    {
        PlaceStale = true;
        CanvasChanges.Shapes = true;
    }

    /// <summary>Draws the graphic with the canvas's pen.</summary>
    internal void DrawWith(Pen pen)
    {
        try
        {
            Draw(pen);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
        if (Outline is { } outline) pen.Outline(outline);
        pen.Close();
    }

    struct Fade
    {
        public Colour From, To;
        public float Seconds, Passed;
        public bool Real, Running, Listed;
    }

    internal static void UpdateFades()
    {
        for (var i = Fading.Count - 1; i >= 0; i--)
        {
            var graphic = Fading[i];
            ref var fade = ref graphic.fade;
            if (fade.Running)
            {
                fade.Passed += fade.Real ? Clock.RealDelta : Clock.Delta;
                fade.Running = fade.Passed < fade.Seconds;
                graphic.SetTint(fade.Running ? Colour.Lerp(fade.From, fade.To, fade.Passed / fade.Seconds) : fade.To);
            }
            if (fade.Running) continue;
            fade.Listed = false;
            Fading.RemoveAt(i);
        }
    }

    internal static void Reset() => Fading.Clear();
}
