namespace KZ.Content;

static class CameraContent
{
    public static void Register()
    {
        GlobalObject.AddChild("Target groups", GameCamera.TargetGroups);
        GlobalObject.AddChild("Camera", GameCamera.MainCamera);
    }
}
