/*
 * Composes the text and the slides of the credits and gives them to the roll each time the page is
 * enabled. Lines puts the entries in the order in which they roll, with Heading and Work each
 * adding two lines. The size and colour tags need a label with Markup on, as CreditsPage sets it.
 */
using KZ.Core;
using KZ.Core.Loading;
using KZ.Data;

namespace KZ.Content;

/// <summary>
/// Gives the roll its text in the player's language, and its slides, whenever the page opens. It must be added before the roll.
/// </summary>
sealed class CreditsText : Component
{
    const string Mit = "MIT License", Unlicense = "Public domain", OpenFont = "SIL Open Font License 1.1";

    /// <summary>
    /// Must be set before the component is first enabled, since OnEnabled uses it unchecked.
    /// </summary>
    public DisplayCredits Roll { get; set; } = null!;

    protected override void OnEnabled()
    {
        Roll.textFile = new TextAsset(string.Join(System.Environment.NewLine, Lines()));
        // OfType also drops nulls, so a stage without a picture has no slide.
        Roll.forgrounds = [.. Stages.All.Select(static stage => KZPantallaCargaClasica.Miniatura(stage.Key)).OfType<Texture>()];
    }

    static string[] Lines() =>
    [
        "<size=84>Kerfuffle Zoo</size>",
        .. Heading("CREDITS_MADE_BY"),
        StringLoader.LoadString("CREDITS_TEAM")!,
        .. Heading("CREDITS_LIBRARIES"),
        .. Work(".NET", Mit),
        .. Work("SDL 3", "zlib License"),
        .. Work("SDL3-CS", Mit),
        .. Work("Silk.NET", Mit),
        .. Work("Jitter2", Mit),
        .. Work("SoundFlow", Mit),
        .. Work("miniaudio", "MIT No Attribution"),
        .. Work("NVorbis", Mit),
        .. Work("LiteNetLib", Mit),
        .. Work("StbTrueTypeSharp", Unlicense),
        .. Work("StbImageSharp", Unlicense),
        .. Work("StbImageWriteSharp", Unlicense),
        .. Work("Dear ImGui, ImGui.NET", Mit),
        .. Heading("CREDITS_FONTS"),
        .. Work("Fredoka", OpenFont),
        .. Work("M PLUS Rounded 1c", OpenFont),
        .. Work("Jua", OpenFont),
        .. Work("Noto Sans KR, SC, TC", OpenFont),
        .. Heading("CREDITS_THANKS"),
        StringLoader.LoadString("CREDITS_NO_HARM")!,
    ];

    /// <summary>
    /// The empty first line keeps a gap above the heading.
    /// </summary>
    static string[] Heading(string key) => ["", $"<size=56><color=#FFD138>{StringLoader.LoadString(key)}</color></size>"];

    static string[] Work(string name, string licence) => [name, $"<size=28><color=#D5C8F0>{licence}</color></size>"];
}
