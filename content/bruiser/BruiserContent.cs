namespace KZ.Content;

static class BruiserContent
{
    public static void Register()
    {
        Assets.Register(BruiserTemplate.Key, BruiserTemplate.Build);
        BruiserSounds.Register();
    }
}
