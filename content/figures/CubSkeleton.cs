using static KZ.Content.CubBone;

namespace KZ.Content;

/// <summary>The skeleton of a standing cub, for rig and skin: feet at the origin, looking along z, arms held out.</summary>
public static class CubSkeleton
{
    /// <summary>The angle of the arms to the body, in degrees.</summary>
    public const float ArmSpread = 42;

    /// <summary>The distances from the shoulder to the elbow, and to the middle of the mitten.</summary>
    public const float UpperArm = 0.2f, Reach = 0.4f;

    /// <summary>The heights of hip and knee.</summary>
    public const float HipHeight = 0.41f, KneeHeight = 0.21f;

    /// <summary>The radius of the ball between the legs, on which a bruiser really moves.</summary>
    public const float BallRadius = 0.25f;

    /// <summary>One bone of the standing figure.</summary>
    /// <param name="Name">The name of the bone's object.</param>
    /// <param name="Pivot">The point about which the bone turns on its parent.</param>
    public sealed record Bone(string Name, CubBone Parent, Vector3 Centre, Vector3 Pivot, Quaternion Rotation)
    {
        /// <summary>The transform from the bone's space into the figure's.</summary>
        public Matrix4x4 Pose => Matrix4x4.CreateFromQuaternion(Rotation) * Matrix4x4.CreateTranslation(Centre);

        /// <summary>The position in the parent's space.</summary>
        public Vector3 Offset => Vector3.Transform(Centre - Of(Parent).Centre, Quaternion.Conjugate(Of(Parent).Rotation));
    }

    [KeptOnReset("a table")] static readonly Bone[] Bones = Lay();

    /// <summary>The bones that are parts of the rig. The others are their children.</summary>
    public static IEnumerable<CubBone> Parts => Enum.GetValues<CubBone>().Where(static bone => bone < LeftElbow);

    /// <summary>The transform from the standing figure into the space of each bone.</summary>
    public static Matrix4x4[] BindPoses =>
        Array.ConvertAll(Bones, static bone => Matrix4x4.Invert(bone.Pose, out var back) ? back : default);

    public static Bone Of(CubBone bone) => Bones[(int)bone];

    /// <summary>The bone for a side: the given left one, or its right twin if the side is above 0.</summary>
    public static CubBone On(this CubBone left, int side) =>
        side < 0 ? left : left + (left < LeftElbow ? RightArm - LeftArm : RightElbow - LeftElbow);

    /// <summary>The transforms of all bones below the root of a dressed figure, in the order of the bind poses.</summary>
    public static Transform[] Find(Transform root) => Array.ConvertAll(Bones, bone => Find(root, bone));

    internal static Transform Find(Transform root, Bone bone)
    {
        var found = root.FindDeep(bone.Name);
        return found != null ? found : throw new ArgumentException($"The figure has no bone \"{bone.Name}\".");
    }

    static Bone[] Lay()
    {
        var bones = new Bone[(int)Tail + 1];
        Part(Hips, Hips, new(0, 0.56f, 0), new(0, 0.56f, 0));
        Part(Waist, Hips, new(0, 0.67f, 0), new(0, 0.6f, 0));
        Part(Chest, Waist, new(0, 0.82f, 0), new(0, 0.73f, 0));
        Part(Head, Chest, new(0, 1.14f, 0), new(0, 0.97f, 0));
        Look(Tail, Hips, new(0, 0.42f, -0.245f));
        for (var side = -1; side <= 1; side += 2)
        {
            var shoulder = new Vector3(side * 0.25f, 0.785f, 0);
            var spread = Maths.AxisAngle(Vector3.UnitZ, side * ArmSpread);
            var down = Vector3.Transform(-Vector3.UnitY, spread);
            Vector3 elbow = shoulder + down * UpperArm, hand = shoulder + down * Reach;
            Part(LeftArm.On(side), Chest, shoulder + down * 0.1f, shoulder, spread);
            Part(LeftForarm.On(side), LeftArm.On(side), shoulder + down * 0.285f, elbow, spread);
            Part(LeftHand.On(side), LeftForarm.On(side), hand, hand, spread);
            Look(LeftElbow.On(side), LeftForarm.On(side), elbow);
            Look(LeftMitten.On(side), LeftHand.On(side), hand);

            var sole = new Vector3(side * 0.155f, 0, 0);
            Part(LeftThigh.On(side), Hips, sole with { Y = 0.31f }, sole with { Y = HipHeight });
            Part(LeftLeg.On(side), LeftThigh.On(side), sole with { Y = 0.105f }, sole with { Y = KneeHeight });
            Look(LeftHaunch.On(side), LeftThigh.On(side), sole with { Y = KneeHeight });
            Look(LeftBoot.On(side), LeftLeg.On(side), sole with { Y = KneeHeight });
            Look(LeftKnee.On(side), LeftBoot.On(side), sole with { Y = KneeHeight });
            Look(LeftEar.On(side), Head, side < 0 ? new(-0.28f, 1.35f, -0.02f) : new(0.34f, 1.33f, -0.01f));
        }
        return bones;

        void Part(CubBone bone, CubBone parent, Vector3 centre, Vector3 pivot, Quaternion? rotation = null) =>
            bones[(int)bone] = new($"actor_{Word(bone)}_collider", parent, centre, pivot, rotation ?? Quaternion.Identity);

        void Look(CubBone bone, CubBone parent, Vector3 at) =>
            bones[(int)bone] = new($"actor_{Word(bone)}_bone", parent, at, at, bones[(int)parent].Rotation);

        static string Word(CubBone bone) => char.ToLowerInvariant(bone.ToString()[0]) + bone.ToString()[1..];
    }
}
