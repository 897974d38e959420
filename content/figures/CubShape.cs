using static System.MathF;
using static KZ.Content.Clay;
using static KZ.Content.CubBone;

namespace KZ.Content;

/// <summary>
/// Models the pieces of a cub. Each is made in a space of its own, where the shader paints it, and then joined to the others.
/// </summary>
static class CubShape
{
    /// <summary>The transform from the head's own space into the figure's. The chin is up, since the camera looks down.</summary>
    public static Matrix4x4 HeadPose =>
        Matrix4x4.CreateScale(1.07f) * Matrix4x4.CreateRotationX(-3 * Maths.ToRadians) * CubSkeleton.Of(Head).Pose;

    /// <summary>The head's shape: a bun with a muzzle, squarer than a ball, and widest at the cheeks.</summary>
    public static float Skull(Vector3 p)
    {
        var wide = 1 - 0.085f * Tanh((p.Y + 0.02f) / 0.16f);
        var bun = Squarish(p / new Vector3(0.4f * wide, 0.305f, 0.325f * (1 + wide) / 2), 2.3f) * 0.3f;
        return Melt(bun, Egg(p - new Vector3(0, -0.115f, 0.275f), new(0.168f, 0.1f, 0.098f)), 0.035f);
    }

    /// <summary>All pieces of a standing cub with their regions.</summary>
    public static List<(SkinRegion Region, Mesh Mesh)> Make() =>
    [
        (SkinRegion.Head, MakeHead()), (SkinRegion.Torso, Torso()),
        (SkinRegion.LeftArm, Arm(-1)), (SkinRegion.RightArm, Arm(1)),
        (SkinRegion.LeftMitten, Mitten(-1)), (SkinRegion.LeftMitten, Thumb(-1)),
        (SkinRegion.RightMitten, Mitten(1)), (SkinRegion.RightMitten, Thumb(1)),
        (SkinRegion.LeftLeg, Leg(-1)), (SkinRegion.RightLeg, Leg(1)),
        (SkinRegion.Ears, RoundEar()), (SkinRegion.Ears, FloppedEar()), (SkinRegion.Tail, MakeTail()),
    ];

    /// <summary>Marks a mesh for the shader: the markings to paint, and the place of each vertex in them.</summary>
    public static Mesh Mark(Mesh mesh, Marking marking, Func<Vector3, BoneWeight> weigh, int side = 1)
    {
        mesh.Coordinates = Array.ConvertAll(mesh.Positions, p => new Vector2(p.X * side, p.Y));
        mesh.Coordinates2 = Array.ConvertAll(mesh.Positions, p => new Vector2(p.Z, (int)marking));
        mesh.Weights = Array.ConvertAll(mesh.Positions, p => weigh(p));
        return mesh;
    }

    public static BoneWeight Rigid(CubBone bone) => new((int)bone, 1);

    static Mesh MakeHead()
    {
        var head = Wrap(Skull, new(0, -0.04f, 0), new(0, -0.0402f, 0.001f), new(44, 11, 0, 18));
        return Mark(head, Marking.Head, static _ => Rigid(Head)).Move(HeadPose);
    }

    static Mesh Torso()
    {
        var bean = Wrap(Bean, new(0, 0.5f, 0), new(0, 0.74f, 0), new(36, 8, 4, 8));
        return Mark(bean, Marking.Torso, static p => Bend(Hips, Waist, Chest, (p.Y - 0.4f) / 0.48f));

        static float Bean(Vector3 p)
        {
            var height = (p.Y - 0.585f) / 0.385f;
            var wide = 1 - 0.125f * Tanh(height * 1.3f + 0.1f);
            var belly = 0.035f * Exp(-Pow((p.Y - 0.5f) / 0.24f, 2));
            return Squarish(new(p.X / (0.345f * wide), height, (p.Z - belly) / (0.315f * wide)), 2.2f) * 0.28f;
        }
    }

    /// <summary>An arm. The ball at its top lies round the shoulder's pivot, so that it never comes out of the body.</summary>
    static Mesh Arm(int side)
    {
        var wrist = new Vector3(0, -0.33f, 0);
        var arm = Wrap(p => Rod(p, default, wrist, 0.115f, 0.102f), default, wrist, new(16, 4, 7, 4));
        Mark(arm, Marking.Plain, p => Bend(LeftArm.On(side), LeftElbow.On(side), LeftForarm.On(side), (-p.Y - 0.08f) / 0.24f));
        var bone = CubSkeleton.Of(LeftArm.On(side));
        return arm.Move(bone.Pose with { Translation = bone.Pivot });
    }

    static Mesh Mitten(int side)
    {
        var mitten = Wrap(Fist, new(0, 0.001f, 0), default, new(22, 5, 0, 7));
        return OnHand(mitten, Marking.Mitten, side);

        float Fist(Vector3 p) =>
            Melt(Egg(p, new(0.13f, 0.125f, 0.134f)), Egg(p + new Vector3(side * 0.015f, 0.04f, 0), new(0.115f, 0.1f, 0.126f)), 0.03f);
    }

    static Mesh Thumb(int side)
    {
        Vector3 knuckle = new(-side * 0.035f, 0.02f, 0.08f), tip = new(-side * 0.075f, -0.012f, 0.112f);
        return OnHand(Wrap(p => Rod(p, knuckle, tip, 0.058f, 0.054f), knuckle, tip, new(14, 3, 1, 4)), Marking.Thumb, side);
    }

    static Mesh OnHand(Mesh mesh, Marking marking, int side) =>
        Mark(mesh, marking, _ => Rigid(LeftMitten.On(side)), side).Move(CubSkeleton.Of(LeftMitten.On(side)).Pose);

    static Mesh Leg(int side)
    {
        var hip = new Vector3(0, CubSkeleton.HipHeight, 0);
        var leg = Wrap(Boot, hip, new(0, 0.14f, 0), new(20, 2, 5, 10));
        Mark(leg, Marking.Leg, p => Bend(LeftHaunch.On(side), LeftKnee.On(side), LeftBoot.On(side), (0.33f - p.Y) / 0.22f));
        return leg.Move(Matrix4x4.CreateTranslation(CubSkeleton.Of(LeftThigh.On(side)).Pivot - hip));

        float Boot(Vector3 p)
        {
            var foot = Egg(p - new Vector3(0, 0.068f, 0.06f), new(0.138f, 0.105f, 0.18f));
            return Cut(Melt(Rod(p, hip, new(0, 0.12f, 0), 0.135f, 0.125f), foot, 0.08f), p.Y + 0.004f, 0.06f);
        }
    }

    static Mesh RoundEar()
    {
        var ear = Wrap(Cup, new(0, 0, -0.01f), new(0, 0, -0.009f), new(24, 6, 0, 6), squash: new(1, 1, 0.55f));
        Mark(ear, Marking.RoundEar, static _ => Rigid(LeftEar));
        return ear.Move(Placed(Maths.FromEuler(0, -14, 0), new(-0.305f, 0.262f, -0.015f)) * HeadPose);

        static float Cup(Vector3 p) =>
            Cut(Egg(p, new(0.108f, 0.105f, 0.07f)), Egg(p - new Vector3(0, 0, 0.078f), new(0.066f, 0.066f, 0.042f)), 0.04f);
    }

    /// <summary>The right ear, which has been pulled once too often and flops.</summary>
    static Mesh FloppedEar()
    {
        const float root = 0.01f, tip = 0.19f;
        var ear = Wrap(Flap, new(0, root, 0), new(0, tip, 0), new(18, 2, 6, 5), squash: new(1, 1, 0.5f));
        Mark(ear, Marking.FloppedEar, static p => Bend(Head, RightEar, p.Y / 0.14f)).Curl(0.05f, 0.064f, 106);
        var turn = Maths.FromEuler(0, 0, -46) * Maths.FromEuler(12, 41, 0);
        return ear.Move(Placed(turn, new(0.3f, 0.16f, -0.005f)) * HeadPose);

        static float Flap(Vector3 p) => Egg(p with { Y = p.Y - Math.Clamp(p.Y, root, tip) }, new(0.104f, 0.1f, 0.057f));
    }

    /// <summary>The tail: a ringed stub that curls up, and a little to one side.</summary>
    static Mesh MakeTail()
    {
        var tip = new Vector3(0, 0.162f, 0);
        var tail = Wrap(p => Rod(p, default, tip, 0.08f, 0.108f), default, tip, new(18, 2, 5, 5));
        Mark(tail, Marking.Tail, static _ => Rigid(Tail)).Curl(0, 0.184f, 90);
        return tail.Move(Placed(Maths.FromEuler(-82, 18, 0), CubSkeleton.Of(Tail).Pivot));
    }

    static Matrix4x4 Placed(Quaternion turn, Vector3 at) => Matrix4x4.CreateFromQuaternion(turn) with { Translation = at };

    /// <summary>A ball of radius 1 that looks squarer from the side, the more the power exceeds 2.</summary>
    static float Squarish(Vector3 p, float power) => Pow(Pow(p.X * p.X + p.Z * p.Z, power / 2) + Pow(Abs(p.Y), power), 1 / power) - 1;

    /// <summary>Blends a vertex's weight from one bone to another, as the share of the way between them goes from 0 to 1.</summary>
    static BoneWeight Bend(CubBone first, CubBone second, float way) => Bend(first, second, second, way);

    /// <summary>Blends a vertex's weight over a third bone in between, so that the skin neither folds nor collapses.</summary>
    static BoneWeight Bend(CubBone first, CubBone middle, CubBone last, float way)
    {
        var t = Math.Clamp(way, 0, 1);
        Span<(int Bone, float Weight)> holds = [((int)first, (1 - t) * (1 - t)), ((int)middle, 2 * t * (1 - t)), ((int)last, t * t)];
        holds.Sort(static (a, b) => b.Weight.CompareTo(a.Weight));
        return new(holds[0].Bone, holds[0].Weight, holds[1].Bone, holds[1].Weight, holds[2].Bone, holds[2].Weight);
    }
}
