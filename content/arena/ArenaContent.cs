namespace KZ.Content;

static class ArenaContent
{
    public static void Register()
    {
        Scenes.Register(Arena.Key, Arena.Build);
    }
}
