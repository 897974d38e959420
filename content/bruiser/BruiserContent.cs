namespace KZ.Content;

static class BruiserContent
{
    public static void Register()
    {
        Assets.Register(BruiserTemplate.Key, BruiserTemplate.Build);
        // The first bruiser of a run builds the skin for all others, which takes a while. This specimen does so while the start screens
        // show.
        Assets.Register("Bruiser specimen", static () =>
        {
            var first = new Template(BruiserTemplate.Key, BruiserTemplate.Build);
            _ = first.Specimen;
            return first;
        }, BootScene.Early);
        BruiserSounds.Register();
    }
}
