using KZ.Data;

namespace KZ.UI.Widgets;

/// <summary>The words for on and off, in the present language.</summary>
static class OnOffTexts
{
    public const string OnKey = "SETTINGS_ON", OffKey = "SETTINGS_OFF";

    public static (string On, string Off) Load() => (StringLoader.LoadString(OnKey) ?? OnKey, StringLoader.LoadString(OffKey) ?? OffKey);
}
