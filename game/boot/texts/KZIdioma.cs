namespace KZ.Movil;

/// <summary>
/// Translates windows that are built in code. Their Spanish and English texts stand in the code, the other languages in a table.
/// </summary>
public static class KZIdioma
{
    /// <summary>The table with the other languages' texts, which has the English text as its key.</summary>
    public const string PhraseTable = "phrases";

    const string English = "en";

    public static bool EsEspanol =>
        (Languages.Selected?.Code ?? Application.SystemLanguage).StartsWith("es", StringComparison.OrdinalIgnoreCase);

    /// <summary>The text in the player's language, or in English if the table lacks it.</summary>
    public static string T(string espanol, string ingles)
    {
        if (EsEspanol) return espanol;
        return Languages.Selected is { Code: not English } ? Languages.GetTable(PhraseTable).Find(ingles) ?? ingles : ingles;
    }
}
