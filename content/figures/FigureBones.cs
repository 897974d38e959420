namespace KZ.Content;

/// <summary>The bones that bend a bruiser's skin, and the pose in which the skin grows: arms and legs spread, so that nothing touches.</summary>
sealed class FigureBones
{
    const float ArmSpread = 42, LegSpread = 14;

    /// <summary>Each bone with the one it hangs on; a body comes before what hangs on it.</summary>
    public static readonly (string Name, int Parent)[] Order =
    [
        ("actor_hips_collider", -1), ("actor_waist_collider", 0), ("actor_chest_collider", 1), ("actor_head_collider", 2),
        ("actor_leftArm_collider", 2), ("actor_leftForarm_collider", 4), ("actor_leftHand_collider", 5),
        ("actor_rightArm_collider", 2), ("actor_rightForarm_collider", 7), ("actor_rightHand_collider", 8),
        ("actor_leftThigh_collider", 0), ("actor_leftLeg_collider", 10),
        ("actor_rightThigh_collider", 0), ("actor_rightLeg_collider", 12),
    ];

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
            var part = root.FindDeep(Order[i].Name) ?? throw new ArgumentException($"The rig has no part \"{Order[i].Name}\".");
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
            var side = i is >= RightArm and < LeftThigh or >= RightThigh ? 1 : -1;
            var turn = Matrix4x4.CreateFromQuaternion(Maths.AxisAngle(Vector3.UnitZ, side * (i < LeftThigh ? ArmSpread : LegSpread)));
            Poses[i] = turn * Matrix4x4.CreateTranslation(joint - Vector3.TransformNormal(Near(i), turn));
        }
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

    public Matrix4x4[] BindPoses => Array.ConvertAll(Poses, static pose => Matrix4x4.Invert(pose, out var back) ? back : Matrix4x4.Identity);
}
