/// <summary>Marks a position with a cube, visible only while colliders are drawn.</summary>
public sealed class KZGizmos : Component
{
    public Vector3 gizmoSize = new(0.25f), posOffset;
    public Colour colour = new(0, 1, 1);

    protected override void OnStarted()
    {
        if (Application.DevelopmentBuild) Run(Show());
        Enabled = false;
    }

    IEnumerator<Wait> Show()
    {
        // Waits for the first time that colliders are drawn, so the cube isn't built before anyone
        // can see it.
        yield return Wait.Until(static () => Physics.Drawn);
        var cube = new GameObject("Gizmo", Transform).Add<MeshRenderer>();
        cube.Mesh = MeshKit.Box(gizmoSize);
        cube.SharedMaterial = Material.Lit(colour);
        cube.CastsShadows = false;
        // Ends once the cube is destroyed, for example together with its parent.
        while (cube != null)
        {
            cube.Enabled = Physics.Drawn;
            // Set in world space, so the offset and the cube don't turn with the object.
            if (cube.Enabled) cube.Transform.SetPose(Transform.Position + posOffset, Quaternion.Identity);
            yield return Wait.NextFrame;
        }
    }
}
