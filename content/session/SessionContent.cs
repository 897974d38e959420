namespace KZ.Content;

static class SessionContent
{
    public static void Register()
    {
    }
}
