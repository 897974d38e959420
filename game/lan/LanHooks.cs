namespace KZ.Core;

static class LanHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            Online.KZConexionDirecta.ReiniciarEstaticos,
        ],
    };
}
