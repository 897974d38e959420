/*
 * Sets up the interface in one call to Register. Fonts and pictures go into BuiltIn under keys
 * that start with "interface/", and the fonts also go to Toybox.Fonts and Assets. The pages
 * register themselves after that.
 */
using KZ.Movil;

namespace KZ.Content.Interface;

/// <summary>Registers the fonts and pictures that every page uses.</summary>
public static class InterfaceContent
{
    public static void Register()
    {
        // Fonts and pictures come first, so they are in place when the pages below register.
        Fonts();
        Pictures();
        PromptBar.Register();
        Modals.Register();
        InterfaceRoot.Register();
        MatchDisplays.Register();
        CoinScreenTemplates.Register();
        CoinboardTemplate.Register();
    }

    // The fonts match in weight. Chinese, Japanese and Korean have different shapes for the same characters, so the language decides which
    // font is asked first.
    static void Fonts()
    {
        var round = Font("Round", "Fredoka_600SemiBold");
        var japanese = Font("Japanese", "MPLUSRounded1c_800ExtraBold");
        var korean = Font("Korean", "Jua_400Regular");
        var koreanMore = Font("KoreanMore", "NotoSansKR_700Bold");
        var simplified = Font("ChineseSimplified", "NotoSansSC_700Bold");
        var traditional = Font("ChineseTraditional", "NotoSansTC_700Bold");

        // The common list starts with the round Latin font; the orders below name the fonts for
        // one language each.
        Toybox.Fonts.SetCommon(round, japanese, korean, koreanMore, simplified, traditional);
        Toybox.Fonts.SetOrder("ja-JP", japanese);
        Toybox.Fonts.SetOrder("ko-KR", korean, koreanMore);
        Toybox.Fonts.SetOrder("zh-Hans", simplified);
        Toybox.Fonts.SetOrder("zh-TW", traditional);

        // Zip pairs by position, so the fonts must stand in the order of KZFuentesCJK.Idiomas. It
        // stops at the shorter list: a language added there without a font here would be skipped
        // silently.
        foreach (var (language, font) in KZFuentesCJK.Idiomas.Zip([japanese, koreanMore, simplified, traditional]))
        {
            // Bold and regular share one font, as a single weight is loaded for each language.
            Assets.Register(KZFuentesCJK.Direccion(language, bold: true), () => font);
            Assets.Register(KZFuentesCJK.Direccion(language, bold: false), () => font);
        }

        static Font Font(string key, string file)
        {
            // Registers a factory and asks for the font at once, so it is made here and not at its
            // first use.
            BuiltIn.Register("interface/fonts/" + key, () => new Font(key, $"fonts/{file}.ttf"));
            return BuiltIn.Get<Font>("interface/fonts/" + key)!;
        }
    }

    static void Pictures()
    {
        // The painting methods are handed over, not called, so BuiltIn decides when a picture is
        // made.
        BuiltIn.Register("interface/pill", ToyShapes.Pill);
        BuiltIn.Register("interface/panel", ToyShapes.Panel);
        BuiltIn.Register("interface/well", ToyShapes.Well);
        BuiltIn.Register("interface/slot", ToyShapes.Slot);
        BuiltIn.Register("interface/ring", ToyShapes.Ring);
        BuiltIn.Register("interface/knob", ToyShapes.Knob);
        BuiltIn.Register("interface/circle", ToyShapes.Circle);
        BuiltIn.Register("interface/arrow", ToyShapes.Arrow);
        BuiltIn.Register("interface/tag", ToyShapes.Tag);
        BuiltIn.Register("interface/tip", ToyShapes.Tip);
    }
}
