/// <summary>A camera on a body, with a second body on its child "Focal Point": both are pushed after the camera targets.</summary>
/// <remarks>The bodies' drag decides how they settle. The camera does not turn.</remarks>
[Needs(typeof(Body))]
public class PhysicsStageCamera : Component
{
    const float FirstSearch = 0.2f;

    /// <summary>Seconds between two searches for targets.</summary>
    public float updateFrequency = 0.2f;

    /// <summary>Where it stands from the targets' centre while they are close together.</summary>
    public Vector3 offset;

    public float maxZoom = 10;

    /// <summary>Carried along; the bodies do the smoothing.</summary>
    public float smoothTime = 1, orbitSpeed = 6;

    public bool orbit;

    readonly CameraTargets targets = new();
    Body cameraRigidbody = null!;
    Body? targetRigidbody;

    public Vector3 targetsCenter { get; private set; }
    public float zoom { get; private set; } = 1;

    protected override void OnStarted()
    {
        (cameraRigidbody, targetRigidbody) = (Get<Body>()!, Transform.Find("Focal Point").Live()?.Get<Body>());
        Repeat(targets.Refresh, FirstSearch, updateFrequency);
    }

    protected override void OnStep()
    {
        targets.Prune();
        if (targets.Count == 0) return;
        targetsCenter = targets.Centre(drawn: false);
        zoom = targets.Zoom(targets.Last(targetsCenter), maxZoom);
        if (targetRigidbody != null) targetRigidbody.Push(targetsCenter - targetRigidbody.Position, PushKind.Velocity);
        cameraRigidbody.Push(targetsCenter + offset * zoom - cameraRigidbody.Position, PushKind.Velocity);
    }
}
