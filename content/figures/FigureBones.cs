namespace KZ.Content;

/// <summary>
/// The bones that bend a bruiser's skin, and the pose in which the skin grows: limbs spread, so that nothing touches, and half bent,
/// so that no pose of a brawl is far away.
/// </summary>
sealed class FigureBones
{
    const float NeckSharpness = 3;

    /// <summary>Each bone with the one it hangs on; a body comes before what hangs on it.</summary>
    public static readonly (string Name, int Parent)[] Order =
    [
        ("actor_hips_collider", -1), ("actor_waist_collider", 0), ("actor_chest_collider", 1), ("actor_head_collider", 2),
        ("actor_leftArm_collider", 2), ("actor_leftForarm_collider", 4), ("actor_leftHand_collider", 5),
        ("actor_rightArm_collider", 2), ("actor_rightForarm_collider", 7), ("actor_rightHand_collider", 8),
        ("actor_leftThigh_collider", 0), ("actor_leftLeg_collider", 10),
        ("actor_rightThigh_collider", 0), ("actor_rightLeg_collider", 12),
    ];

    /// <summary>The bones whose near joint gets a bone of its own, for it bends far. These come after the others, in this order.</summary>
    public static readonly int[] Soft = [LeftArm, LeftArm + 1, RightArm, RightArm + 1, LeftThigh, LeftThigh + 1, RightThigh, RightThigh + 1];

    public const int Hips = 0, Waist = 1, Chest = 2, Head = 3, LeftArm = 4, RightArm = 7, LeftThigh = 10, RightThigh = 12;

    /// <summary>Where each bone is while the skin grows.</summary>
    public Matrix4x4[] Poses { get; } = new Matrix4x4[Order.Length];

    public Vector3[] Sizes { get; } = new Vector3[Order.Length];
    public Transform[] Transforms { get; } = new Transform[Order.Length];

    /// <summary>Takes the standing rig apart at its joints and spreads the limbs. Colliders tell how big its parts are.</summary>
    public FigureBones(Transform root)
    {
        var rest = new Matrix4x4[Order.Length];
        Matrix4x4.Invert(root.WorldMatrix, out var toRoot);
        for (var i = 0; i < Order.Length; i++)
        {
            var part = root.FindDeep(Order[i].Name);
            if (part == null) throw new ArgumentException($"The rig has no part \"{Order[i].Name}\".");
            Transforms[i] = part;
            Sizes[i] = Size(part.Get<Collider>());
            rest[i] = part.WorldMatrix * toRoot;
        }
        for (var i = 0; i < Order.Length; i++)
        {
            if (i < LeftArm)
            {
                Poses[i] = rest[i];
                continue;
            }
            // The near joint stays where it was on the parent; the limb turns about it.
            var parent = Order[i].Parent;
            Matrix4x4.Invert(rest[parent], out var toParent);
            var joint = Vector3.Transform(Near(i), rest[i] * toParent * Poses[parent]);
            var turn = Matrix4x4.CreateFromQuaternion(Grown(i));
            Poses[i] = turn * Matrix4x4.CreateTranslation(joint - Vector3.TransformNormal(Near(i), turn));
        }
    }

    static Quaternion Grown(int limb)
    {
        var side = limb is >= RightArm and < LeftThigh or >= RightThigh ? 1 : -1;
        if (limb >= LeftThigh) return Maths.AxisAngle(Vector3.UnitZ, side * 14) * Maths.AxisAngle(Vector3.UnitX, limb is LeftThigh or RightThigh ? 0 : 25);
        var arm = Maths.FromTo(-Vector3.UnitY, new Vector3(side * 0.7f, -0.6f, 0.45f));
        return limb is LeftArm or RightArm ? arm : arm * Maths.AxisAngle(Vector3.UnitX, -45);
    }

    /// <summary>How big a part is along its own axes.</summary>
    public static Vector3 Size(Collider? collider) => collider switch
    {
        BoxCollider box => box.Size,
        CapsuleCollider capsule => new Vector3(capsule.Radius * 2, capsule.Height, capsule.Radius * 2),
        SphereCollider ball => new Vector3(ball.Radius * 2),
        _ => throw new ArgumentException("A part of the rig has no collider that a skin can grow round."),
    };

    /// <summary>The near joint of a limb, in its own space.</summary>
    public Vector3 Near(int bone) => new(0, Sizes[bone].Y / 2, 0);

    /// <summary>From the grown skin into each bone, those in the joints included.</summary>
    public Matrix4x4[] BindPoses =>
    [
        .. Poses.Select(static pose => Matrix4x4.Invert(pose, out var back) ? back : Matrix4x4.Identity),
        .. Soft.Select(child => Matrix4x4.CreateTranslation(-Vector3.Transform(Near(child), Poses[child]))),
    ];

    /// <summary>Spreads what two bones share, as their joint needs it.</summary>
    public static BoneWeight Share(BoneWeight weight)
    {
        Span<(int Bone, float Weight)> holds = [(weight.Bone0, weight.Weight0), (weight.Bone1, weight.Weight1), (weight.Bone2, weight.Weight2), (weight.Bone3, weight.Weight3)];
        // The head sits on the chest like a ball: a wide soft neck would fold out below the chin.
        if (Pair(holds, Head) is { } neck)
        {
            var both = holds[neck.Child].Weight + holds[neck.Parent].Weight;
            var head = Math.Clamp((holds[neck.Child].Weight / both - 0.5f) * NeckSharpness + 0.5f, 0, 1) * both;
            (holds[neck.Child].Weight, holds[neck.Parent].Weight) = (head, both - head);
        }
        // The bone in a joint holds all in the middle, and less towards each side.
        for (var soft = 0; soft < Soft.Length; soft++)
        {
            if (Pair(holds, Soft[soft]) is not var (child, parent)) continue;
            var (less, more) = holds[child].Weight < holds[parent].Weight ? (child, parent) : (parent, child);
            holds[more].Weight -= holds[less].Weight;
            holds[less] = (Order.Length + soft, holds[less].Weight * 2);
        }
        holds.Sort(static (a, b) => b.Weight.CompareTo(a.Weight));
        return new BoneWeight(holds[0].Bone, holds[0].Weight, holds[1].Bone, holds[1].Weight, holds[2].Bone, holds[2].Weight, holds[3].Bone, holds[3].Weight);
    }

    /// <summary>Where a bone and the one it hangs on stand among those that hold a corner, if both do.</summary>
    static (int Child, int Parent)? Pair(Span<(int Bone, float Weight)> holds, int bone)
    {
        int child = -1, parent = -1;
        for (var i = 0; i < holds.Length; i++)
        {
            if (holds[i].Weight <= 0) continue;
            if (holds[i].Bone == bone) child = i;
            if (holds[i].Bone == Order[bone].Parent) parent = i;
        }
        return child < 0 || parent < 0 ? null : (child, parent);
    }
}
