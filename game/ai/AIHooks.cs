namespace KZ.Core;

static class AIHooks
{
    public static Hooks All => new();
}
