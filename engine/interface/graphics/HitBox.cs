namespace Toybox;

/// <summary>An invisible graphic that only takes hits, in a rectangle of its own round the middle of the object's.</summary>
public sealed class HitBox : Graphic
{
    /// <summary>The size; zero for the object's.</summary>
    public Vector2 Size { get; set; }

    /// <summary>The offset from the middle of the object's rectangle.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>The width that is added on each side.</summary>
    public Vector2 Margin { get; set; }

    /// <summary>The smallest size of the box.</summary>
    public Vector2 Least { get; set; }

    /// <summary>The size of the box, with margin and minimum.</summary>
    public Vector2 Reach => Vector2.Max((Size == Vector2.Zero ? Area!.Size : Size) + 2 * Margin, Least);

    protected internal override bool Hit(Vector2 point) => new Rect(Area!.Rect.Centre + Offset - Reach / 2, Reach).Contains(point);
}
