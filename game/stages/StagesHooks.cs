namespace KZ.Core;

static class StagesHooks
{
    public static Hooks All => new();
}
