namespace KZ.Content;

/// <summary>The round shapes that a bruiser's skin is melted from: a pear with a big head, short soft limbs and mittens.</summary>
sealed class FigureShape
{
    /// <summary>The head, seen from the middle of its bone.</summary>
    public static readonly Vector3 HeadCentre = new(0, 0.015f, 0), HeadRadii = new(0.295f, 0.25f, 0.262f);

    readonly FigureBones bones;
    readonly List<RoundShape> shapes = [], handles = [];

    FigureShape(FigureBones bones) => this.bones = bones;

    /// <summary>Grows the whole skin in the pose of the bones.</summary>
    public static Mesh Grow(FigureBones bones, float cell)
    {
        var figure = new FigureShape(bones);
        figure.AddTorso();
        figure.Ball(FigureBones.Head, HeadCentre, HeadRadii);
        figure.AddArm(FigureBones.LeftArm, -1);
        figure.AddArm(FigureBones.RightArm, 1);
        figure.AddLeg(FigureBones.LeftThigh, -1);
        figure.AddLeg(FigureBones.RightThigh, 1);

        figure.handles.AddRange(figure.shapes.Where(static shape => shape.Bone >= FigureBones.Head));
        var skin = new MeltedSkin(figure.shapes, [.. FigureBones.Order.Select(static bone => bone.Parent)], figure.handles).Grow("Toy figure", cell);
        skin.BindPoses = bones.BindPoses;
        return skin;
    }

    void AddTorso()
    {
        // One pear, or the three bodies inside would show as rings. The hips add what legs melt with, and a behind.
        Between(FigureBones.Chest, new(0, -0.335f, 0.022f), new(0, 0.05f, 0), 0.24f, 0.145f);
        Ball(FigureBones.Hips, new(0, 0.04f, 0.01f), new(0.2f));
        Ball(FigureBones.Hips, new(-0.075f, 0, -0.1f), new(0.12f));
        Ball(FigureBones.Hips, new(0.075f, 0, -0.1f), new(0.12f));

        // So the pear hangs on three balls that nobody sees.
        Handle(FigureBones.Hips, new(0, -0.01f, 0.01f), new(0.225f, 0.15f, 0.225f));
        Handle(FigureBones.Waist, new(0, -0.02f, 0.02f), new(0.225f, 0.12f, 0.225f));
        Handle(FigureBones.Chest, default, new(0.19f, 0.15f, 0.17f));
    }

    void AddArm(int arm, int side)
    {
        int forearm = arm + 1, hand = arm + 2;
        Between(FigureBones.Chest, new(side * 0.08f, 0, 0), new(side * 0.2f, 0, 0), 0.1f, 0.072f);
        Between(arm, new(0, 0.055f, 0), -bones.Near(arm), 0.07f, 0.072f);
        Between(forearm, bones.Near(forearm), -bones.Near(forearm), 0.072f, 0.08f);
        Ball(hand, new(0, -0.015f, 0), new(0.078f, 0.11f, 0.105f));
        // The thumb melts less, or the mitten would swallow it.
        Between(hand, new(0, 0.01f, 0.05f), new(-side * 0.02f, 0.035f, 0.145f), 0.04f, 0.038f);
        shapes[^1].Melt = 0.035f;
    }

    void AddLeg(int thigh, int side)
    {
        var leg = thigh + 1;
        Between(thigh, bones.Near(thigh), -bones.Near(thigh), 0.115f, 0.1f);
        Between(leg, bones.Near(leg), -bones.Near(leg), 0.1f, 0.09f);
        Ball(leg, new(side * 0.012f, 0.08f - bones.Sizes[leg].Y / 2, 0.045f), new(0.118f, 0.09f, 0.17f));
    }

    void Ball(int bone, Vector3 at, Vector3 radii) => shapes.Add(RoundShape.Ball(bone, Place(bone, at), radii, Quaternion.CreateFromRotationMatrix(bones.Poses[bone])));

    void Handle(int bone, Vector3 at, Vector3 radii) => handles.Add(RoundShape.Ball(bone, Place(bone, at), radii));

    void Between(int bone, Vector3 from, Vector3 to, float fromRadius, float toRadius) =>
        shapes.Add(RoundShape.Limb(bone, Place(bone, from), Place(bone, to), fromRadius, toRadius));

    Vector3 Place(int bone, Vector3 at) => Vector3.Transform(at, bones.Poses[bone]);
}
