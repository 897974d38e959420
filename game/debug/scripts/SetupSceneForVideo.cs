/// <summary>Fixes the main camera in a given pose at the first contact, then destroys its object.</summary>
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
