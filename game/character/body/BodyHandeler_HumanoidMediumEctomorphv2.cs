namespace Voriz;

/// <summary>The rig of the players' bruiser. Its parts are found by their names, are well damped, and turn slowly.</summary>
public sealed class BodyHandeler_HumanoidMediumEctomorphv2 : BodyHandeler
{
    public override void SetupRenderers() => CopySkin();

    public override void SetupRigidbodys()
    {
        foreach (var body in Bodies()) RigidbodySettings(body, useGravity: true);
    }

    public override void SetupColliders() => IgnoreNeighbours();
    public override void SetupCollisionHandelers() => AssignPartTypes();
    public override void DestroyMaterials() => DestroySkin();
    public override void SetSkinColor(Colour _color) => PaintSkin(_color);

    static void RigidbodySettings(Body body, bool useGravity)
    {
        body.Drag = body.SpinDrag = 1.6f;
        body.SpinLimit = 20;
        body.UsesGravity = useGravity;
        body.Continuous = false;
        // The springs that hold the body up jitter unless the parts turn slowly.
        body.InertiaScale *= 10;
    }
}
