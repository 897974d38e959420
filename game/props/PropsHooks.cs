namespace KZ.Core;

static class PropsHooks
{
    public static Hooks All => new();
}
