using KZ.MobileControls;
using static KZ.Content.Interface.FlatShapes;

namespace KZ.Content.Touch;

/// <summary>Draws the touch controls as toys: puffy yellow vinyl with a dark rim, and a pictogram pressed into it.</summary>
/// <remarks>Everything but the vinyl is grey, so that the tint can tell the vinyl from its rim and shine.</remarks>
static class ToyPad
{
    const float Rim = 11, Puff = 34;

    static readonly Vector3 Light = Vector3.Normalize(new(-0.35f, 0.8f, 0.7f));

    public static KZEstilosTactiles.Icono[] Draw()
    {
        (string Name, int Width, int Height, Func<Vector2, Vector4> Paint)[] pictures =
        [
            Face(GamepadButton.South, MovePictograms.Jump),
            Face(GamepadButton.West, MovePictograms.Kick),
            Face(GamepadButton.East, MovePictograms.Headbutt),
            Face(GamepadButton.North, MovePictograms.Lift),
            Button(nameof(GamepadButton.LeftShoulder), 480, 200, 84, MovePictograms.LeftMitten),
            Button(nameof(GamepadButton.RightShoulder), 480, 200, 84, MovePictograms.RightMitten),
            Button(nameof(GamepadButton.Start), 240, 160, 48, MovePictograms.Pause),
            Button(nameof(GamepadButton.Select), 240, 160, 54, MovePictograms.Camera),
            Button(KZEstilosTactiles.Invocador, 240, 160, 54, MovePictograms.Summon),
            (KZEstilosTactiles.BaseJoystick, 512, 512, Dish),
            (KZEstilosTactiles.BolaJoystick, 256, 256, Knob),
            (KZEstilosTactiles.PanelAcciones, 384, 384, Pad),
        ];
        if (!Application.CanDraw) return [.. pictures.Select(static picture => new KZEstilosTactiles.Icono(1, picture.Name, new Texture(1, 1)))];

        var pixels = new byte[pictures.Length][];
        Parallel.For(0, pictures.Length, i =>
        {
            var (_, width, height, paint) = pictures[i];
            pixels[i] = new byte[width * height * 4];
            for (var y = 0; y < height; y++)
                for (var x = 0; x < width; x++)
                {
                    var colour = paint(new Vector2(x + 0.5f, y + 0.5f) - new Vector2(width, height) / 2);
                    for (var part = 0; part < 4; part++)
                        pixels[i][(y * width + x) * 4 + part] = (byte)MathF.Round(Math.Clamp(colour[part], 0, 1) * 255);
                }
        });
        return [.. pictures.Select((picture, i) => new KZEstilosTactiles.Icono(1, picture.Name,
            new Texture(picture.Width, picture.Height, pixels[i], mips: true) { Name = "Toy pad " + picture.Name, Wrap = Wrap.Clamp }))];
    }

    /// <summary>One of the four buttons for moves. Its caption stands on a dark lip.</summary>
    static (string, int, int, Func<Vector2, Vector4>) Face(GamepadButton button, Func<float, float, float> pictogram) =>
        Button(button.ToString(), 256, 256, 74, pictogram, raised: 22, lip: 52);

    /// <param name="size">Half the size of the pictogram.</param>
    static (string, int, int, Func<Vector2, Vector4>) Button(
        string name, int width, int height, float size, Func<float, float, float> pictogram, float raised = 0, float lip = float.PositiveInfinity)
    {
        var half = new Vector2(width, height) / 2 - new Vector2(2);
        return (name, width, height, Paint);

        Vector4 Paint(Vector2 at)
        {
            var vinyl = Vinyl(at, point => Rounded(point - new Vector2(0, 2), half - new Vector2(Rim, Rim + 2), half.Y));
            var ink = Ink(at);
            // Light catches the lower edge of the pressed-in pictogram.
            vinyl = Vector3.Lerp(vinyl, Vector3.One, 0.5f * Ink(at + new Vector2(0, 4)) * (1 - ink));
            ink = Math.Max(ink, Edge(at.Y + lip + at.X * at.X / 700));
            return new Vector4(Vector3.Lerp(vinyl, new Vector3(0.12f), ink), Edge(Rounded(at, half, half.Y)));
        }

        float Ink(Vector2 at) => Edge(size * pictogram(at.X / size, (at.Y - raised) / size));
    }

    /// <summary>A cushion of vinyl within its dark rim.</summary>
    static Vector3 Vinyl(Vector2 at, Func<Vector2, float> shape)
    {
        var distance = shape(at);
        var away = new Vector2(shape(at + Vector2.UnitX) - distance, shape(at + Vector2.UnitY) - distance);
        var slope = MathF.Pow(Math.Clamp(1 + distance / Puff, 0, 1), 1.6f);
        var normal = new Vector3(away * slope, MathF.Sqrt(Math.Max(1 - slope * slope, 0)) + 0.1f);
        normal = Vector3.Normalize(normal);
        var light = Math.Max(Vector3.Dot(normal, Light), 0);
        var shine = MathF.Pow(Math.Max(Vector3.Dot(normal, Vector3.Normalize(Light + Vector3.UnitZ)), 0), 60);
        var yellow = new Vector3(1, 0.753f, 0) * (0.62f + 0.5f * light) + new Vector3(0.65f * shine);
        // The rim has a gleam of its own, so that it stands out on black too.
        var rim = new Vector3(0.1f + 0.12f * Smooth(-20, 90, at.Y));
        return Vector3.Lerp(rim, yellow, Edge(distance));
    }

    static Vector4 Dish(Vector2 at)
    {
        var radius = at.Length();
        var rim = Vinyl(at, static point => MathF.Abs(point.Length() - 226) - 17);
        var ring = MathF.Abs(radius - 226) - 28;
        // The hollow is half transparent, and darker where its upper edge throws a shadow.
        var hollow = 0.34f + 0.2f * Smooth(60, 205, radius) * Smooth(-60, 160, at.Y);
        var cover = Edge(ring);
        return new Vector4(rim * cover + new Vector3(0.08f) * (1 - cover), Mix(hollow, 1, cover) * Edge(radius - 254));
    }

    static Vector4 Knob(Vector2 at)
    {
        var colour = Vinyl(at, static point => (point - new Vector2(0, 2)).Length() - 112);
        // Dimples for the thumb are pressed in, so they are dark above and lit below.
        foreach (var (x, y) in Dimples)
        {
            var from = at - new Vector2(x, y);
            var inside = Edge(from.Length() - 9);
            colour = Vector3.Lerp(colour, colour * (0.68f - 0.02f * from.Y), inside);
        }
        return new Vector4(colour, Edge(at.Length() - 126));
    }

    static Vector4 Pad(Vector2 at)
    {
        var radius = at.Length();
        var ring = Vinyl(at, static point => MathF.Abs(point.Length() - 172) - 9);
        var cover = Edge(MathF.Abs(radius - 172) - 18);
        // Each of the four buttons has an arrowhead that points to it.
        var across = Math.Min(MathF.Abs(at.X), MathF.Abs(at.Y));
        var along = Math.Max(MathF.Abs(at.X), MathF.Abs(at.Y));
        var arrow = Edge(KZIconosTactiles.Triangulo(across, along, -22, 112, 22, 112, 0, 136) - 5);
        var inside = Vector3.Lerp(new Vector3(0.08f), new Vector3(1, 0.753f, 0), arrow);
        return new Vector4(Vector3.Lerp(inside, ring, cover), Mix(Mix(0.3f, 0.95f, arrow), 1, cover) * Edge(radius - 190));
    }

    static (float X, float Y)[] Dimples { get; } =
        [(0, 0), .. Enumerable.Range(0, 6).Select(static i => Turn(i / 6f, 34)), .. Enumerable.Range(0, 12).Select(static i => Turn((i + 0.5f) / 12, 66))];

    static (float, float) Turn(float part, float radius) => (MathF.Sin(part * MathF.Tau) * radius, MathF.Cos(part * MathF.Tau) * radius);
}
