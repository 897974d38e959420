using KZ.Platform;

namespace KZ.UI.Menu;

// Moves the menu's camera smoothly to a position of the page's own.
public partial class BaseMenuScreen
{
    /// <summary>The target of the point that the camera follows, while the page has the focus.</summary>
    public GameObject? cameraTarget;

    /// <summary>The camera's offset from that point.</summary>
    public Vector3 cameraOffset;

    public float posSmoothTime = 0.3f, rotLerpSpeed = 1.5f;

    OffsetFollow? camFollowSettings;
    Transform? followTransform;
    Vector3 velocity, velocity2;
    Quaternion startRotation;
    float rotLerpVal;

    void BeginCameraGlide()
    {
        if (cameraTarget == null || VirtualCamera.All is not [var activeCam, ..]) return;
        camFollowSettings = activeCam.Get<OffsetFollow>();
        followTransform = activeCam.Follow;
        if (followTransform != null) startRotation = followTransform.Rotation;
        rotLerpVal = 0;
    }

    void GlideCamera()
    {
        if (cameraTarget == null || followTransform == null) return;
        var target = cameraTarget.Transform;
        followTransform.Position = Maths.SmoothDamp(followTransform.Position, target.Position, ref velocity, posSmoothTime, Clock.Delta);
        if (camFollowSettings != null)
        {
            var offset = cameraOffset * (2 - KZPlatformUtils.GetScreenSafeRatio());
            camFollowSettings.Offset = Maths.SmoothDamp(camFollowSettings.Offset, offset, ref velocity2, posSmoothTime, Clock.Delta);
        }
        if (rotLerpVal >= 1) return;
        rotLerpVal = Math.Min(rotLerpVal + Clock.Delta * rotLerpSpeed, 1);
        followTransform.Rotation = Quaternion.Slerp(startRotation, target.Rotation, rotLerpVal);
    }
}
