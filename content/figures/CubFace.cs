using Voriz;
using static System.MathF;
using static Voriz.FaceShape;

namespace KZ.Content;

/// <summary>Adds bead eyes, nose and mouth to the head. Blend shapes press them into other forms, so there are no eyelids.</summary>
sealed class CubFace
{
    const float EyeX = 0.205f, EyeY = -0.036f;

    static readonly Colour Ink = new(0.11f, 0.065f, 0.09f), Throat = new(0.25f, 0.06f, 0.1f), Tongue = new(1, 0.45f, 0.5f);
    static readonly Colour Glint = new(1.25f, 1.25f, 1.25f), Ivory = new(1.05f, 1.05f, 1.02f);

    /// <summary>A flat bead in the head's own space, seen from the front: its middle, and half its width and height.</summary>
    /// <param name="Proud">How far the middle of the bead stands out.</param>
    /// <param name="Lift">How far the rim of the bead stands out.</param>
    /// <param name="Bow">Raises both ends of the bead.</param>
    /// <param name="Tilt">Raises the outer end, in degrees.</param>
    /// <param name="Flat">The share by which the upper half is pressed down.</param>
    /// <param name="Square">From 0 for an oval to 1 for a stroke.</param>
    /// <param name="Scowls">Whether a slanted brow cuts the bead off.</param>
    readonly record struct Spot(
        float X, float Y, float W, float H, float Proud = 0.005f, float Lift = 0.001f, float Bow = 0, float Tilt = 0, float Flat = 0,
        float Square = 0, bool Scowls = false);

    /// <summary>The material of a feature, and the number of its sides and rings.</summary>
    readonly record struct Stuff(Marking Marking, Colour Colour, int Sides, int Rings);

    readonly List<MeshPart> parts = [];
    readonly BlendShape[] shapes = Array.ConvertAll(Enum.GetNames<FaceShape>(), static name => new BlendShape(name, [], []));

    /// <summary>Returns the head with its face in a second material slot.</summary>
    public static Mesh SewOn(Mesh head)
    {
        var face = new CubFace();
        face.Add(new MeshPart(head), _ => (head, head));
        for (var side = -1; side <= 1; side += 2)
        {
            face.AddEye(side);
            face.AddLip(side);
        }
        face.AddMuzzle();
        var whole = MeshKit.Merge(head.Name, [.. face.parts]);
        whole.BlendShapes = face.shapes;
        return whole;
    }

    void AddEye(int side)
    {
        Spot eye = new(EyeX, EyeY, 0.041f, 0.049f, Proud: 0.01f), stroke = new(EyeX, EyeY, 0.046f, 0.0115f, Square: 1);
        Add(side, new(Marking.Bead, Ink, 20, 3), eye,
            (Surprised, eye with { W = 0.045f, H = 0.059f, Y = EyeY + 0.004f }),
            (Angry, eye with { W = 0.042f, Scowls = true }),
            (Happy, stroke with { Bow = -0.032f, Y = EyeY + 0.018f }),
            (EyesClosed, stroke with { Bow = 0.022f, Y = EyeY - 0.022f }),
            (KnockedOut, stroke with { W = 0.056f, Tilt = 45 }));

        // The glint is on the same side of both eyes, as real light would set it.
        var glint = new Spot(EyeX - side * 0.011f, EyeY + 0.019f, 0.0125f, 0.0135f, Proud: 0.002f, Lift: 0.011f);
        var gone = glint with { W = 0.0005f, H = 0.0005f, Lift = -0.004f };
        Add(side, new(Marking.Thread, Glint, 10, 1), glint,
            (Surprised, glint with { Y = EyeY + 0.027f, W = 0.015f, H = 0.016f }),
            (Angry, glint with { Y = EyeY - 0.01f, W = 0.009f, H = 0.009f, Lift = 0.014f }),
            (Happy, gone), (EyesClosed, gone), (KnockedOut, gone));

        // The brow is hidden under the skin until it is needed. It is also the second stroke of a crossed eye.
        Add(side, new(Marking.Thread, Ink, 16, 2), new(EyeX, EyeY + 0.04f, 0.001f, 0.001f, Proud: 0, Lift: -0.003f),
            (Surprised, new(EyeX - 0.005f, EyeY + 0.108f, 0.028f, 0.0085f, Square: 1, Tilt: -16, Bow: -0.008f)),
            (Angry, new(EyeX - 0.004f, EyeY + 0.03f, 0.062f, 0.013f, Proud: 0.012f, Square: 1, Tilt: 27)),
            (KnockedOut, stroke with { W = 0.056f, Tilt = -45 }));
    }

    void AddLip(int side)
    {
        var lip = new Spot(0.031f, -0.141f, 0.035f, 0.0052f, Proud: 0.003f, Bow: 0.018f, Square: 1, Tilt: 4);
        Add(side, new(Marking.Thread, Ink, 20, 2), lip,
            (MouthSurprised, lip with { X = 0.005f, W = 0.01f, Y = -0.135f, Bow = 0 }),
            (MouthAngry, lip with { X = 0.024f, W = 0.03f, Y = -0.133f, Bow = -0.005f, Tilt = -22 }),
            (MouthHappy, lip with { X = 0.036f, W = 0.043f, Y = -0.134f, Tilt = 10 }));
    }

    void AddMuzzle()
    {
        Add(1, new(Marking.Bead, Ink, 20, 3), new(0, -0.075f, 0.046f, 0.028f, Proud: 0.014f, Bow: 0.005f, Flat: 0.1f, Square: 0.25f));
        Add(1, new(Marking.Thread, Ink, 10, 1), new(0, -0.112f, 0.02f, 0.0055f, Proud: 0.003f, Tilt: 90, Square: 1));

        var mouth = new Spot(0, -0.125f, 0.002f, 0.002f, Proud: 0.002f, Lift: 0.002f);
        Add(1, new(Marking.Thread, Throat, 20, 3), mouth,
            (MouthSurprised, mouth with { Y = -0.152f, W = 0.026f, H = 0.027f }),
            (MouthAngry, mouth with { Y = -0.146f, W = 0.052f, H = 0.021f, Bow = -0.014f, Square = 0.6f }),
            (MouthHappy, mouth with { Y = -0.137f, W = 0.056f, H = 0.048f, Flat = 0.95f, Bow = 0.004f }));
        Add(1, new(Marking.Thread, Tongue, 12, 2), mouth with { Lift = 0 },
            (MouthSurprised, mouth with { Y = -0.167f, W = 0.016f, H = 0.01f, Lift = 0.005f }),
            (MouthHappy, mouth with { Y = -0.167f, W = 0.031f, H = 0.015f, Lift = 0.005f }));

        var tooth = new Spot(0.036f, -0.146f, 0.0125f, 0.02f, Proud: 0.004f, Lift: 0.003f, Flat: 0.95f, Bow: 0.002f);
        Add(1, new(Marking.Thread, Ivory, 12, 2), tooth,
            (MouthSurprised, tooth with { X = 0.01f, Y = -0.134f, W = 0.008f, H = 0.012f, Tilt = -20 }),
            (MouthAngry, tooth with { X = 0.024f, Y = -0.134f, Tilt = -15 }),
            (MouthHappy, tooth with { X = 0.03f, Y = -0.14f }));
    }

    /// <summary>Adds a feature, with its forms for the blend shapes that change it.</summary>
    void Add(int side, Stuff stuff, Spot calm, params (FaceShape Shape, Spot Spot)[] forms)
    {
        var mesh = Press(calm, side, stuff).Paint(stuff.Colour);
        var pressed = forms.ToDictionary(static form => form.Shape, form => Press(form.Spot, side, stuff));
        // The shape for crossed eyes is used on top of the one for closed eyes, so it starts from that.
        Add(new MeshPart(mesh) { Slot = 1 }, shape => (
            shape == KnockedOut ? pressed.GetValueOrDefault(EyesClosed, mesh) : mesh, pressed.GetValueOrDefault(shape, mesh)));
    }

    void Add(MeshPart part, Func<FaceShape, (Mesh From, Mesh To)> change)
    {
        parts.Add(part);
        for (var i = 0; i < shapes.Length; i++)
        {
            var (from, to) = change((FaceShape)i);
            shapes[i] = shapes[i] with
            {
                Positions = [.. shapes[i].Positions, .. to.Positions.Zip(from.Positions, Vector3.Subtract)],
                Normals = [.. shapes[i].Normals, .. to.Normals.Zip(from.Normals, Vector3.Subtract)],
            };
        }
    }

    /// <summary>Presses a feature onto the skull: a dome of rings, and one more ring that sinks into the skin.</summary>
    static Mesh Press(Spot spot, int side, Stuff stuff)
    {
        var builder = new MeshBuilder();
        var sides = stuff.Sides;
        var rings = stuff.Rings;
        var bulge = stuff.Marking == Marking.Bead ? 0.8f : 0;
        for (var ring = 0; ring <= rings + 1; ring++)
        {
            var (radius, height) = SinCos(PI / 2 * Math.Min(ring, rings) / rings);
            var proud = ring > rings ? Min(spot.Lift, 0.003f) - 0.006f : spot.Lift + height * spot.Proud;
            for (var i = 0; i <= sides; i++)
            {
                var (sine, cosine) = SinCos(Tau * (i % sides) / sides * side);
                var square = Sign(Round(sine, 4)) * Pow(Abs(sine), 0.4f);
                var disc = new Vector2(cosine, Maths.Lerp(sine, square, spot.Square)) * radius;
                var flat = Outline(spot, disc);
                var at = Clay.Exit(CubShape.Skull, new(side * flat.X, flat.Y, 0), Vector3.UnitZ);
                var normal = Clay.Normal(CubShape.Skull, at);
                builder.Vertex(at + normal * proud, normal + new Vector3(side * disc.X, disc.Y, 0) * bulge);
            }
            if (ring > 0) builder.Strip((ring - 1) * (sides + 1), ring * (sides + 1), sides);
        }
        return CubShape.Mark(builder.Build("Spot"), stuff.Marking, static _ => CubShape.Rigid(CubBone.Head)).Move(CubShape.HeadPose);
    }

    /// <summary>Maps a point of the unit disc into a spot.</summary>
    static Vector2 Outline(Spot spot, Vector2 disc)
    {
        var flat = new Vector2(disc.X * spot.W, disc.Y * spot.H * (disc.Y > 0 ? 1 - spot.Flat : 1) + disc.X * disc.X * spot.Bow);
        if (spot.Scowls) flat.Y = Min(flat.Y, 0.028f + flat.X * 0.5f);
        return new Vector2(spot.X, spot.Y) + Vector2.Transform(flat, Matrix3x2.CreateRotation(spot.Tilt * Maths.ToRadians));
    }
}
