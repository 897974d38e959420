namespace Toybox;

/// <summary>A part of a texture for images, with borders that keep their size when the image grows.</summary>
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

    /// <summary>The borders in pixels, which are not stretched.</summary>
    public Padding Border { get; }

    /// <summary>The number of pixels in one unit of a canvas.</summary>
    public float PixelsPerUnit { get; }

    /// <summary>The width in pixels of an edge that lies outside the image's rectangle, such as a soft rim or a shadow.</summary>
    public float Rim { get; init; }

    /// <summary>The point by which a picture in the world is placed, from 0 to 1.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>The size in units, without the rim.</summary>
    public Vector2 Size => (Part.Size - new Vector2(Rim * 2)) / PixelsPerUnit;

    /// <summary>The part as texture coordinates.</summary>
    internal Rect Uv => InTexture(Part);

    /// <summary>The part without its rim.</summary>
    internal Rect FaceUv => InTexture(Part.Inset(Rim, Rim, Rim, Rim));

    Rect InTexture(Rect part) => new(part.X / Texture.Width, part.Y / Texture.Height, part.Width / Texture.Width, part.Height / Texture.Height);
}
