namespace KZ.Content;

static class ThingContent
{
    public static void Register()
    {
        Toys.Register();
        PartyPopper.Register();
        Noise.Register();
        PotLid.Register();
    }
}
