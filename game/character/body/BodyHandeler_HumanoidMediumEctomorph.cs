namespace Voriz;

/// <summary>A rig with little damping whose parts are nested like bones. A bruiser without a rig component gets this one.</summary>
public sealed class BodyHandeler_HumanoidMediumEctomorph : BodyHandeler
{
    const string HipsPath = "colliders/collider_hips", WaistPath = $"{HipsPath}/collider_waist", ChestPath = $"{WaistPath}/collider_chest";

    /// <summary>Left empty, because the parts are found by their paths. A search by the other rig's names would only log errors.</summary>
    public override void SetupParts() { }

    public override void SetupTransforms()
    {
        // All parts are looked up before the first is moved into the container, since moving changes the paths.
        var found = Paths().Select(entry => (entry.Part, entry.Path, Object: localTransform.Find(entry.Path))).ToList();
        SetPart(BodyEnum.Root, new BodyPart(localTransform, Container));
        foreach (var (part, path, transform) in found)
        {
            if (transform == null) LogLV.LogFormatE("[BodyPart] Couldn't find transform: {0}", path);
            SetPart(part, new BodyPart(transform, Container));
        }
    }

    public override void SetupRenderers() => CopySkin();

    public override void SetupRigidbodys()
    {
        foreach (var body in Bodies()) RigidbodySettings(body, useGravity: true);
    }

    public override void SetupColliders()
    {
        IgnoreNeighbours();
        Ignore(BodyEnum.Waist, BodyEnum.LeftArm, BodyEnum.LeftForarm, BodyEnum.RightArm, BodyEnum.RightForarm);
    }

    public override void SetupCollisionHandelers() => AssignPartTypes();
    public override void DestroyMaterials() => DestroySkin();
    public override void SetSkinColor(Colour _color) => PaintSkin(_color);

    /// <summary>The path of each part below the bruiser's root.</summary>
    static List<(BodyEnum Part, string Path)> Paths() =>
    [
        (BodyEnum.Spring, $"{HipsPath}/collider_spring"), (BodyEnum.Ball, $"{HipsPath}/collider_spring/collider_ball"),
        (BodyEnum.MeshHead, "meshes/mesh_head"), (BodyEnum.MeshBody, "meshes/mesh_body"), (BodyEnum.Agent, "helpers/helper_agent"),
        (BodyEnum.Hips, HipsPath), (BodyEnum.Crotch, $"{HipsPath}/collider_crotch"),
        (BodyEnum.Waist, WaistPath), (BodyEnum.Stomach, $"{WaistPath}/collider_stomach"),
        (BodyEnum.Chest, ChestPath), (BodyEnum.Head, $"{ChestPath}/collider_head"),
        .. Limb(BodyEnum.LeftArm, ChestPath, "leftArm", "leftForarm", "leftHand"),
        .. Limb(BodyEnum.LeftThigh, HipsPath, "leftThigh", "leftLeg", "leftFoot"),
        .. Limb(BodyEnum.RightArm, ChestPath, "rightArm", "rightForarm", "rightHand"),
        .. Limb(BodyEnum.RightThigh, HipsPath, "rightThigh", "rightLeg", "rightFoot"),
        (BodyEnum.CameraTarget, $"{ChestPath}/helper_camera_target"),
    ];

    static IEnumerable<(BodyEnum, string)> Limb(BodyEnum part, string path, params string[] bones)
    {
        foreach (var bone in bones) yield return (part++, path += $"/collider_{bone}");
    }

    static void RigidbodySettings(Body body, bool useGravity)
    {
        body.Drag = body.SpinDrag = 0.1f;
        body.SpinLimit = 20;
        body.UsesGravity = useGravity;
        body.Continuous = false;
        LogLV.LogFormatI("{0}", body.Name);
    }
}
