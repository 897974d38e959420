namespace KZ.Show;

/// <summary>A bruiser's rig without physics, bent by hand: its joints turn by angles.</summary>
public sealed class FigureDoll
{
    readonly Dictionary<string, Transform> joints = [];

    /// <summary>Builds the standing rig under a new root.</summary>
    public FigureDoll(string name)
    {
        Root = new GameObject(name);
        var hips = Add("hips", null, new(0, 0.60f, 0), default, new(0.32f, 0.18f, 0.24f));
        var waist = Add("waist", hips, new(0, 0.77f, 0), new(0, 0.69f, 0), new(0.32f, 0.16f, 0.24f));
        var chest = Add("chest", waist, new(0, 0.97f, 0), new(0, 0.85f, 0), new(0.38f, 0.24f, 0.26f));
        Add("head", chest, new(0, 1.28f, 0), new(0, 1.1f, 0), new(0.34f));
        foreach (var (side, x) in ((string, float)[])[("left", -1), ("right", 1)])
        {
            var arm = Add($"{side}Arm", chest, new(x * 0.24f, 0.94f, 0), new(x * 0.24f, 1.05f, 0), new(0.14f, 0.22f, 0.14f));
            var forearm = Add($"{side}Forarm", arm, new(x * 0.24f, 0.73f, 0), new(x * 0.24f, 0.83f, 0), new(0.13f, 0.2f, 0.13f));
            Add($"{side}Hand", forearm, new(x * 0.24f, 0.59f, 0), new(x * 0.24f, 0.63f, 0), new(0.16f));
            var thigh = Add($"{side}Thigh", hips, new(x * 0.1f, 0.375f, 0), new(x * 0.1f, 0.5f, 0), new(0.18f, 0.25f, 0.18f));
            Add($"{side}Leg", thigh, new(x * 0.1f, 0.125f, 0), new(x * 0.1f, 0.25f, 0), new(0.16f, 0.25f, 0.16f));
        }
    }

    public GameObject Root { get; }

    /// <summary>Turns joints by angles in degrees: x nods, y turns, z leans. Names are those of the parts, such as "leftForarm".</summary>
    public FigureDoll Bend(params ReadOnlySpan<(string Part, Vector3 Angles)> pose)
    {
        foreach (var (part, angles) in pose) joints[part].LocalEulerAngles = angles;
        return this;
    }

    /// <summary>Gives head and body their colour.</summary>
    public FigureDoll Paint(Colour colour)
    {
        foreach (var renderer in Root.GetAllInChildren<SkinnedRenderer>(inactive: true)) renderer.Material!.SetColour("_BaseColor", colour);
        return this;
    }

    Transform Add(string part, Transform? parent, Vector3 centre, Vector3 joint, Vector3 size)
    {
        // The joint is an object of its own, so that its part turns about it.
        var hinge = new GameObject($"{part} joint", parent.Live() ?? Root.Transform).Transform;
        hinge.Position = joint;
        joints[part] = hinge;
        var bone = new GameObject($"actor_{part}_collider", hinge).Transform;
        bone.Position = centre;
        if (part is "head" || part.EndsWith("Hand", StringComparison.Ordinal)) bone.GameObject.Add<SphereCollider>(ball => ball.Radius = size.X / 2);
        else bone.GameObject.Add<BoxCollider>(box => box.Size = size);
        return bone;
    }
}
