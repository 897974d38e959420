/*
 * Sets a small stage with one posed figure, to be photographed as the picture of a dialog. Build
 * sets light, camera and a paper ground, then hands the doll to Unplugged or, for any other
 * "-page" or none, to Shrug. Both paint and bend the doll and add things around it, which Part
 * makes from a mesh and a colour.
 */
using KZ.Content;
using Voriz;

namespace KZ.Show;

/// <summary>Makes content/files/pictures/dialogs/NAME.png: run it with "-page NAME --size 512x512 --picture FILE".</summary>
public sealed class DialogArt : ShowScene
{
    static Colour Cream => new(0.97f, 0.94f, 0.88f);
    static Colour Rubber => new(0.24f, 0.2f, 0.33f);

    public override string Name => "dialog-art";
    public override string Shows => "the pictures of dialogs: -page shrug|unplugged";

    public override void Build()
    {
        var unplugged = CommandLineParser.Instance.GetValueForKey("-page") == "unplugged";
        Sun(new Colour(1, 0.95f, 0.86f), 1.1f, new Vector3(0.4f, -0.7f, 0.75f));
        Look(new Vector3(0, 1.75f, -5.6f), new Vector3(0, 0.82f, 0), 21.5f);
        var paper = unplugged ? new Colour(0.5f, 0.72f, 0.92f) : new Colour(1, 0.74f, 0.62f);
        // Ground and back wall share one colour. The ground is 0.2 thick and centred at -0.1, so
        // the figure stands on height 0.
        Part(null, MeshKit.Box(20, 0.2f, 20), paper, new Vector3(0, -0.1f, 0));
        Part(null, MeshKit.Box(20, 10, 0.2f), paper, new Vector3(0, 0, 3.2f));
        var doll = new FigureDoll("Bruiser");
        ToyFigure.Dress(doll.Root);
        // The camera looks along positive z, so a turn near 180 makes the figure face it; 190 and
        // 172 turn it slightly to either side.
        doll.Root.Transform.LocalEulerAngles = new Vector3(0, unplugged ? 190 : 172, 0);
        if (unplugged) Unplugged(doll);
        else Shrug(doll);
    }

    static void Shrug(FigureDoll doll)
    {
        doll.Paint(new Colour(0.25f, 0.62f, 0.98f)).Look(FaceShape.EyesClosed).Bend(
            ("head", new(-4, 0, 15)), ("chest", new(-4, 0, -4)),
            ("leftArm", new(-15, 0, -62)), ("leftForarm", new(-25, 0, -62)),
            ("rightArm", new(-15, 0, 62)), ("rightForarm", new(-25, 0, 62)));
        QuestionMark(new Vector3(0.6f, 1.36f, 0), 0.9f, -22);
        QuestionMark(new Vector3(-0.66f, 1.36f, 0), 0.7f, 18);
    }

    static void Unplugged(FigureDoll doll)
    {
        doll.Paint(new Colour(1, 0.76f, 0.14f)).Look(FaceShape.Surprised, FaceShape.MouthSurprised).Bend(
            ("head", new(2, 16, -6)), ("rightArm", new(-25, 0, 80)), ("rightForarm", new(-20, 0, 50)), ("leftArm", new(5, 0, -42)));
        // Read after the bending, because the pose moves the hand; the plug and the start of its
        // cable are placed from this point.
        var hand = CubSkeleton.Find(doll.Root.Transform)[(int)CubBone.RightHand].Position;

        var plug = new GameObject("Plug").Transform;
        plug.SetPose(hand + new Vector3(-0.05f, 0.16f, -0.1f), Maths.FromEuler(0, 20, 10));
        Part(plug, MeshKit.Box(new Vector3(0.27f, 0.22f, 0.15f), 0.06f, 3), Cream, Vector3.Zero);
        Part(plug, MeshKit.Cone(0.04f, 0.08f, 0.14f, 0.015f), Cream, new Vector3(0, -0.16f, 0));
        // The two prongs mirror each other at 0.065 to the left and right of the plug's middle.
        foreach (var side in new[] { -1, 1 })
            Part(plug, MeshKit.Capsule(0.024f, 0.22f), new Colour(0.95f, 0.6f, 0.2f), new Vector3(side * 0.065f, 0.16f, 0));

        // The point lies in the plug's own space, while the cable is laid in the world's, so it is
        // converted first.
        var start = plug.PointToWorld(new Vector3(0, -0.2f, 0));
        // The first two points follow the hand and the other six are fixed. Five of these lie at
        // height 0.03, so a tube of radius 0.028 rests just above the ground. A changed pose needs
        // a look at the third point, where the two sets meet.
        Vector3[] way =
        [
            start, start + new Vector3(0.01f, -0.25f, 0), new(-0.75f, 0.2f, -0.35f), new(-0.6f, 0.03f, -0.55f), new(-0.1f, 0.03f, -0.75f),
            new(0.5f, 0.03f, -0.5f), new(0.7f, 0.03f, 0.1f), new(1.5f, 0.03f, 0.4f),
        ];
        Part(null, MeshKit.Tube(MeshKit.Smooth(way), 0.028f), Rubber, Vector3.Zero);
    }

    static void QuestionMark(Vector3 at, float size, float lean)
    {
        var mark = new GameObject("Question mark").Transform;
        mark.SetPose(at, Maths.FromEuler(0, 0, lean));
        mark.LocalScale = new Vector3(size);
        // Drawn about the mark's own middle; the dot below sits at -0.14, which a size of 0.9
        // turns into 0.126.
        Vector3[] hook = [new(-0.08f, 0.1f, 0), new(-0.04f, 0.17f, 0), new(0.05f, 0.17f, 0), new(0.08f, 0.09f, 0), new(0.01f, 0.02f, 0),
            new(0, -0.04f, 0)];
        var yellow = new Colour(1, 0.8f, 0.2f);
        Part(mark, MeshKit.Tube(MeshKit.Smooth(hook), 0.034f), yellow, Vector3.Zero);
        Part(mark, MeshKit.Sphere(0.042f), yellow, new Vector3(0, -0.14f, 0));
    }

    static void Part(Transform? parent, Mesh mesh, Colour colour, Vector3 at)
    {
        var part = new GameObject("Part", parent);
        // Without a parent this is a place in the world, with one a place in the parent's space.
        part.Transform.LocalPosition = at;
        part.Add<MeshRenderer>(renderer => (renderer.Mesh, renderer.SharedMaterial) = (mesh, Material.Lit(colour)));
    }
}
