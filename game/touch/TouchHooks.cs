namespace KZ.Core;

static class TouchHooks
{
    public static Hooks All => new();
}
