namespace KZ.Content;

/// <summary>The round shapes that a bruiser's skin is melted from: a pear with a big head, short soft limbs and mittens.</summary>
static class FigureShape
{
    public static readonly Vector3 HeadCentre = new(0, 0.015f, 0), HeadRadii = new(0.295f, 0.25f, 0.262f);

    public static Mesh Grow(FigureBones bones, float cell)
    {
        List<RoundShape> shapes = [], handles = [];
        // The torso is one pear, or its three bodies would show as rings.
        Between(FigureBones.Chest, new(0, -0.335f, 0.022f), new(0, 0.05f, 0), 0.24f, 0.145f);
        Ball(FigureBones.Hips, new(0, 0.04f, 0.01f), new(0.2f, 0.2f, 0.2f));
        Ball(FigureBones.Hips, new(-0.075f, -0.0f, -0.1f), new(0.12f));
        Ball(FigureBones.Hips, new(0.075f, -0.0f, -0.1f), new(0.12f));
        Ball(FigureBones.Head, HeadCentre, HeadRadii);
        // It hangs on these three instead.
        Handle(FigureBones.Hips, new(0, -0.01f, 0.01f), new(0.225f, 0.15f, 0.225f));
        Handle(FigureBones.Waist, new(0, -0.02f, 0.02f), new(0.225f, 0.12f, 0.225f));
        Handle(FigureBones.Chest, default, new(0.19f, 0.15f, 0.17f));
        foreach (var (side, arm, thigh) in ((int, int, int)[])[(-1, FigureBones.LeftArm, FigureBones.LeftThigh), (1, FigureBones.RightArm, FigureBones.RightThigh)])
        {
            Between(FigureBones.Chest, new(side * 0.08f, 0, 0), new(side * 0.2f, -0.0f, 0), 0.1f, 0.072f);
            Between(arm, new(0, 0.055f, 0), -bones.Near(arm), 0.07f, 0.072f);
            Limb(arm + 1, 0.072f, 0.08f);
            Ball(arm + 2, new(0, -0.015f, 0), new(0.078f, 0.11f, 0.105f));
            Between(arm + 2, new(0, 0.01f, 0.05f), new(-side * 0.02f, 0.035f, 0.145f), 0.04f, 0.038f, 0.035f);

            Limb(thigh, 0.115f, 0.1f);
            Limb(thigh + 1, 0.1f, 0.09f);
            Ball(thigh + 1, new(side * 0.012f, -bones.Sizes[thigh + 1].Y / 2 + 0.08f, 0.045f), new(0.118f, 0.09f, 0.17f));
        }
        for (var i = 0; i < shapes.Count; i++) if (shapes[i].Bone >= FigureBones.Head) handles.Add(shapes[i]);
        var skin = new MeltedSkin(shapes, [.. FigureBones.Order.Select(static bone => bone.Parent)], handles).Grow("Toy figure", cell);
        skin.BindPoses = bones.BindPoses;
        return skin;

        void Ball(int bone, Vector3 at, Vector3 radii) =>
            shapes.Add(RoundShape.Ball(bone, Vector3.Transform(at, bones.Poses[bone]), radii, Quaternion.CreateFromRotationMatrix(bones.Poses[bone])));

        void Handle(int bone, Vector3 at, Vector3 radii) => handles.Add(RoundShape.Ball(bone, Vector3.Transform(at, bones.Poses[bone]), radii));

        void Limb(int bone, float near, float far) => Between(bone, bones.Near(bone), -bones.Near(bone), near, far);

        void Between(int bone, Vector3 from, Vector3 to, float fromRadius, float toRadius, float melt = 0.08f)
        {
            var pose = bones.Poses[bone];
            var shape = RoundShape.Limb(bone, Vector3.Transform(from, pose), Vector3.Transform(to, pose), fromRadius, toRadius);
            shape.Melt = melt;
            shapes.Add(shape);
        }
    }
}
