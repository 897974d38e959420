namespace KZ.Content;

static class ModeContent
{
    public static void Register()
    {
    }
}
