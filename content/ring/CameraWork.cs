/*
 * Switches the screen's back camera off in the frame after `OnDrawn` saw it draw, clears that note
 * so that it can draw again, and sets its angle from the distance to the bruiser shown.
 */
using KZ.Stages.Ring;

namespace KZ.Content;

/// <summary>Renders the back camera only in every second frame, and zooms it in for a close-up.</summary>
[Needs(typeof(StageScreenPartManager))]
sealed class CameraWork : Component
{
    const float WideAngle = 34, CloseUpHeight = 2.2f;

    StageScreenPartManager screen = null!;
    bool drew;

    protected override void OnAttached() => screen = Get<StageScreenPartManager>()!;
    protected override void OnEnabled() => Camera.AfterDrawing += OnDrawn;
    protected override void OnDisabled() => Camera.AfterDrawing -= OnDrawn;

    protected override void OnLateFrame()
    {
        var camera = screen.BackCamera;
        camera.Enabled = !drew;
        drew = false;
        if (screen.ActivePart.Live() is not StageScreenBruiser closeUp) camera.FieldOfView = WideAngle;
        else if (closeUp.Target != null)
        {
            var distance = Vector3.Distance(camera.Transform.Position, closeUp.Target.bodyHandeler.Head.PartTransform.DrawnPosition);
            // The angle spans 2.2 units at the head's distance: about 25 degrees at 5 units.
            // Nearer than about 3.6 the cap of 34 holds.
            camera.FieldOfView = Math.Min(2 * MathF.Atan2(CloseUpHeight / 2, distance) * Maths.ToDegrees, WideAngle);
        }
    }

    void OnDrawn(Camera camera) => drew |= camera == screen.BackCamera;
}
