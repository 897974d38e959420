namespace KZ.Core;

static class PropsHooks
{
    public static Hooks All => new()
    {
        StaticResets = [Online.KZRedEscena.ReiniciarEstaticos],
        AfterFirstScene = [Online.KZRedEscena.Crear],
    };
}
