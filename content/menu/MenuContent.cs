namespace KZ.Content;

static class MenuContent
{
    public static void Register()
    {
    }
}
