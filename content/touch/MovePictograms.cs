using static KZ.MobileControls.KZIconosTactiles;

namespace KZ.Content.Touch;

/// <summary>
/// The pictograms on the buttons of the touch controls, as signed distance functions in a square from -1 to 1, with y upwards.
/// </summary>
static class MovePictograms
{
    /// <summary>An arrow that shoots off a spring.</summary>
    public static float Jump(float x, float y) => Min(
        Triangulo(x, y, -0.44f, 0.36f, 0.44f, 0.36f, 0, 0.82f) - 0.08f,
        Capsula(x, y, 0, 0.08f, 0, 0.4f, 0.17f),
        Capsula(x, y, 0.4f, -0.2f, -0.4f, -0.38f, 0.085f), Capsula(x, y, -0.4f, -0.38f, 0.4f, -0.62f, 0.085f),
        Capsula(x, y, 0.4f, -0.62f, -0.4f, -0.84f, 0.085f), Capsula(x, y, -0.4f, -0.84f, 0.4f, -0.84f, 0.085f));

    /// <summary>A boot that comes flying.</summary>
    public static float Kick(float x, float y)
    {
        var (u, v) = Turned(x - 0.14f, y - 0.02f, 0.3f);
        var boot = Min(
            Caja(u, v, -0.27f, 0.22f, 0.28f, 0.62f, 0.12f), Caja(u, v, 0.1f, -0.24f, 0.65f, 0.3f, 0.27f),
            Caja(u, v, 0.08f, -0.55f, 0.67f, 0.11f, 0.08f));
        var seams = Min(Capsula(u, v, -0.7f, 0.54f, 0.1f, 0.54f, 0.04f), Capsula(u, v, -0.7f, -0.4f, 0.9f, -0.4f, 0.035f));
        return Min(Math.Max(boot, -seams), Capsula(x, y, -0.9f, 0.34f, -0.62f, 0.34f, 0.075f), Capsula(x, y, -0.96f, 0, -0.6f, 0, 0.075f),
            Capsula(x, y, -0.84f, -0.34f, -0.56f, -0.34f, 0.075f));
    }

    /// <summary>A cub's head that hits something hard.</summary>
    public static float Headbutt(float x, float y)
    {
        var head = Min(
            Caja(x, y, -0.24f, -0.14f, 0.5f, 0.46f, 0.34f),
            Capsula(x, y, -0.56f, 0.24f, -0.66f, 0.5f, 0.14f), Capsula(x, y, 0.06f, 0.26f, 0.12f, 0.42f, 0.13f));
        var eyes = Min(Circulo(x, y, -0.02f, -0.1f, 0.085f), Circulo(x, y, -0.38f, -0.1f, 0.085f));
        var stars = Min(
            Capsula(x, y, 0.5f, -0.1f, 0.9f, -0.14f, 0.075f), Capsula(x, y, 0.46f, 0.22f, 0.8f, 0.42f, 0.075f),
            Capsula(x, y, 0.44f, -0.42f, 0.74f, -0.64f, 0.075f));
        return Min(Math.Max(head, -eyes), stars);
    }

    /// <summary>A figure that holds a crate above its head.</summary>
    public static float Lift(float x, float y)
    {
        x = MathF.Abs(x);
        var crate = Math.Max(Caja(x, y, 0, 0.58f, 0.5f, 0.28f, 0.08f), -Capsula(x, y, 0, 0.58f, 0.24f, 0.58f, 0.05f));
        return Min(
            crate,
            Circulo(x, y, 0, -0.12f, 0.22f),
            Capsula(x, y, 0.56f, 0.24f, 0.5f, -0.26f, 0.105f), Capsula(x, y, 0.5f, -0.26f, 0.1f, -0.52f, 0.12f),
            Caja(x, y, 0, -0.62f, 0.26f, 0.22f, 0.14f),
            Capsula(x, y, 0.18f, -0.7f, 0.26f, -0.84f, 0.1f));
    }

    /// <summary>The left mitten, with its thumb to the right.</summary>
    public static float LeftMitten(float x, float y)
    {
        var hand = Min(
            Caja(x, y, -0.1f, 0.22f, 0.4f, 0.56f, 0.38f),
            Capsula(x, y, 0.2f, -0.12f, 0.5f, 0.2f, 0.17f));
        var cuff = Caja(x, y, -0.1f, -0.64f, 0.42f, 0.2f, 0.12f);
        return Min(Math.Max(hand, -(Caja(x, y, -0.1f, -0.64f, 0.6f, 0.28f, 0.12f))), cuff);
    }

    public static float RightMitten(float x, float y) => LeftMitten(-x, y);

    public static float Pause(float x, float y) => Caja(MathF.Abs(x), y, 0.32f, 0, 0.2f, 0.62f, 0.12f);

    public static float Camera(float x, float y)
    {
        var body = Min(Caja(x, y, 0, -0.08f, 0.84f, 0.52f, 0.18f), Caja(x, y, 0.1f, 0.4f, 0.36f, 0.24f, 0.12f));
        var lens = MathF.Abs(Circulo(x, y, 0.1f, -0.08f, 0.31f)) - 0.07f;
        return Min(Math.Max(body, -lens), Circulo(x, y, 0.1f, -0.08f, 0.1f));
    }

    /// <summary>A toy brick with a plus sign.</summary>
    public static float Summon(float x, float y)
    {
        var brick = Min(Caja(x, y, 0, -0.14f, 0.84f, 0.56f, 0.12f), Caja(MathF.Abs(x), y, 0.42f, 0.5f, 0.23f, 0.2f, 0.08f));
        var plus = Min(Capsula(x, y, -0.28f, -0.14f, 0.28f, -0.14f, 0.1f), Capsula(x, y, 0, -0.42f, 0, 0.14f, 0.1f));
        return Math.Max(brick, -plus);
    }

    static (float, float) Turned(float x, float y, float angle)
    {
        var (sine, cosine) = MathF.SinCos(angle);
        return (x * cosine + y * sine, y * cosine - x * sine);
    }
}
