namespace KZ.Content;

static class CameraContent
{
    public static void Register()
    {
    }
}
