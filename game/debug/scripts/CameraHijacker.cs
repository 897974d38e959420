/// <summary>Four seconds into a scene, holds the main camera still at a place of its own and hides the debug interface.</summary>
public sealed class CameraHijacker : Component
{
    public Vector3 cameraPosition, cameraRotation;
    public bool hijack;

    public void HijackCamera()
    {
        if (hijack && Camera.Main.Live() is { } camera)
        {
            camera.Get<CameraBrain>()?.Destroy();
            camera.Transform.SetPose(cameraPosition, Maths.FromEuler(cameraRotation));
        }
        Find.ByName("DebugUI").Live()?.SetActive(false);
    }

    protected override void OnStarted() => Later(HijackCamera, 4);
}
