using KZ.Networking.Utils;

namespace KZ.Online;

/// <summary>
/// The texts of rooms in all languages. A text can be sent as a reference, so that each machine shows it in its own language.
/// </summary>
public static partial class KZTextosRed
{
    /// <summary>The first character of a reference, and the separator between its parts.</summary>
    public const char Marca = '\u0001', Separador = '\u0002';

    const int LongestForeignText = 200;

    public static readonly string[] Locales = ["en", "es", "de-DE", "fr-FR", "it-IT", "ja-JP", "ko-KR", "pt-BR", "zh-Hans", "zh-TW"];

    /// <summary>The index of the selected language; English for any other.</summary>
    public static int Indice => Math.Max(Array.IndexOf(Locales, Languages.Selected?.Code), 0);

    /// <summary>
    /// The text of a key with its values filled in. With too few values it stays unfilled; an unknown key is returned as it is.
    /// </summary>
    public static string T(string clave, params ReadOnlySpan<object?> datos)
    {
        if (!Textos.TryGetValue(clave, out var row)) return clave;
        var text = row[Indice];
        return datos.IsEmpty || TextFormat.Placeholders(text) is [.., var last] && last >= datos.Length ? text : TextFormat.Fill(text, datos);
    }

    public static string Codificar(string clave, params ReadOnlySpan<string> datos) =>
        $"{Marca}{clave}{Separador}{string.Join(Separador, datos)}";

    /// <summary>Turns a text from another machine into a short line in the selected language, without control characters.</summary>
    public static string Resolver(string texto)
    {
        texto = ForeignText.Cut(texto, 4 * LongestForeignText);
        if (texto.StartsWith(Marca))
        {
            var pieces = texto[1..].Split(Separador);
            texto = pieces is [_, not "", ..] ? T(pieces[0], [.. pieces.Skip(1)]) : T(pieces[0]);
        }
        return ForeignText.Clean(texto, LongestForeignText);
    }
}
