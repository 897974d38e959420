using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The looks of the wind-up shark's parts, each in the frame of its body.</summary>
static class SharkLooks
{
    static Stuff Back => Stuff.Tin.Dyed(new(0.17f, 0.30f, 0.56f));
    static Stuff Belly => Stuff.Tin.Dyed(White);
    static Stuff Gums => Stuff.Felt.Dyed(Cherry);

    public static StuffSet Torso()
    {
        var torso = Shell(new(0, 0, -0.5f), new(0.5f, 0.5f, 0.9f));
        Blade(torso, new(0, 0.35f, -0.15f), new(0, 90, 0), [new(-0.35f, 0), new(0.5f, 0), new(0.36f, 0.4f), new(0.55f, 1.05f), new(0, 0.62f)]);
        for (var i = 0; i < 10; i++)
            torso.Ball(Stuff.Steel, new Vector3(i % 2 * 2 - 1, 0, 0) * (0.49f - 0.022f * (i / 2) * (i / 2) / 2)
                + new Vector3(0, 0.05f, -0.4f - i / 2 * 0.16f), 0.035f, 6);
        return torso;
    }

    public static StuffSet Neck()
    {
        var neck = Shell(new(0, 0, -0.02f), new(0.51f, 0.5f, 0.58f)).Egg(Gums, new(0, -0.06f, 0.3f), new(0.38f, 0.3f, 0.32f));
        for (var i = 0; i < 6; i++)
            neck.Egg(Stuff.Tin.Dyed(Ink), new((i % 2 * 2 - 1) * 0.46f, 0.12f, 0.08f - i / 2 * 0.12f), new(0.045f, 0.17f, 0.018f), sides: 8);
        return neck;
    }

    public static StuffSet Head() => Teeth(new StuffSet().Egg(Back, new(0, 0.15f, 0.26f), new(0.47f, 0.3f, 0.68f), sides: 20)
        .Egg(Gums, new(0, 0, 0.28f), new(0.39f, 0.17f, 0.56f)), new(0, -0.1f, 0.26f), new(0.37f, 0.55f), count: 9, tilt: 180);

    public static StuffSet Jaw() => Teeth(new StuffSet().Egg(Belly, new(0, -0.14f, 0.2f), new(0.42f, 0.19f, 0.58f), sides: 20)
        .Egg(Gums, new(0, -0.05f, 0.22f), new(0.34f, 0.12f, 0.48f)), new(0, 0.04f, 0.2f), new(0.33f, 0.48f), count: 8, tilt: 0);

    public static StuffSet Fin(float side) =>
        new StuffSet().Egg(Back, new(side * 0.3f, -0.03f, -0.15f), new(0.5f, 0.06f, 0.22f), new(0, side * 35, side * -10));

    public static StuffSet Tail(float radius) => Shell(new(0, 0, -0.12f), new(radius, radius * 1.03f, 0.42f));

    public static StuffSet Fluke() => Blade(Tail(0.19f), new(0, 0, -0.2f), new(0, 90, 0),
        [new(-0.1f, 0), new(0.5f, -0.55f), new(0.36f, 0.05f), new(0.65f, 0.85f)]);

    public static StuffSet Key()
    {
        var brass = Stuff.Steel.Dyed(new(0.95f, 0.72f, 0.22f));
        var key = new StuffSet().Rod(brass, 0.05f, default, new(0, 0.5f, 0));
        for (var side = -1; side <= 1; side += 2) key.Add(brass, MeshKit.Ring(0.14f, 0.05f, 16), new(side * 0.17f, 0.48f, 0), new(90, 0, 0));
        return key;
    }

    /// <summary>Adds two googly eyes under cross brows. Returns the frames in which the pupils roll.</summary>
    public static Transform[] Eyes(Piece head) => head.Mirror(side =>
    {
        var at = new Vector3(side * 0.27f, 0.38f, 0.42f);
        head.Ball("Eye", at, 0.17f, Stuff.China.Dyed(new(0.95f, 0.95f, 0.93f)));
        head.Rod("Brow", at + new Vector3(side * -0.14f, 0.1f, 0.11f), at + new Vector3(side * 0.1f, 0.19f, -0.02f),
            0.04f, Stuff.Felt.Dyed(Ink));
        var pupil = head.Group("Pupil", at);
        pupil.Egg("Dot", new(0, 0, 0.14f), new(0.085f, 0.085f, 0.045f), Stuff.China.Dyed(Ink));
        return pupil.Transform;
    });

    static StuffSet Shell(Vector3 centre, Vector3 radii) => new StuffSet().Egg(Back, centre, radii, sides: 20)
        .Egg(Belly, centre - Vector3.UnitY * radii.Y * 0.24f, radii * new Vector3(0.97f, 0.8f, 0.95f), sides: 20);

    /// <summary>An upright fin; the x of its outline runs towards the tail.</summary>
    static StuffSet Blade(StuffSet on, Vector3 at, Vector3 angles, Vector2[] outline) =>
        on.Add(Back, MeshKit.Extrude(Outline.Rounded(outline, 0.06f), 0.13f, 0.04f), at, angles);

    static StuffSet Teeth(StuffSet on, Vector3 centre, Vector2 radii, int count, float tilt)
    {
        for (var i = 0; i < count; i++)
        {
            var at = centre + Seats.PointAt(float.Lerp(-85, 85, i / (count - 1f)), 1) * new Vector3(radii.X, 0, radii.Y);
            on.Add(Stuff.Felt.Dyed(new(0.97f, 0.96f, 0.92f)), MeshKit.Cone(0.075f, 0, 0.2f, sides: 6), at, new(tilt, 0, 0));
        }
        return on;
    }
}
