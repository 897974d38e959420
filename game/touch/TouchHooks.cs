using KZ.Movil;

namespace KZ.Core;

static class TouchHooks
{
    public static Hooks All => new()
    {
        StaticResets = [KZFuentesCJK.Reiniciar],
        BeforeFirstScene = [KZFuentesCJK.Iniciar],
    };
}
