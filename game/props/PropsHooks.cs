namespace KZ.Core;

static class PropsHooks
{
    public static Hooks All => new()
    {
        StaticResets = [Online.KZRedEscena.ReiniciarEstaticos, Decoration.ResetDice],
        AfterFirstScene = [Online.KZRedEscena.Crear],
    };
}
