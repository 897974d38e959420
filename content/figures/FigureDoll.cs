using Voriz;

namespace KZ.Content;

/// <summary>A bruiser's rig without physics, bent by hand. <see cref="ToyFigure.Dress"/> gives it a skin.</summary>
public sealed class FigureDoll
{
    readonly Dictionary<string, Transform> joints = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Builds the standing rig under a new root.</summary>
    public FigureDoll(string name)
    {
        Root = new GameObject(name);
        foreach (var part in CubSkeleton.Parts)
        {
            var bone = CubSkeleton.Of(part);
            var parent = part == bone.Parent ? Root.Transform : joints[bone.Parent.ToString()];
            // The joint is an object of its own, so that its part turns about it.
            var joint = joints[part.ToString()] = new GameObject($"{part} joint", parent).Transform;
            joint.SetPose(bone.Pivot, bone.Rotation);
            new GameObject(bone.Name, joint).Transform.Position = bone.Centre;
        }
    }

    public GameObject Root { get; }

    /// <summary>Turns joints by angles in degrees: x nods, y turns, z leans. Names are those of the parts, such as "leftForarm".</summary>
    /// <remarks>At 0 an arm would hang straight down, inside the belly: it needs some 35 degrees outwards.</remarks>
    public FigureDoll Bend(params ReadOnlySpan<(string Part, Vector3 Angles)> pose)
    {
        foreach (var (part, angles) in pose) joints[part].LocalEulerAngles = angles;
        return this;
    }

    /// <summary>Gives the dressed doll its colour.</summary>
    public FigureDoll Paint(Colour colour)
    {
        foreach (var renderer in Root.GetAllInChildren<SkinnedRenderer>(inactive: true))
            if (renderer.SharedMaterial!.Name.Contains("Primary")) renderer.Material!.SetColour("_BaseColor", colour);
        return this;
    }

    /// <summary>Gives the dressed doll a face: these shapes are on, all others off.</summary>
    public FigureDoll Look(params ReadOnlySpan<FaceShape> shapes)
    {
        var head = Root.Transform.Find(ToyFigure.Head)!.Get<SkinnedRenderer>()!;
        foreach (var shape in Enum.GetValues<FaceShape>()) head.SetBlend((int)shape, 0);
        foreach (var shape in shapes) head.SetBlend((int)shape, 100);
        return this;
    }
}
