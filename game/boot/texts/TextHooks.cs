/*
 * Lists when the text classes reset their statics, start listening for missing characters and
 * initialise the added texts.
 */
using KZ.Data;
using KZ.Data.Localisation;
using KZ.Movil;

namespace KZ.Core;

static class TextHooks
{
    public static Hooks All => new()
    {
        StaticResets = [StringLoader.ResetStatics, KZFuentesCJK.Reiniciar],
        BeforeFirstScene = [KZFuentesCJK.Iniciar],
        AfterFirstScene = [KZExtraStrings.Init],
    };
}
