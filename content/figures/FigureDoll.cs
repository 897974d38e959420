using Voriz;

namespace KZ.Content;

/// <summary>A bruiser's rig without physics, posed by code. <see cref="ToyFigure.Dress"/> gives it a skin.</summary>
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
            // The joint is an object of its own, so that its part turns about the pivot.
            var joint = joints[part.ToString()] = new GameObject($"{part} joint", parent).Transform;
            joint.SetPose(bone.Pivot, bone.Rotation);
            new GameObject(bone.Name, joint).Transform.Position = bone.Centre;
        }
    }

    public GameObject Root { get; }

    /// <summary>
    /// Sets the angles of joints in degrees: x nods, y turns, z leans. Their names are those of the parts, such as "leftForarm".
    /// </summary>
    /// <remarks>An arm at 0 hangs straight down, inside the belly: it needs some 35 degrees outwards.</remarks>
    public FigureDoll Bend(params ReadOnlySpan<(string Part, Vector3 Angles)> pose)
    {
        foreach (var (part, angles) in pose) joints[part].LocalEulerAngles = angles;
        return this;
    }

    /// <summary>Sets the colour of the dressed doll.</summary>
    public FigureDoll Paint(Colour colour)
    {
        foreach (var renderer in Root.GetAllInChildren<SkinnedRenderer>(inactive: true))
            if (renderer.SharedMaterial!.Name.Contains("Primary")) renderer.Material!.SetColour("_BaseColor", colour);
        return this;
    }

    /// <summary>Sets the face of the dressed doll: these shapes are on, all others off.</summary>
    public FigureDoll Look(params ReadOnlySpan<FaceShape> shapes)
    {
        var head = Root.Transform.Find(ToyFigure.Head)!.Get<SkinnedRenderer>()!;
        foreach (var shape in Enum.GetValues<FaceShape>()) head.SetBlend((int)shape, 0);
        foreach (var shape in shapes) head.SetBlend((int)shape, 100);
        return this;
    }
}
