namespace KZ.Content;

/// <summary>The round shapes that a bruiser's skin is melted from: a pear with a big head, short soft limbs and mittens.</summary>
static class FigureShape
{
    public static readonly Vector3 HeadCentre = new(0, 0.03f, 0), HeadRadii = new(0.27f, 0.235f, 0.25f);

    public static Mesh Grow(FigureBones bones, float cell)
    {
        List<RoundShape> shapes = [], handles = [];
        // The torso is one pear, or its three bodies would show as rings.
        Between(FigureBones.Chest, new(0, -0.32f, 0.018f), new(0, -0.01f, 0), 0.225f, 0.145f);
        Ball(FigureBones.Hips, new(0, 0.04f, 0.01f), new(0.2f, 0.19f, 0.195f));
        Ball(FigureBones.Hips, new(-0.075f, -0.01f, -0.1f), new(0.115f));
        Ball(FigureBones.Hips, new(0.075f, -0.01f, -0.1f), new(0.115f));
        Ball(FigureBones.Head, HeadCentre, HeadRadii);
        for (var bone = 0; bone < FigureBones.LeftArm; bone++)
            handles.Add(RoundShape.Box(bone, bones.Poses[bone].Translation, bones.Sizes[bone], bones.Sizes[bone].Y / 2));
        foreach (var (side, arm, thigh) in ((int, int, int)[])[(-1, FigureBones.LeftArm, FigureBones.LeftThigh), (1, FigureBones.RightArm, FigureBones.RightThigh)])
        {
            Ball(FigureBones.Chest, new(side * 0.15f, 0.01f, 0), new(0.08f));
            Limb(arm, 0.07f, 0.072f);
            Limb(arm + 1, 0.072f, 0.078f);
            Ball(arm + 2, new(0, -0.01f, 0), new(0.08f, 0.105f, 0.1f));
            Between(arm + 2, new(0, 0.02f, 0.06f), new(-side * 0.02f, 0, 0.13f), 0.04f, 0.036f);

            Limb(thigh, 0.11f, 0.1f);
            Limb(thigh + 1, 0.1f, 0.09f);
            Ball(thigh + 1, new(side * 0.01f, -bones.Sizes[thigh + 1].Y / 2 + 0.075f, 0.05f), new(0.115f, 0.085f, 0.165f));
        }
        for (var i = 0; i < shapes.Count; i++) if (shapes[i].Bone >= FigureBones.LeftArm) handles.Add(shapes[i]);
        var skin = new MeltedSkin(shapes, [.. FigureBones.Order.Select(static bone => bone.Parent)], handles).Grow("Toy figure", cell);
        skin.BindPoses = bones.BindPoses;
        return skin;

        void Ball(int bone, Vector3 at, Vector3 radii) =>
            shapes.Add(RoundShape.Ball(bone, Vector3.Transform(at, bones.Poses[bone]), radii, Quaternion.CreateFromRotationMatrix(bones.Poses[bone])));

        void Limb(int bone, float near, float far) => Between(bone, bones.Near(bone), -bones.Near(bone), near, far);

        void Between(int bone, Vector3 from, Vector3 to, float fromRadius, float toRadius) =>
            shapes.Add(RoundShape.Limb(bone, Vector3.Transform(from, bones.Poses[bone]), Vector3.Transform(to, bones.Poses[bone]), fromRadius, toRadius));
    }
}
