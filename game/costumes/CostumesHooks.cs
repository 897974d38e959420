namespace KZ.Core;

static class CostumesHooks
{
    public static Hooks All => new();
}
