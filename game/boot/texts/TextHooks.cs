using KZ.Data;
using KZ.Data.Localisation;

namespace KZ.Core;

static class TextHooks
{
    public static Hooks All => new()
    {
        StaticResets = [StringLoader.ResetStatics],
        AfterFirstScene = [KZExtraStrings.Init],
    };
}
