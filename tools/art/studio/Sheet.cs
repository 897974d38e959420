using KZ.Content.Interface;

namespace KZ.Art;

/// <summary>A picture in the making, with row 0 at the bottom. Its colours are multiplied by their alpha, so that they mix without fringes.</summary>
sealed class Sheet(int width, int height)
{
    readonly Vector4[] pixels = new Vector4[width * height];

    public int Width => width;
    public int Height => height;
    public Vector2 Size => new(width, height);

    /// <summary>The colour of a pixel; transparent beyond the edge.</summary>
    public Vector4 this[int x, int y] => (uint)x < width && (uint)y < height ? pixels[y * width + x] : default;

    /// <summary>The smallest rectangle round all pixels that are not transparent.</summary>
    public Rect Used
    {
        get
        {
            var (least, most) = (Size, Vector2.Zero);
            for (var i = 0; i < pixels.Length; i++)
            {
                var at = new Vector2(i % width, i / width);
                if (pixels[i].W > 0) (least, most) = (Vector2.Min(least, at), Vector2.Max(most, at + Vector2.One));
            }
            return new Rect(least, most - least);
        }
    }

    /// <summary>Lays a colour over each pixel.</summary>
    public Sheet Paint(Func<int, int, Colour> colourAt) => Lay(new Rect(Vector2.Zero, Size), (x, y) => Weighted(colourAt(x, y)));

    /// <summary>Fills a shape that is given by its signed distance.</summary>
    public Sheet Fill(Colour colour, Func<Vector2, float> distance) =>
        Paint((x, y) => colour.WithAlpha(colour.A * FlatShapes.Edge(distance(new Vector2(x + 0.5f, y + 0.5f)))));

    /// <summary>Lays a part of another sheet over a part of this one; each pixel is the mean of those that it covers.</summary>
    public Sheet Draw(Sheet other, Rect from, Rect to)
    {
        var step = from.Size / to.Size;
        return Lay(to, (x, y) =>
        {
            var low = from.Min + (new Vector2(x, y) - to.Min) * step;
            var high = low + step;
            var sum = Vector4.Zero;
            for (var v = (int)MathF.Floor(low.Y); v < high.Y; v++)
                for (var u = (int)MathF.Floor(low.X); u < high.X; u++)
                    sum += other[u, v] * (Math.Min(u + 1, high.X) - Math.Max(u, low.X)) * (Math.Min(v + 1, high.Y) - Math.Max(v, low.Y));
            return sum / (step.X * step.Y);
        });
    }

    /// <summary>Lays all of another sheet round a point.</summary>
    public Sheet Draw(Sheet other, Vector2 centre, float scale) =>
        Draw(other, new Rect(Vector2.Zero, other.Size), new Rect(centre - other.Size * scale / 2, other.Size * scale));

    /// <summary>Scales the drawing onto a new square sheet.</summary>
    public Sheet Scaled(int side) => new Sheet(side, side).Draw(this, new Rect(Vector2.Zero, Size), new Rect(0, 0, side, side));

    /// <summary>The drawing without its empty borders, scaled to fit a new sheet.</summary>
    /// <param name="height01">Where it stands in the room that is left: 0 at the bottom, 1 at the top.</param>
    /// <param name="largest">The most that it is scaled by.</param>
    public Sheet Fitted(int toWidth, int toHeight, float margin, float height01 = 0.5f, float largest = 1)
    {
        var used = Used;
        var room = new Vector2(toWidth, toHeight) - new Vector2(2 * margin);
        var size = used.Size * Math.Min(largest, Math.Min(room.X / used.Width, room.Y / used.Height));
        return new Sheet(toWidth, toHeight).Draw(this, used, new Rect(new Vector2(margin) + (room - size) * new Vector2(0.5f, height01), size));
    }

    /// <summary>Adds a rim all round, as a sticker has.</summary>
    public Sheet Outlined(float thickness, Colour colour)
    {
        var rim = new float[pixels.Length];
        var reach = (int)thickness + 2;
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                var cover = this[x, y].W;
                if (cover < 0.1f) continue;
                rim[y * width + x] = 1;
                if (this[x - 1, y].W + this[x + 1, y].W + this[x, y - 1].W + this[x, y + 1].W > 3.9f) continue;
                for (var v = Math.Max(y - reach, 0); v < Math.Min(y + reach + 1, height); v++)
                    for (var u = Math.Max(x - reach, 0); u < Math.Min(x + reach + 1, width); u++)
                        rim[v * width + u] = Math.Max(rim[v * width + u], thickness + cover - new Vector2(u - x, v - y).Length());
            }
        return new Sheet(width, height).Paint((x, y) => colour.WithAlpha(Math.Min(rim[y * width + x], 1))).Draw(this, Size / 2, 1);
    }

    public Picture ToPicture()
    {
        var bytes = new byte[pixels.Length * 4];
        // Clear pixels bleed into the edge when the picture is scaled, so they take the edge's colour.
        var edge = Array.Find(pixels, static pixel => pixel.W > 0.01f);
        for (var i = 0; i < pixels.Length; i++)
        {
            var own = pixels[i].W > 0.01f ? pixels[i] : edge;
            var colour = (own / own.W) with { W = pixels[i].W };
            for (var part = 0; part < 4; part++) bytes[i * 4 + part] = (byte)MathF.Round(Math.Clamp(colour[part], 0, 1) * 255);
        }
        return new Picture(width, height, bytes);
    }

    static Vector4 Weighted(Colour colour) => (Vector4)colour.WithAlpha(1) * colour.A;

    Sheet Lay(Rect part, Func<int, int, Vector4> over)
    {
        for (var y = Math.Max((int)part.Y, 0); y < Math.Min(part.Max.Y, height); y++)
            for (var x = Math.Max((int)part.X, 0); x < Math.Min(part.Max.X, width); x++)
            {
                var top = over(x, y);
                pixels[y * width + x] = top + pixels[y * width + x] * (1 - top.W);
            }
        return this;
    }
}
