namespace KZ.Core;

static class MenusHooks
{
    public static Hooks All => new();
}
