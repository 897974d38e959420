/*
 * Gathers the registrations of things into one call, on which PartyPopper.Template relies.
 */
namespace KZ.Content;

static class ThingContent
{
    public static void Register()
    {
        Toys.Register();
        PartyPopper.Register();
        ImpactSounds.Register();
        PotLid.Register();
    }
}
