namespace KZ.Content;

static class CameraContent
{
    public static void Register()
    {
        GlobalObject.Hang("Target groups", GameCamera.TargetGroups);
        GlobalObject.Hang("Camera", GameCamera.MainCamera);
    }
}
