/// <summary>Makes the virtual camera on its object follow and look at a marker, for a fixed shot.</summary>
[Needs(typeof(VirtualCamera))]
public sealed class CameraTrackingSetter : Component
{
    public GameObject? cameraTrackingMarker;

    protected override void OnCreated()
    {
        var camera = Get<VirtualCamera>()!;
        camera.Follow = camera.LookAt = cameraTrackingMarker.Live()?.Transform;
    }
}
