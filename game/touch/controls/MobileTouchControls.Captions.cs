/*
 * Shows the button captions in Spanish or English and checks once a second whether the language
 * has changed. TranslateCaptionsEverySecond limits the checks, and TraducirRotulos restyles only
 * the buttons whose caption differs.
 */
using KZ.Movil;

namespace KZ.MobileControls;

// Translates the captions of the buttons.
public sealed partial class MobileTouchControls
{
    [KeptOnReset("never changes")]
    static readonly Dictionary<string, string> RotulosIngles = new()
    {
        ["SALTAR"] = "JUMP",
        ["PATADA"] = "KICK",
        ["CABEZAZO"] = "HEADBUTT",
        ["LEVANTAR"] = "LIFT",
        ["AGACHAR"] = "DUCK",
        ["BRAZO IZQ"] = "LEFT ARM",
        ["BRAZO DER"] = "RIGHT ARM",
        ["PAUSA"] = "PAUSE",
    };

    /// <summary>
    /// The caption each button had when first seen. Translation starts from it, since an English
    /// caption could not be turned back into Spanish.
    /// </summary>
    readonly Dictionary<TouchActionButton, string> _rotuloOriginal = [];
    string? _idioma;
    double _proximoIdioma;

    void TranslateCaptionsEverySecond()
    {
        if (Clock.RealNow < _proximoIdioma) return;
        _proximoIdioma = Clock.RealNow + 1;
        TraducirRotulos();
    }

    void TraducirRotulos()
    {
        var language = Languages.Selected?.Code ?? Application.SystemLanguage;
        if (_idioma == language) return;
        _idioma = language;
        foreach (var button in buttons)
        {
            if (button == null || button.rolSimple != 0) continue;
            if (!_rotuloOriginal.TryGetValue(button, out var original)) _rotuloOriginal[button] = original = button.caption;
            // The lookup ignores case, so "Saltar" finds "JUMP". A caption without an entry, such
            // as an empty one, stays as it is.
            var caption = KZIdioma.T(original, RotulosIngles.GetValueOrDefault(original.ToUpperInvariant(), original));
            if (caption == button.caption) continue;
            button.caption = caption;
            button.ApplyStyle();
        }
        if (stickZone != null && stickZone.label != null) stickZone.label.Text = "JOYSTICK";
    }
}
