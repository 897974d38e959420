namespace KZ.Core;

static class RulesHooks
{
    public static Hooks All => new();
}
