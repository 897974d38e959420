namespace KZ.Content;

static class SceneryContent
{
    public static void Register()
    {
    }
}
