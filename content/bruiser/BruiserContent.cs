namespace KZ.Content;

static class BruiserContent
{
    public static void Register()
    {
        Assets.Register(BruiserTemplate.Key, BruiserTemplate.Build);
        // The first bruiser of a run grows the skin for all the others: a specimen does that behind the notice.
        Assets.Register("Bruiser specimen", static () =>
        {
            var first = new Template(BruiserTemplate.Key, BruiserTemplate.Build);
            _ = first.Specimen;
            return first;
        }, BootScene.Early);
        BruiserSounds.Register();
    }
}
