/// <summary>At the first touch it fixes the main camera in a pose, and is gone.</summary>
public sealed class SetupSceneForVideo : Component
{
    public Vector3 camPos, camRot;
    public Camera? cam;

    protected override void OnContactBegan(Contact contact)
    {
        if ((cam = Camera.Main) != null)
        {
            cam.Get<CameraBrain>().Live()?.Enabled = false;
            cam.Transform.SetPose(camPos, Maths.FromEuler(camRot));
        }
        GameObject.Destroy();
    }
}
