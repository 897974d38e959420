/// <summary>Fixes the main camera in a given pose and hides the debug interface, four seconds after the scene has started.</summary>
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
