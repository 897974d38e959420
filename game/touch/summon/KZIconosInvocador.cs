/*
 * Draws the summon bar's symbols in code instead of loading images. Obtener looks in a cache; on a
 * miss, Forma picks a distance function, which BuildTexture evaluates across a square texture. The
 * shape functions combine a few primitives from the end of the class, joined by Union, cut by
 * Subtract and hollowed by Outline. A shape's result must stay close to a true distance, because
 * Obtener turns it straight into the softness of the edge.
 */
using KZ.MobileControls;

namespace KZ.Movil;

/// <summary>The icons of the summon bar, in white. They are generated from signed distance functions, once each.</summary>
/// <remarks>
/// A shape returns the signed distance to its edge, which is negative inside. Coordinates range from -1 to 1, with y upwards.
/// </remarks>
public static class KZIconosInvocador
{
    public enum Icono
    {
        Empujar, Atraer, Pelota, PelotaGrande, Caja, Contenedor, Pebblecart, Confeti, Bot, BotGrande, BotPequeno,
        Bolo, Cojin, Cera, Regla, Dado,
    }

    /// <summary>The size of an icon's texture in pixels.</summary>
    public const int Lado = 96;

    static readonly Dictionary<Icono, Sprite> _cache = [];

    public static Sprite Obtener(Icono icono)
    {
        // An entry whose sprite is null counts as a miss and is overwritten below.
        if (_cache.TryGetValue(icono, out var known) && known != null) return known;
        var forma = Forma(icono);
        // Dividing by half brings the position into the -1 to 1 range, and multiplying by half
        // turns the distance back into pixels. The edge gives 0.5, half a pixel inside 1 and half
        // a pixel outside 0, which smooths the outline.
        var texture = MobileControlsSprites.BuildTexture(Lado, (x, y, half) => 0.5f - half * forma(new Vector2(x, y) / half));
        return _cache[icono] = new Sprite(texture);
    }

    /// <summary>
    /// Bruta serves the three bots. Enlarging the coordinates shrinks the drawing, and the factor
    /// behind the call scales the distance back: 1.25 and 0.8 cancel exactly. The small bot is
    /// squeezed by 1.08 across and 1.32 upwards, so its 0.8 is a compromise. Bot has no case of its
    /// own and takes the last one.
    /// </summary>
    public static Func<Vector2, float> Forma(Icono icono) => icono switch
    {
        Icono.Empujar => Empujar,
        Icono.Atraer => Atraer,
        Icono.Pelota => Pelota,
        Icono.PelotaGrande => PelotaGrande,
        Icono.Caja => Crate,
        Icono.Contenedor => Contenedor,
        Icono.Pebblecart => Face,
        Icono.Confeti => Confeti,
        Icono.BotGrande => static p => Bruta(new Vector2(0.85f * p.X, 0.85f * p.Y + 0.08f)) * 1.18f,
        Icono.BotPequeno => static p => Bruta(new Vector2(1.08f * p.X, 1.32f * p.Y + 0.02f)) * 0.8f,
        Icono.Bolo => Skittle,
        Icono.Cojin => Cushion,
        Icono.Cera => Crayon,
        Icono.Regla => Ruler,
        Icono.Dado => Die,
        _ => static p => Bruta(p * 1.25f + new Vector2(0, 0.02f)) * 0.8f,
    };

    internal static void ResetStatics() => _cache.Clear();

    // A pushing hand with lines of air.
    static float Empujar(Vector2 p) => Union(
        Caja(p - new Vector2(-0.05f, -0.12f), new Vector2(0.28f, 0.33f), 0.12f),
        Capsula(p, new Vector2(-0.25f, 0), new Vector2(-0.29f, 0.48f), 0.08f),
        Capsula(p, new Vector2(-0.11f, 0), new Vector2(-0.12f, 0.66f), 0.085f),
        Capsula(p, new Vector2(0.04f, 0), new Vector2(0.06f, 0.63f), 0.085f),
        Capsula(p, new Vector2(0.16f, 0), new Vector2(0.22f, 0.42f), 0.075f),
        Capsula(p, new Vector2(-0.32f, -0.12f), new Vector2(-0.55f, 0.12f), 0.085f),
        Capsula(p, new Vector2(0.5f, 0.2f), new Vector2(0.9f, 0.2f), 0.045f),
        Capsula(p, new Vector2(0.5f, -0.05f), new Vector2(0.9f, -0.05f), 0.045f),
        Capsula(p, new Vector2(0.5f, -0.3f), new Vector2(0.9f, -0.3f), 0.045f));

    // A horseshoe magnet with its poles upwards.
    static float Atraer(Vector2 p)
    {
        var middle = new Vector2(0, -0.05f);
        // The ring runs from radius 0.31 to 0.65 and is cut off above y = -0.02, which leaves the
        // lower half and a little overlap with the arms.
        var bow = Math.Max(Outline(Circulo(p - middle, 0.48f), 0.17f), p.Y - middle.Y - 0.03f);
        var arms = Caja(new Vector2(Math.Abs(p.X) - 0.48f, p.Y - 0.3f), new Vector2(0.17f, 0.35f), 0.02f);
        return Subtract(Union(bow, arms), Math.Abs(p.Y - 0.38f) - 0.04f);
    }

    static float Pelota(Vector2 p)
    {
        // Stretching x by 2.2 turns the circle into an upright ellipse that reaches about 0.28 to
        // each side. It also exaggerates distances sideways, which the division by 2 makes up for
        // in part.
        var seam = Outline(Circulo(new Vector2(p.X * 2.2f, p.Y), 0.62f), 0.07f) / 2;
        var lines = Math.Max(Union(seam, Math.Abs(p.Y) - 0.035f), Circulo(p, 0.62f));
        return Union(Outline(Circulo(p, 0.62f), 0.07f), lines);
    }

    // A larger ball beside a small figure.
    static float PelotaGrande(Vector2 p) => Union(
        Subtract(Circulo(p - new Vector2(0.12f, 0.05f), 0.72f), Circulo(p - new Vector2(-0.12f, 0.32f), 0.16f)),
        Circulo(p - new Vector2(-0.78f, -0.42f), 0.12f),
        Caja(p - new Vector2(-0.78f, -0.72f), new Vector2(0.12f, 0.16f), 0.09f));

    static float Crate(Vector2 p)
    {
        var inside = Caja(p, new Vector2(0.5f), 0.02f);
        // The diagonal plank and the crossbar are limited to the frame's opening by the Max below;
        // the crossbar alone would have no ends.
        var boards = Union(Capsula(p, new Vector2(-0.5f), new Vector2(0.5f), 0.07f), Math.Abs(p.Y) - 0.06f);
        return Union(Subtract(Caja(p, new Vector2(0.66f), 0.08f), inside), Math.Max(boards, inside));
    }

    static float Contenedor(Vector2 p)
    {
        var slots = Union(Slot(-0.36f), Slot(0), Slot(0.36f));
        return Union(
            Subtract(Caja(p - new Vector2(0, -0.12f), new Vector2(0.72f, 0.42f), 0.06f), slots),
            Capsula(p, new Vector2(-0.78f, 0.4f), new Vector2(0.62f, 0.62f), 0.06f),
            Circulo(new Vector2(Math.Abs(p.X) - 0.48f, p.Y + 0.68f), 0.13f));

        float Slot(float x) => Caja(p - new Vector2(x, -0.12f), new Vector2(0.045f, 0.25f), 0.03f);
    }

    static float Face(Vector2 p) => Subtract(
        Union(Caja(p - new Vector2(0, -0.18f), new Vector2(0.58f, 0.5f), 0.32f), Circulo(p - new Vector2(0, 0.25f), 0.55f)),
        Union(Circulo(new Vector2(Math.Abs(p.X) - 0.22f, p.Y - 0.12f), 0.12f), Caja(p - new Vector2(0, -0.28f), new Vector2(0.24f, 0.05f), 0.04f)));

    static float Confeti(Vector2 p)
    {
        var all = Circulo(p, 0.1f);
        for (var k = 0; k < 8; k++)
        {
            var angle = k * MathF.PI / 4 + 0.2f;
            // Pieces sit 0.4 radians past their ray, about midway to the next, since the rays are
            // a quarter of pi, or 0.785, apart. Odd ones lie farther out, and k = 0, 3 and 6 are
            // dots instead of turned slips.
            var at = p - Hacia(angle + 0.4f) * (k % 2 == 1 ? 0.78f : 0.66f);
            var piece = k % 3 == 0 ? Circulo(at, 0.08f) : Caja(Rotar(at, angle * 1.7f), new Vector2(0.1f, 0.05f), 0.02f);
            all = Union(all, piece, Capsula(p, Hacia(angle) * 0.22f, Hacia(angle) * 0.42f, 0.05f));
        }
        return all;

        static Vector2 Hacia(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));
    }

    static float Bruta(Vector2 p)
    {
        // Arms, legs and eyes are described once, for the right side, and mirrored by the absolute
        // x.
        var half = new Vector2(Math.Abs(p.X), p.Y);
        var body = Union(
            Caja(p - new Vector2(0, 0.12f), new Vector2(0.42f, 0.55f), 0.38f),
            Capsula(half, new Vector2(0.4f, 0.12f), new Vector2(0.68f, -0.2f), 0.12f),
            Capsula(half, new Vector2(0.18f, -0.4f), new Vector2(0.22f, -0.78f), 0.13f));
        return Subtract(body, Circulo(half - new Vector2(0.15f, 0.38f), 0.08f));
    }

    // A skittle with two bands round its neck.
    static float Skittle(Vector2 p)
    {
        // Half the width at each height: belly, neck and head.
        var width = p.Y < 0.3f
            ? 0.12f + 0.24f * MathF.Exp(-MathF.Pow((p.Y + 0.38f) / 0.42f, 2))
            : 0.12f + 0.08f * MathF.Exp(-MathF.Pow((p.Y - 0.62f) / 0.16f, 2));
        var pin = Union(Math.Max(Math.Max(Math.Abs(p.X) - width, p.Y - 0.62f), -0.88f - p.Y), Circulo(p - new Vector2(0, 0.66f), 0.2f));
        // The upper band reaches from 0.265 to 0.335 and so hides the small step at 0.3, where the
        // width changes formula, from about 0.137 to 0.122.
        return Subtract(pin, Union(Math.Abs(p.Y - 0.3f) - 0.035f, Math.Abs(p.Y - 0.14f) - 0.035f));
    }

    // A cushion with a button and folds.
    static float Cushion(Vector2 p)
    {
        var q = Vector2.Abs(p);
        // The sides bend inwards, so that the corners stick out.
        var cushion = Math.Max(q.X - 0.62f - 0.2f * q.Y * q.Y, q.Y - 0.5f - 0.24f * q.X * q.X);
        var folds = Capsula(q, new Vector2(0.2f, 0.16f), new Vector2(0.4f, 0.31f), 0.035f);
        return Subtract(cushion, Union(folds, Outline(Circulo(p, 0.1f), 0.035f)));
    }

    // A diagonal crayon in its paper sleeve.
    static float Crayon(Vector2 p)
    {
        // Turning the sample point by -45 degrees turns the drawing by +45, so the crayon can be
        // laid out along x and points to the upper right.
        var q = Rotar(p, -MathF.PI / 4);
        var tip = KZIconosTactiles.Triangulo(q.X, q.Y, 0.5f, -0.17f, 0.5f, 0.17f, 0.86f, 0) - 0.03f;
        var stick = Union(Caja(q - new Vector2(-0.22f, 0), new Vector2(0.7f, 0.24f), 0.05f), tip);
        var bands = Union(Math.Abs(q.X - 0.3f) - 0.035f, Math.Abs(q.X + 0.7f) - 0.035f);
        return Subtract(stick, Union(bands, Caja(q - new Vector2(-0.2f, 0), new Vector2(0.28f, 0.09f), 0.09f)));
    }

    // A diagonal ruler with its marks.
    static float Ruler(Vector2 p)
    {
        var q = Rotar(p, MathF.PI / 4);
        // Only the nearest mark is measured, which draws nine for the price of one: q.X = 0.55
        // gives 2.75, so step 3, at 0.6. The clamp allows none beyond 0.8 on either side.
        var step = Math.Clamp(MathF.Round(q.X / 0.2f), -4, 4);
        var mark = Caja(new Vector2(q.X - step * 0.2f, q.Y - 0.24f), new Vector2(0.035f, step % 2 == 0 ? 0.24f : 0.14f), 0);
        return Subtract(Caja(q, new Vector2(1.02f, 0.24f), 0.05f), mark);
    }

    static float Die(Vector2 p)
    {
        // Folding both axes turns one pip into four; the one in the centre makes five.
        var corner = Vector2.Abs(p) - new Vector2(0.34f);
        return Subtract(Caja(p, new Vector2(0.7f), 0.18f), Union(Circulo(corner, 0.13f), Circulo(p, 0.13f)));
    }

    static float Circulo(Vector2 p, float r) => p.Length() - r;

    static float Caja(Vector2 p, Vector2 mitad, float radio) => KZIconosTactiles.Caja(p.X, p.Y, 0, 0, mitad.X, mitad.Y, radio);

    static float Capsula(Vector2 p, Vector2 a, Vector2 b, float r) => KZIconosTactiles.Capsula(p.X, p.Y, a.X, a.Y, b.X, b.Y, r);

    static float Union(params ReadOnlySpan<float> shapes) => KZIconosTactiles.Min(shapes);

    /// <summary>
    /// Inside the hole its distance is negative, so the negated value is positive and wins.
    /// </summary>
    static float Subtract(float shape, float hole) => Math.Max(shape, -hole);

    static float Outline(float shape, float half) => Math.Abs(shape) - half;

    static Vector2 Rotar(Vector2 p, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return new Vector2(p.X * cos - p.Y * sin, p.X * sin + p.Y * cos);
    }
}
