namespace KZ.Content;

static class WardrobeContent
{
    public static void Register()
    {
    }
}
