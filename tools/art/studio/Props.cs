namespace KZ.Art;

/// <summary>Props beside the cubs, and signs such as motion lines that say what a still pose can't.</summary>
static class Props
{
    public static Colour Wood => new(0.93f, 0.76f, 0.55f);
    public static Colour Coral => new(1, 0.36f, 0.3f);
    public static Colour Plum => new(0.53f, 0.42f, 0.72f);
    public static Colour Gold => new(1, 0.8f, 0.16f);

    /// <summary>Signs float before the figures.</summary>
    const float Front = -0.6f;

    /// <summary>Shows a mesh in one colour, or in its own.</summary>
    public static Transform Put(Mesh mesh, Vector3 at, Colour? colour = null, Vector3 angles = default, float scale = 1)
    {
        var thing = new GameObject("Prop").Add<MeshRenderer>();
        (thing.Mesh, thing.SharedMaterial) = (mesh, Material.Lit(colour ?? Colour.White));
        thing.SharedMaterial.SetFloat("_Smoothness", 0.45f);
        thing.Transform.SetPose(at, Maths.FromEuler(angles));
        thing.Transform.LocalScale = new Vector3(scale);
        return thing.Transform;
    }

    public static Mesh Star(float size, int points = 5, float waist = 0.52f) =>
        MeshKit.Extrude(Outline.Rounded(Outline.Star(points, size, size * waist), size * 0.1f), size * 0.4f, size * 0.1f);

    public static void Star(float x, float y, float size, float roll = 0, Colour? colour = null) =>
        Sign(Star(size), new(x, y, Front), colour ?? Gold, roll);

    /// <summary>The flash where a blow lands.</summary>
    public static void Bang(Vector3 at, float size)
    {
        Sign(Star(size, 8, 0.58f), at, Coral, 10);
        Sign(Star(size * 0.58f, 8, 0.58f), at - new Vector3(0, 0, size * 0.2f), Studio.Cream, 10);
    }

    /// <summary>An arrow along a smooth line through some points.</summary>
    public static void Arrow(params Vector2[] points)
    {
        var line = MeshKit.Smooth([.. points.Select(static point => new Vector3(point, Front))]);
        var way = line[^1] - line[^3];
        Sign(MeshKit.Tube(line, 0.05f), Vector3.Zero, Coral);
        var head = MeshKit.Extrude(Outline.Rounded([new(-0.04f, -0.17f), new(0.22f, 0), new(-0.04f, 0.17f)], 0.025f), 0.11f, 0.02f);
        Sign(head, line[^1], Coral, MathF.Atan2(way.Y, way.X) * Maths.ToDegrees);
    }

    /// <summary>Three streaks that trail from a point, in a direction given in degrees.</summary>
    public static void Streaks(float x, float y, float towards = 180, float length = 0.4f, Colour? colour = null)
    {
        for (var i = -1; i <= 1; i++)
        {
            var start = new Vector3(i == 0 ? 0.08f : 0, i * 0.19f, 0);
            Sign(MeshKit.Tube([start, start + new Vector3(length * (i == 0 ? 1 : 0.7f), 0, 0)], 0.028f), new(x, y, 0), colour ?? Coral, towards);
        }
    }

    static void Sign(Mesh mesh, Vector3 at, Colour colour, float roll = 0)
    {
        var sign = Put(mesh, at, colour, new Vector3(0, 0, roll)).Get<MeshRenderer>()!;
        sign.CastsShadows = sign.ReceivesShadows = false;
    }
}
