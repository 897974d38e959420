namespace KZ.Content;

static class BootContent
{
    public static void Register()
    {
        GameVersion.Register();
    }
}
