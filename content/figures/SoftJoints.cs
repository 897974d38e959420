namespace KZ.Content;

/// <summary>
/// Bones between bones: each stands in a joint and turns half as far as the limb behind it. Skin that bends by 170 degrees
/// between two bones collapses; with one more in the middle it stays round.
/// </summary>
sealed class SoftJoints : Component
{
    /// <summary>One joint: the bone in it, those on its two sides, and how these were turned when the skin grew.</summary>
    sealed class Joint
    {
        public Transform Bone = null!, Parent = null!, Limb = null!;
        public Quaternion ParentGrown, LimbGrown;
    }

    [Authored] Joint[] joints = [];
    Quaternion[] bends = [];

    /// <summary>Makes the bones; they hang on the limbs behind their joints.</summary>
    public Transform[] Add(FigureBones bones)
    {
        joints = Array.ConvertAll(FigureBones.Soft, child =>
        {
            var limb = bones.Transforms[child];
            var bone = new GameObject($"{limb.GameObject.Name.Replace("_collider", "")}_joint", limb).Transform;
            bone.LocalPosition = bones.Near(child);
            var parent = FigureBones.Order[child].Parent;
            return new Joint { Bone = bone, Parent = bones.Transforms[parent], Limb = limb, ParentGrown = Grown(parent), LimbGrown = Grown(child) };
        });
        return Array.ConvertAll(joints, static joint => joint.Bone);

        Quaternion Grown(int bone) => Quaternion.CreateFromRotationMatrix(bones.Poses[bone]);
    }

    protected override void OnCreated()
    {
        bends = new Quaternion[joints.Length];
        Array.Fill(bends, Quaternion.Identity);
    }

    protected override void OnLateFrame()
    {
        for (var i = 0; i < joints.Length; i++)
        {
            var joint = joints[i];
            var limb = joint.Limb.DrawnRotation;
            // How far the parent has turned since the skin grew, and the limb against it.
            var moved = joint.Parent.DrawnRotation * Quaternion.Conjugate(joint.ParentGrown);
            var bend = Quaternion.Conjugate(moved) * limb * Quaternion.Conjugate(joint.LimbGrown);
            // Past 180 degrees the short way round is the wrong one: go on as in the last frame, unless that winds up.
            if (Quaternion.Dot(bend, bends[i]) < 0) bend = -bend;
            if (bend.W < -0.2f) bend = -bend;
            bends[i] = bend;
            joint.Bone.LocalRotation = Quaternion.Conjugate(limb) * moved * Quaternion.Normalize(bend + Quaternion.Identity);
        }
    }
}
