namespace Voriz;

// Helpers for menus and developers.
partial class Actor
{
    /// <summary>Draws a line for every torque of the muscles.</summary>
    public bool showForces;

    /// <summary>The point that cameras and markers follow.</summary>
    public Transform GetTrackingTransform() => bodyHandeler.CameraTarget.PartTransform;

    /// <summary>Shows the collision shapes in place of the skin, and the status bar.</summary>
    public void SetDebugMode(bool state)
    {
        foreach (var skin in GetAllInChildren<SkinnedRenderer>(inactive: true)) skin.Enabled = !state;
        for (var part = BodyEnum.Head; part <= BodyEnum.RightFoot; part++)
            if (part != BodyEnum.Hips && bodyHandeler.EnumToBodyPart(part).PartRenderer.Live() is { } shape) shape.Enabled = state;
        statusHandeler.showStatusBar = state;
    }

    /// <summary>Stops every part where it is. Called in each frame, this holds a puppet still.</summary>
    public void TweakAllRBs()
    {
        if (bodyHandeler == null || !bodyHandeler.hasSetup) return;
        // Welded parts are stopped as well, or they would pass their speed on to the others.
        for (var part = BodyEnum.Head; part <= BodyEnum.Spring; part++) TweakRB(bodyHandeler.EnumToBodyPart(part).PartRigidbody);
    }

    static void TweakRB(Body? body)
    {
        if (body == null) return;
        body.Kinematic = false;
        body.Velocity = body.Spin = Vector3.Zero;
    }
}
