namespace Voriz;

// Finds the parts on the template, and tunes what both kinds of rig share.
partial class BodyHandeler
{
    const int UsualIterations = 8, UsualVelocityIterations = 10;

    /// <summary>The solver's relaxation passes for each velocity iteration. The usual count gives the solver's default.</summary>
    const float RelaxationShare = 0.4f;

    /// <summary>The object names of the parts on the template, in the order of <see cref="BodyEnum"/>.</summary>
    static readonly string[] ObjectNames =
    [
        "", "", "actor_head_collider", "actor_chest_collider", "actor_waist_collider", "actor_stomach_collider",
        "actor_hips_collider", "actor_crotch_collider",
        "actor_leftArm_collider", "actor_leftForarm_collider", "actor_leftHand_collider",
        "actor_leftThigh_collider", "actor_leftLeg_collider", "actor_leftFoot_helper",
        "actor_rightArm_collider", "actor_rightForarm_collider", "actor_rightHand_collider",
        "actor_rightThigh_collider", "actor_rightLeg_collider", "actor_rightFoot_helper",
        "actor_ball_collider", "actor_spring_helper", "actor_head_skinnedMesh", "actor_body_skinnedMesh",
        "helper_agent", "helper_camera_target",
    ];

    /// <summary>The iteration counts that <see cref="SetSolverIterations()"/> applies. A developers' page sets them.</summary>
    public static int SolverIterations = UsualIterations, SolverVelocityIterations = UsualVelocityIterations;

    /// <summary>The parent of all parts with joints, which lie side by side.</summary>
    protected Transform Container =>
        Transform.Find("colliders") is { } found ? found : throw new InvalidOperationException($"{Name} has no child \"colliders\".");

    /// <summary>The first object of a name, depth first, including the given one. Null when there is none.</summary>
    public static Transform? FindTransformViaName(Transform trans, string transformName) =>
        trans.Name == transformName ? trans : trans.FindDeep(transformName);

    /// <summary>
    /// The part that is named in the second piece of an object's name, as in "actor_leftArm_collider". Any other name gives the root.
    /// </summary>
    public static BodyEnum BodyPartNameToEnum(string name)
    {
        var pieces = name.Split('_');
        if (pieces.Length < 2)
        {
            LogLV.LogFormatW("Invalid name for body part enum '{0}'", name);
            return BodyEnum.Root;
        }
        for (var part = BodyEnum.Head; part <= BodyEnum.Spring; part++)
            if (pieces[1].Equals(part.ToString(), StringComparison.OrdinalIgnoreCase)) return part;
        return BodyEnum.Root;
    }

    /// <summary>Finds and tunes the parts. Called once, on every machine.</summary>
    public virtual void Setup()
    {
        SetupParts();
        SetupTransforms();
        SetupRenderers();
        SetupRigidbodys();
        SetupColliders();
        SetupCollisionHandelers();
        AllowSleep(false);
        hasSetup = true;
    }

    /// <summary>Finds every part by the name of its object.</summary>
    public virtual void SetupParts()
    {
        var container = Container;
        SetPart(BodyEnum.Root, new BodyPart(Transform, container));
        for (var part = BodyEnum.Head; part <= BodyEnum.CameraTarget; part++)
            SetPart(part, new BodyPart(ObjectNames[(int)part], container));
    }

    public virtual void SetupTransforms() { }
    public virtual void SetupRigidbodys() { }
    public virtual void SetupColliders() { }
    public virtual void SetupCollisionHandelers() { }
    public virtual void SetupRenderers() { }
    public virtual void DestroyMaterials() { }

    /// <summary>Sets the accuracy of the solver. It has one pair of iteration counts for the whole world.</summary>
    public void SetSolverIterations(int solverIterations, int solverVelocityIterations) =>
        Physics.Iterations = (solverIterations, (int)MathF.Round(solverVelocityIterations * RelaxationShare));

    public void SetSolverIterations() => SetSolverIterations(SolverIterations, SolverVelocityIterations);

    protected void SetPart(BodyEnum part, BodyPart record)
    {
        parts[(int)part] = record;
        if (part != BodyEnum.Root && record.Found) TransformToBodyPartMap[record.PartTransform] = record;
    }

    /// <summary>The bodies of the rig, including the spring's.</summary>
    protected IEnumerable<Body> Bodies()
    {
        for (var part = BodyEnum.Head; part <= BodyEnum.Spring; part++)
            if (parts[(int)part].PartRigidbody.Live() is { } body) yield return body;
    }

    /// <summary>Keeps one part from colliding with others.</summary>
    protected void Ignore(BodyEnum one, params ReadOnlySpan<BodyEnum> others)
    {
        foreach (var other in others)
        {
            var (a, b) = (parts[(int)one].PartCollider, parts[(int)other].PartCollider);
            if (a != null && b != null && a != b) Physics.Ignore(a, b);
        }
    }

    /// <summary>Keeps neighbours from colliding, which would only rub. The ball lies within the hips and ignores all other parts.</summary>
    protected void IgnoreNeighbours()
    {
        Ignore(BodyEnum.Chest, BodyEnum.Head, BodyEnum.LeftArm, BodyEnum.LeftForarm, BodyEnum.RightArm, BodyEnum.RightForarm);
        Ignore(BodyEnum.Chest, BodyEnum.Stomach, BodyEnum.Waist, BodyEnum.Crotch);
        Ignore(BodyEnum.Waist, BodyEnum.Stomach, BodyEnum.Crotch);
        Ignore(BodyEnum.Stomach, BodyEnum.Crotch);
        Ignore(BodyEnum.Hips, BodyEnum.Chest, BodyEnum.Waist, BodyEnum.Stomach, BodyEnum.Crotch);
        Ignore(BodyEnum.Hips, BodyEnum.LeftThigh, BodyEnum.LeftLeg, BodyEnum.RightThigh, BodyEnum.RightLeg);
        Ignore(BodyEnum.LeftForarm, BodyEnum.LeftArm, BodyEnum.LeftHand);
        Ignore(BodyEnum.LeftArm, BodyEnum.LeftHand);
        Ignore(BodyEnum.RightForarm, BodyEnum.RightArm, BodyEnum.RightHand);
        Ignore(BodyEnum.RightArm, BodyEnum.RightHand);
        Ignore(BodyEnum.LeftThigh, BodyEnum.Stomach, BodyEnum.Crotch, BodyEnum.LeftLeg);
        Ignore(BodyEnum.RightThigh, BodyEnum.Stomach, BodyEnum.Crotch, BodyEnum.RightLeg);
        Ignore(BodyEnum.Ball, Physical);
    }

    /// <summary>Tells each collision handler how its part sounds. The ball keeps the setting of the template.</summary>
    protected void AssignPartTypes()
    {
        for (var part = BodyEnum.Head; part <= BodyEnum.RightFoot; part++)
        {
            if (parts[(int)part].PartCollisionHandeler.Live() is not { } handler) continue;
            handler.partType = part switch
            {
                BodyEnum.Head => CollisionHandeler.PartType.Head,
                <= BodyEnum.Crotch => CollisionHandeler.PartType.Body,
                BodyEnum.LeftHand or BodyEnum.RightHand or BodyEnum.LeftLeg or BodyEnum.RightLeg => CollisionHandeler.PartType.Foot,
                _ => CollisionHandeler.PartType.Limb,
            };
        }
    }

    /// <summary>Gives the bruiser its own skin materials, in its colour.</summary>
    protected void CopySkin()
    {
        // A special skin uses a shared material, which must not become this bruiser's own. Colouring the skin applies it again.
        Get<KZ.Visual.KZMaterialesEspeciales>().Live()?.Restaurar();
        if (MeshHead.PartRenderer != null) headMaterial = MeshHead.PartRenderer.Material;
        if (MeshBody.PartRenderer != null) bodyMaterial = MeshBody.PartRenderer.Material;
        SetSkinColor(actor.primaryColor);
    }

    protected void PaintSkin(Colour colour)
    {
        if (headMaterial != null) headMaterial.SetColour("_BaseColor", colour);
        if (bodyMaterial != null) bodyMaterial.SetColour("_BaseColor", colour);
        // Ears and tail have the colour of the skin, too.
        actor.SetColor("Primary", colour);
    }

    protected void DestroySkin()
    {
        if (headMaterial != null) headMaterial.Destroy();
        if (bodyMaterial != null) bodyMaterial.Destroy();
        headMaterial = bodyMaterial = null;
    }
}
