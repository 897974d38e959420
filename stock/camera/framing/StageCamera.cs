/// <summary>Keeps all camera targets in view from a fixed side, backs off as they spread, and may circle them.</summary>
public class StageCamera : Component
{
    /// <summary>Carried along; it searches in every frame.</summary>
    public float updateFrequency = 0.2f;

    /// <summary>Where it stands from the targets' centre while they are close together.</summary>
    public Vector3 offset;

    public float maxZoom = 10, smoothTime = 1;

    /// <summary>Orbits the target at the present distance; only the height still follows the offset.</summary>
    public bool orbit;

    /// <summary>Degrees a second.</summary>
    public float orbitSpeed = 6;

    /// <summary>Carried along.</summary>
    public bool toggle;

    public GameObject? controlsScreen;

    protected readonly CameraTargets targets = new();

    Vector3 lastOffset, lastLookAtPosition, velocity1, velocity2;
    bool initialized;

    public Vector3 targetsCenter { get; private set; }
    public float zoom { get; private set; } = 1;
    public Vector3 lookAtPosition { get; private set; }
    public Vector3 cameraPosition { get; private set; }

    /// <summary>How far the targets lie from their centre.</summary>
    protected virtual float Spread => targets.Farthest(targetsCenter);

    public virtual void RefreshCameraTargets() => targets.Refresh();

    public void UpdateCenter()
    {
        if (targets.Count > 0) targetsCenter = targets.Centre(drawn: true);
    }

    public void UpdateZoom() => zoom = targets.Count > 0 ? targets.Zoom(Spread, maxZoom) : 1;

    /// <summary>Jumps to its place.</summary>
    public void SetPosition()
    {
        (lastOffset, initialized) = (offset, true);
        Place(targetsCenter + offset * zoom, targetsCenter, orbitSpeed);
    }

    /// <summary>Glides towards its place for one frame.</summary>
    public void UpdatePosition()
    {
        var lookAt = Maths.SmoothDamp(lastLookAtPosition, targetsCenter, ref velocity1, smoothTime, Clock.Delta);
        lastOffset = Vector3.Lerp(lastOffset, offset, Math.Clamp(smoothTime, 0, 1));
        var position = Maths.SmoothDamp(Transform.Position, targetsCenter + lastOffset * zoom, ref velocity2, smoothTime, Clock.Delta);
        Place(position, lookAt, orbitSpeed * Clock.Delta);
    }

    /// <summary>Moves the camera for this frame; without targets it stays where it is.</summary>
    public void UpdateCamera()
    {
        RefreshCameraTargets();
        if (targets.Count == 0) return;
        UpdateCenter();
        UpdateZoom();
        if (initialized) UpdatePosition();
        else SetPosition();
    }

    protected override void OnStarted()
    {
        RefreshCameraTargets();
        UpdateCenter();
        lastLookAtPosition = targetsCenter;
    }

    protected override void OnLateFrame() => UpdateCamera();

    void Place(Vector3 position, Vector3 lookAt, float orbitDegrees)
    {
        if (orbit)
        {
            var circled = lookAt + Vector3.Transform(Transform.Position - lookAt, Maths.AxisAngle(Vector3.UnitY, orbitDegrees));
            position = circled with { Y = position.Y };
        }
        Transform.Position = cameraPosition = position;
        Transform.LookAt(lastLookAtPosition = lookAtPosition = lookAt);
    }
}
