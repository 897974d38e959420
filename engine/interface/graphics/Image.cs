namespace Toybox;

/// <summary>How an image fills its rectangle.</summary>
public enum ImageFill
{
    /// <summary>The whole picture is stretched.</summary>
    Simple,

    /// <summary>The borders of the sprite keep their size, and the middle is stretched.</summary>
    Sliced,

    /// <summary>Only a part is shown, from the left; the borders of the sprite keep their size.</summary>
    Sideways,

    /// <summary>Only a part is shown, clockwise from the top.</summary>
    Clockwise,
}

/// <summary>Shows a sprite, a texture or a plain colour.</summary>
public class Image : Graphic, IMeasured
{
    /// <summary>The sprite. Without one the texture is shown, and without that a plain colour.</summary>
    public Sprite? Sprite
    {
        get;
        set
        {
            if (ReferenceEquals(field, value)) return;
            field = value;
            CanvasChanges.Places = true;
            Remeasure();
        }
    }

    /// <summary>A whole texture, shown when there is no sprite.</summary>
    public Texture? Texture
    {
        get;
        set
        {
            if (ReferenceEquals(field, value)) return;
            field = value;
            Remeasure();
        }
    }

    /// <summary>The part of the texture that is shown; it may reach beyond 0 and 1.</summary>
    public Rect TexturePart { get; set => Change(ref field, value); } = new(0, 0, 1, 1);

    /// <summary>How the picture fills the rectangle.</summary>
    public ImageFill Fill { get; set => Change(ref field, value); }

    /// <summary>The visible part of a partly filled image, from 0 to 1.</summary>
    public float Amount { get; set => Change(ref field, float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1)); } = 1;

    /// <summary>Whether the picture keeps its aspect ratio within the rectangle.</summary>
    public bool KeepAspect { get; set => Change(ref field, value); }

    public Extent Measure(bool vertical)
    {
        if (Sprite == null) return default;
        var border = Sprite.Border;
        var size = Fill != ImageFill.Sliced ? Sprite.Size
            : (new Vector2(border.Left + border.Right, border.Top + border.Bottom) - new Vector2(Sprite.Rim * 2)) / Sprite.PixelsPerUnit;
        return new Extent(0, vertical ? size.Y : size.X);
    }

    protected override void Draw(Pen pen)
    {
        var place = Area!.Rect;
        if (place.Width <= 0 || place.Height <= 0) return;
        var sprite = Sprite != null ? Sprite : null;
        var texture = sprite is not null ? sprite.Texture : Texture != null ? Texture : null;
        var uv = sprite?.Uv ?? TexturePart;
        pen.Texture = texture;
        if (KeepAspect && texture is not null)
        {
            var size = sprite?.Size ?? new Vector2(texture.Width, texture.Height) * uv.Size;
            var scale = Math.Min(place.Width / size.X, place.Height / size.Y);
            place = new Rect(place.Centre - size * scale / 2, size * scale);
        }
        if (sprite is not null && (Fill == ImageFill.Sliced || (Fill == ImageFill.Sideways && sprite.Border != default)))
        {
            DrawSliced(pen, sprite, place, uv, Fill == ImageFill.Sliced ? 1 : Amount);
            return;
        }
        if (sprite is { Rim: > 0 })
        {
            var rim = place.Size * sprite.Rim / (sprite.Part.Size - new Vector2(sprite.Rim * 2));
            place = place.Inset(-rim.X, -rim.Y, -rim.X, -rim.Y);
        }
        switch (Fill)
        {
            case ImageFill.Sideways:
                pen.Quad(place with { Width = place.Width * Amount }, uv with { Width = uv.Width * Amount }, Colour.White);
                break;
            case ImageFill.Clockwise: DrawClockwise(pen, place, uv); break;
            default: pen.Quad(place, uv, Colour.White); break;
        }
    }

    static void DrawSliced(Pen pen, Sprite sprite, Rect place, Rect uv, float amount)
    {
        var border = sprite.Border;
        // In a rectangle smaller than both borders these are scaled down.
        var across = border.Left + border.Right - sprite.Rim * 2;
        var upright = border.Bottom + border.Top - sprite.Rim * 2;
        var scale = Math.Min(1 / sprite.PixelsPerUnit, Math.Min(place.Width / Math.Max(1, across), place.Height / Math.Max(1, upright)));
        var end = amount < 1 ? place.X + place.Width * amount : float.MaxValue;
        var rim = sprite.Rim * scale;
        place = place.Inset(-rim, -rim, -rim, -rim);
        var texture = new Vector2(sprite.Texture.Width, sprite.Texture.Height);
        Span<float> x = [place.X, place.X + border.Left * scale, place.X + place.Width - border.Right * scale, place.X + place.Width];
        Span<float> y = [place.Y, place.Y + border.Bottom * scale, place.Y + place.Height - border.Top * scale, place.Y + place.Height];
        Span<float> u = [uv.X, uv.X + border.Left / texture.X, uv.X + uv.Width - border.Right / texture.X, uv.X + uv.Width];
        Span<float> v = [uv.Y, uv.Y + border.Bottom / texture.Y, uv.Y + uv.Height - border.Top / texture.Y, uv.Y + uv.Height];
        for (var row = 0; row < 3; row++)
            for (var column = 0; column < 3; column++)
            {
                var part = new Rect(x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]);
                if (part.Width <= 0 || part.Height <= 0) continue;
                var seen = Math.Clamp((end - part.X) / part.Width, 0, 1);
                if (seen == 0) continue;
                pen.Quad(part with { Width = part.Width * seen },
                    new Rect(u[column], v[row], (u[column + 1] - u[column]) * seen, v[row + 1] - v[row]), Colour.White);
            }
    }

    void DrawClockwise(Pen pen, Rect place, Rect uv)
    {
        // Goes round the rectangle from the top: each eighth ends at a corner or in the middle of a side.
        ReadOnlySpan<Vector2> rim = [new(0, 1), new(1, 1), new(1, 0), new(1, -1), new(0, -1), new(-1, -1), new(-1, 0), new(-1, 1), new(0, 1)];
        var eighths = Amount * 8;
        for (var i = 0; i < 8 && eighths > i; i++)
        {
            var end = rim[i + 1];
            if (eighths < i + 1)
            {
                var angle = eighths * MathF.PI / 4;
                end = new Vector2(MathF.Sin(angle), MathF.Cos(angle));
                end /= Math.Max(MathF.Abs(end.X), MathF.Abs(end.Y));
            }
            pen.Quad(On(place, default), On(place, rim[i]), On(place, end), On(place, end), On(uv, default), On(uv, rim[i]), On(uv, end), On(uv, end), Colour.White);
        }

        static Vector2 On(Rect rect, Vector2 at) => rect.Centre + at * rect.Size / 2;
    }

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Redraw();
    }

    void Remeasure()
    {
        Redraw();
        if (GameObject is not null && Area is { } area) Layout.Mark(area);
    }
}
