using static System.MathF;

namespace KZ.Content;

/// <summary>The cuts that many items share, and the height of each layer above the skin.</summary>
static class Patterns
{
    public const float BottomLift = 0.012f, GloveLift = 0.014f, ShoeLift = 0.02f, TopLift = 0.028f, OverLift = 0.04f, HoodLift = 0.03f;

    public static Cloth Skull => Cloth.Of(SkinRegion.Head);
    public static Cloth Torso => Cloth.Of(SkinRegion.Torso);
    public static Cloth Legs => Cloth.Of(SkinRegion.Legs);

    /// <summary>The head without the face.</summary>
    public static Cloth Cowl => Skull.Outside(Oval(0, 1.055f, 0.365f, 0.212f, power: 2.1f));

    /// <summary>The head above a line that runs from the brow down to the nape.</summary>
    public static Cloth Scalp(float brow, float nape) => Skull.Inside(at => Maths.Lerp(nape, brow, at.Z / 0.62f + 0.5f) - at.Y);

    /// <summary>Both arms, down to a distance from the shoulder. The mitten begins at 0.28.</summary>
    public static Cloth Sleeves(float length) => Cloth.Of(SkinRegion.Arms).Inside(at => AlongArm(at) - length);

    public static float AlongArm(Vector3 at)
    {
        var arm = CubSkeleton.Of(CubBone.RightArm);
        return Vector3.Dot(at with { X = Abs(at.X) } - arm.Pivot, Vector3.Transform(-Vector3.UnitY, arm.Rotation));
    }

    /// <summary>
    /// An oval on the front, given by its middle and half its width and height. It is squarer, the more the power exceeds 2.
    /// </summary>
    public static DistanceField Oval(float x, float y, float wide, float high, float power = 2) => at =>
        Max((Pow(Pow(Abs(at.X - x) / wide, power) + Pow(Abs(at.Y - y) / high, power), 1 / power) - 1) * Min(wide, high), -at.Z);

    /// <summary>The hole for the cub's tail.</summary>
    public static float TailHole(Vector3 at) => Vector3.Distance(at, new(-0.02f, 0.43f, -0.3f)) - 0.1f;
}
