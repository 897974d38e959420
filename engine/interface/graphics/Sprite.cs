namespace Toybox;

/// <summary>A part of a texture that images show, with borders that keep their size when the image grows.</summary>
public sealed class Sprite : Asset
{
    public Sprite(Texture texture, Rect? part = null, Padding border = default, float pixelsPerUnit = 1)
    {
        Name = texture.Name;
        Texture = texture;
        Part = part ?? new Rect(0, 0, texture.Width, texture.Height);
        Border = border;
        PixelsPerUnit = pixelsPerUnit;
    }

    public Texture Texture { get; }

    /// <summary>The part in pixels, from the lower left.</summary>
    public Rect Part { get; }

    /// <summary>The edges in pixels that are not stretched.</summary>
    public Padding Border { get; }

    /// <summary>How many pixels make one unit of a canvas.</summary>
    public float PixelsPerUnit { get; }

    /// <summary>Where a picture in the world is held, from 0 to 1.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>The size in units.</summary>
    public Vector2 Size => Part.Size / PixelsPerUnit;

    /// <summary>The part as texture coordinates.</summary>
    internal Rect Uv => new(Part.X / Texture.Width, Part.Y / Texture.Height, Part.Width / Texture.Width, Part.Height / Texture.Height);
}
