namespace Toybox;

/// <summary>Takes hits without being seen, in a rectangle of its own about the middle of the object's.</summary>
public sealed class HitBox : Graphic
{
    /// <summary>The size; zero for that of the object.</summary>
    public Vector2 Size { get; set; }

    /// <summary>From the middle of the object's rectangle to that of the box.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>How far the box reaches out on each side beyond that size.</summary>
    public Vector2 Margin { get; set; }

    /// <summary>The box is never smaller than this.</summary>
    public Vector2 Least { get; set; }

    /// <summary>The size with all of that.</summary>
    public Vector2 Reach => Vector2.Max((Size == Vector2.Zero ? Area!.Size : Size) + 2 * Margin, Least);

    protected internal override bool Hit(Vector2 point) => new Rect(Area!.Rect.Centre + Offset - Reach / 2, Reach).Contains(point);
}
