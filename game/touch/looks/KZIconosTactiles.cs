/*
 * Builds the button pictures in code, from formulas rather than image files. Each icon property
 * passes a key and a shape to Obtener, which rasterises the shape into a white sprite and records
 * the shape in _formas. BotonXbox then composes a face: DrawFace looks up the shapes of the two
 * given icons and evaluates them again at the size needed there. Both paths store their results
 * through BuiltIn.Share, so a key has to cover everything that affects the picture. Shapes are
 * combined with Min for a union and with Math.Max of a negated distance for a cut.
 */
namespace KZ.MobileControls;

/// <summary>
/// The icons of the moves, in white, and the round buttons with two of them. They are generated from signed distance functions, once each.
/// </summary>
/// <remarks>
/// A shape returns the signed distance to its edge, which is negative inside. Coordinates range from -1 to 1, with y upwards.
/// </remarks>
public static class KZIconosTactiles
{
    /// <summary>Sizes of an icon's and a button's texture in pixels.</summary>
    public const int Tam = 128, TamBoton = 256;

    /// <summary>
    /// Lets DrawFace redraw an icon sharply at another size instead of scaling its pixels. Obtener
    /// adds an entry when it generates a sprite, so a sprite from elsewhere has none.
    /// </summary>
    static readonly Dictionary<Sprite, Func<float, float, float>> _formas = [];

    /// <summary>
    /// The name serves as the key of the shared picture, so two icons must not use the same one.
    /// The shaft's rounded top reaches y = 0.27, well inside the head that starts at 0.02, which
    /// leaves no seam.
    /// </summary>
    public static Sprite Salto => Obtener(nameof(Salto), static (x, y) => Min(
        Triangulo(x, y, -0.55f, 0.02f, 0.55f, 0.02f, 0, 0.72f),
        Capsula(x, y, 0, -0.45f, 0, 0.10f, 0.17f),
        Capsula(x, y, -0.62f, -0.78f, 0.62f, -0.78f, 0.07f)));

    public static Sprite Puno => Obtener(nameof(Puno), static (x, y) =>
    {
        var body = Min(
            Caja(x, y, 0.08f, -0.05f, 0.42f, 0.36f, 0.16f),
            Circulo(x, y, -0.20f, 0.32f, 0.13f), Circulo(x, y, 0.02f, 0.34f, 0.13f),
            Circulo(x, y, 0.24f, 0.34f, 0.13f), Circulo(x, y, 0.44f, 0.30f, 0.12f));
        // These are cut out of the body below: the greater of body and -grooves is negative only
        // for points inside the body and outside the grooves. The lines are joined afterwards, so
        // the cut can't touch them.
        var grooves = Min(
            Capsula(x, y, -0.09f, 0.12f, -0.09f, 0.50f, 0.025f), Capsula(x, y, 0.13f, 0.12f, 0.13f, 0.50f, 0.025f),
            Capsula(x, y, 0.35f, 0.12f, 0.35f, 0.48f, 0.025f), Capsula(x, y, -0.30f, -0.05f, 0.30f, -0.05f, 0.03f));
        var lines = Min(Capsula(x, y, -0.95f, 0.22f, -0.55f, 0.22f, 0.055f), Capsula(x, y, -0.92f, -0.18f, -0.55f, -0.18f, 0.055f));
        return Min(Math.Max(body, -grooves), lines);
    });

    /// <summary>
    /// The fingers start at y = -0.10 or lower, inside the palm, whose top is at 0.02. Thus the
    /// union has no gaps between them.
    /// </summary>
    public static Sprite Agarrar => Obtener(nameof(Agarrar), static (x, y) => Min(
        Caja(x, y, 0.05f, -0.30f, 0.38f, 0.32f, 0.15f),
        Capsula(x, y, -0.22f, -0.10f, -0.24f, 0.50f, 0.09f), Capsula(x, y, -0.03f, -0.10f, -0.03f, 0.66f, 0.09f),
        Capsula(x, y, 0.16f, -0.10f, 0.18f, 0.62f, 0.09f), Capsula(x, y, 0.34f, -0.15f, 0.38f, 0.42f, 0.085f),
        Capsula(x, y, -0.25f, -0.38f, -0.62f, -0.02f, 0.095f)));

    public static Sprite Patada => Obtener(nameof(Patada), static (x, y) =>
    {
        // Turns the coordinates by 35 degrees (cosine 0.819, sine 0.574) and shifts them a little,
        // which makes the boxes appear turned anticlockwise. A rotation keeps distances, so the
        // edges stay equally smooth. The two lines use x and y and remain horizontal.
        var (u, v) = (0.819f * x + 0.574f * y - 0.05f, 0.819f * y - 0.574f * x + 0.05f);
        return Min(
            Caja(u, v, -0.12f, 0.20f, 0.20f, 0.42f, 0.10f), Caja(u, v, 0.10f, -0.32f, 0.42f, 0.17f, 0.16f),
            Capsula(x, y, -0.95f, 0.05f, -0.62f, 0.05f, 0.055f), Capsula(x, y, -0.90f, -0.32f, -0.60f, -0.32f, 0.055f));
    });

    public static Sprite Cabezazo => Obtener(nameof(Cabezazo), static (x, y) => Min(
        Circulo(x, y, -0.20f, 0, 0.48f),
        Capsula(x, y, 0.45f, 0, 0.88f, 0, 0.065f), Capsula(x, y, 0.38f, 0.38f, 0.70f, 0.66f, 0.065f),
        Capsula(x, y, 0.38f, -0.38f, 0.70f, -0.66f, 0.065f)));

    public static Sprite PatadaPie => Obtener(nameof(PatadaPie), static (x, y) =>
    {
        // The same technique as in Patada, here with 22 degrees.
        var (u, v) = (0.927f * x + 0.375f * y + 0.02f, 0.927f * y - 0.375f * x + 0.06f);
        var shoe = Min(
            Caja(u, v, -0.30f, 0.20f, 0.17f, 0.32f, 0.08f), Caja(u, v, 0.02f, -0.20f, 0.50f, 0.18f, 0.17f),
            Circulo(u, v, 0.38f, -0.22f, 0.17f), Caja(u, v, 0.02f, -0.47f, 0.54f, 0.07f, 0.06f));
        // Separates the sole from the shoe. The slot spans v from -0.40 to -0.35, while the sole
        // ends at -0.40 and the box above it begins at -0.38. Its half width of 0.60 exceeds the
        // sole's 0.54, so it cuts right through.
        var slot = Caja(u, v, 0.02f, -0.375f, 0.60f, 0.025f, 0);
        var lines = Min(Capsula(x, y, -0.98f, 0.10f, -0.68f, 0.10f, 0.055f), Capsula(x, y, -0.95f, -0.22f, -0.68f, -0.22f, 0.055f));
        var spark = Min(Capsula(x, y, 0.70f, 0.42f, 0.86f, 0.62f, 0.055f), Capsula(x, y, 0.78f, 0.18f, 0.98f, 0.22f, 0.055f));
        return Min(Math.Max(shoe, -slot), lines, spark);
    });

    public static Sprite Tumbado => Obtener(nameof(Tumbado), static (x, y) => Min(
        Capsula(x, y, -0.88f, -0.62f, 0.88f, -0.62f, 0.06f),
        Circulo(x, y, -0.62f, -0.20f, 0.21f),
        Capsula(x, y, -0.34f, -0.24f, 0.30f, -0.24f, 0.17f), Capsula(x, y, 0.30f, -0.24f, 0.82f, 0.12f, 0.12f),
        Capsula(x, y, -0.20f, -0.12f, 0.08f, 0.22f, 0.08f)));

    public static Sprite CabezazoImpacto => Obtener(nameof(CabezazoImpacto), static (x, y) =>
    {
        var star = Min(
            Capsula(x, y, 0.28f, 0.42f, 0.88f, 0.42f, 0.07f), Capsula(x, y, 0.58f, 0.12f, 0.58f, 0.72f, 0.07f),
            Capsula(x, y, 0.37f, 0.21f, 0.79f, 0.63f, 0.06f), Capsula(x, y, 0.37f, 0.63f, 0.79f, 0.21f, 0.06f));
        // Clears a circle of radius 0.40 around the star's centre. The star's arms reach 0.30 +
        // 0.07 = 0.37, which leaves a narrow gap between star and head.
        var head = Math.Max(Circulo(x, y, -0.28f, -0.08f, 0.50f), -Circulo(x, y, 0.58f, 0.42f, 0.40f));
        return Min(head, star);
    });

    public static Sprite Mover => Obtener(nameof(Mover), static (x, y) => Min(
        Triangulo(x, y, -0.26f, 0.42f, 0.26f, 0.42f, 0, 0.85f), Triangulo(x, y, -0.26f, -0.42f, 0, -0.85f, 0.26f, -0.42f),
        Triangulo(x, y, 0.42f, -0.26f, 0.85f, 0, 0.42f, 0.26f), Triangulo(x, y, -0.42f, 0.26f, -0.85f, 0, -0.42f, -0.26f),
        Circulo(x, y, 0, 0, 0.16f)));

    /// <summary>
    /// The second chevron is the first one moved down by 0.5.
    /// </summary>
    public static Sprite Correr => Obtener(nameof(Correr), static (x, y) => Min(
        Capsula(x, y, -0.6f, -0.05f, 0, 0.5f, 0.12f), Capsula(x, y, 0, 0.5f, 0.6f, -0.05f, 0.12f),
        Capsula(x, y, -0.6f, -0.55f, 0, 0, 0.12f), Capsula(x, y, 0, 0, 0.6f, -0.55f, 0.12f)));

    /// <summary>The icon with a key. It is generated from a shape when it is first needed.</summary>
    public static Sprite Obtener(string clave, Func<float, float, float> forma) => BuiltIn.Share("touch/icon-" + clave, () =>
    {
        // Multiplying by r turns the shape's units into pixels. The edge itself then gets an
        // opacity of 0.5, and half a pixel further in or out gives 1 or 0, which smooths the edge.
        var sprite = Make("KZ Icono " + clave, MobileControlsSprites.BuildTexture(Tam, (x, y, r) => Clamp01(forma(x / r, y / r) * -r + 0.5f)));
        _formas[sprite] = forma;
        return sprite;
    });

    /// <summary>A round button with an icon for a tap in the middle, and one for a hold in a dark badge at the lower right.</summary>
    /// <param name="grosor">The border's thickness as a share of the diameter.</param>
    public static Sprite BotonXbox(Sprite? alTocar, Sprite? alMantener, Colour relleno, Colour borde, float grosor)
    {
        // Holds all that DrawFace depends on. The thickness counts in thousandths, so 0.0301 and
        // 0.0304 share one picture, and the alpha of the colours makes no difference.
        var key = (alTocar != null ? alTocar.Id : 0, alMantener != null ? alMantener.Id : 0,
            Empaquetar(relleno), Empaquetar(borde), (int)MathF.Round(grosor * 1000));
        return BuiltIn.Share("touch/face-" + key, () => DrawFace(alTocar, alMantener, relleno, borde, grosor));
    }

    static Sprite DrawFace(Sprite? alTocar, Sprite? alMantener, Colour relleno, Colour borde, float grosor)
    {
        // An icon that is null or has no recorded shape is left out. Without a shape for the hold
        // there is no badge either, and the tap's icon is centred and slightly larger.
        var tap = alTocar != null ? _formas.GetValueOrDefault(alTocar) : null;
        var hold = alMantener != null ? _formas.GetValueOrDefault(alMantener) : null;
        var (middle, size) = hold is null ? (new Vector2(0.5f), 0.30f) : (new Vector2(0.46f, 0.55f), 0.29f);
        // Positions and sizes are shares of the diameter. The badge's centre is 0.41 from the
        // face's centre, so with its radius of 0.19 it would reach 0.60; the part beyond the
        // face's edge at 0.5 is cut off.
        var (badge, badgeRadius, badgeSize) = (new Vector2(0.79f, 0.21f), 0.19f, 0.114f);
        var rim = Math.Max(grosor * TamBoton, 1.5f);
        var (fill, border) = (new Vector3(relleno.R, relleno.G, relleno.B), new Vector3(borde.R, borde.G, borde.B));

        var pixels = new byte[TamBoton * TamBoton * 4];
        for (var row = 0; row < TamBoton; row++)
            for (var column = 0; column < TamBoton; column++)
            {
                var at = new Vector2(column + 0.5f, row + 0.5f) / TamBoton;
                var distance = TamBoton * Vector2.Distance(at, new Vector2(0.5f));
                // Pixels from the edge inwards. Values between 0 and 1 become the partial alpha of
                // the outermost ring, and larger ones are clamped by Byte. Skipped pixels keep
                // their zeros and are transparent.
                var cover = TamBoton / 2 - distance;
                if (cover <= 0) continue;

                // Blends from fill to border within one pixel. With a thickness of 0.03 the rim is
                // 7.68 pixels, so the blend is half done at a distance of 120.32.
                var colour = Vector3.Lerp(fill, border, Clamp01(distance - (TamBoton / 2 - rim) + 0.5f));
                // The icon's own white isn't used here: its ink darkens the face to black.
                if (tap is not null) colour *= 1 - Ink(tap, at - middle, size);
                if (hold is not null && (badgeRadius - Vector2.Distance(at, badge)) * TamBoton + 0.5f is > 0 and var inside)
                {
                    inside = Math.Min(inside, 1);
                    colour *= 1 - inside;
                    // The badge has just been blackened, along with any part of the tap's icon
                    // beneath it. The hold's icon is drawn on it in the fill colour, and the
                    // factor keeps it within the badge's smoothed edge.
                    colour = Vector3.Lerp(colour, fill, Ink(hold, at - badge, badgeSize) * inside);
                }
                var first = (row * TamBoton + column) * 4;
                for (var part = 0; part < 3; part++) pixels[first + part] = Byte(colour[part]);
                pixels[first + 3] = Byte(cover);
            }
        return Make("KZ Boton Xbox", new Texture(TamBoton, TamBoton, pixels) { Wrap = Wrap.Clamp });

        static float Ink(Func<float, float, float> forma, Vector2 from, float size)
        {
            var at = from / size;
            // An icon's coordinates run from -1 to 1 across twice its size, so size * TamBoton
            // converts a distance to pixels. Beyond 1.05 nothing is drawn, which also saves
            // evaluating the shape.
            return Math.Abs(at.X) > 1.05f || Math.Abs(at.Y) > 1.05f ? 0 : Clamp01(size * forma(at.X, at.Y) * -TamBoton + 0.5f);
        }
    }

    /// <summary>A colour as 24 bits, without its alpha.</summary>
    public static int Empaquetar(Colour c) => Byte(c.R) << 16 | Byte(c.G) << 8 | Byte(c.B);

    public static float Circulo(float x, float y, float cx, float cy, float r) => MathF.Sqrt((x - cx) * (x - cx) + (y - cy) * (y - cy)) - r;

    /// <summary>A line with rounded ends.</summary>
    public static float Capsula(float x, float y, float ax, float ay, float bx, float by, float r) => Segmento(x, y, ax, ay, bx, by) - r;

    /// <summary>A box with half its width and height, and with rounded corners.</summary>
    public static float Caja(float x, float y, float cx, float cy, float hx, float hy, float r)
    {
        // The half sizes include the rounding: the box is shrunk by r here and grown again at the
        // end. At 0.5 to the right of the centre with hx = 0.42 and r = 0.16, qx is 0.24 and the
        // result 0.08.
        var (qx, qy) = (Math.Abs(x - cx) + r - hx, Math.Abs(y - cy) + r - hy);
        var (ox, oy) = (Math.Max(qx, 0), Math.Max(qy, 0));
        return Math.Min(Math.Max(qx, qy), 0) + MathF.Sqrt(ox * ox + oy * oy) - r;
    }

    /// <summary>A triangle. Its corners can be in clockwise or anticlockwise order.</summary>
    public static float Triangulo(float x, float y, float ax, float ay, float bx, float by, float cx, float cy)
    {
        var nearest = Min(Segmento(x, y, ax, ay, bx, by), Segmento(x, y, bx, by, cx, cy), Segmento(x, y, cx, cy, ax, ay));
        // The signs tell on which side of each edge the point lies. It is inside if no two of them
        // are opposite; accepting both signs makes the order of the corners irrelevant.
        var c1 = Cruz(ax - cx, ay - cy, x - cx, y - cy);
        var c2 = Cruz(bx - ax, by - ay, x - ax, y - ay);
        var c3 = Cruz(cx - bx, cy - by, x - bx, y - by);
        return (c1 >= 0 && c2 >= 0 && c3 >= 0) || (c1 <= 0 && c2 <= 0 && c3 <= 0) ? -nearest : nearest;
    }

    /// <summary>The distance to a line segment.</summary>
    public static float Segmento(float x, float y, float ax, float ay, float bx, float by)
    {
        var (dx, dy) = (bx - ax, by - ay);
        // The nearest point's position along the segment, from 0 to 1. The lower limit of the
        // divisor avoids dividing zero by zero when both ends coincide; the result is then the
        // distance to that point.
        var along = Clamp01(((x - ax) * dx + (y - ay) * dy) / Math.Max(dx * dx + dy * dy, 0.000001f));
        return Circulo(x, y, ax + dx * along, ay + dy * along, 0);
    }

    public static float Cruz(float ax, float ay, float bx, float by) => ax * by - ay * bx;

    /// <summary>The union of shapes.</summary>
    public static float Min(params ReadOnlySpan<float> shapes)
    {
        // At least one shape is required, since an empty span throws here.
        var least = shapes[0];
        foreach (var shape in shapes) least = Math.Min(least, shape);
        return least;
    }

    internal static void ResetStatics() => _formas.Clear();

    static Sprite Make(string name, Texture texture)
    {
        texture.Name = name;
        return new Sprite(texture);
    }

    /// <summary>
    /// Clamping first keeps a value outside 0 to 1 from wrapping around in the cast.
    /// </summary>
    static byte Byte(float part) => (byte)MathF.Round(Clamp01(part) * 255);

    static float Clamp01(float value) => Math.Clamp(value, 0, 1);
}
