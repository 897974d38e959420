namespace KZ.Movil;

/// <summary>The texts of windows that are built in code: the Spanish and the English one stand there, the others in a table.</summary>
public static class KZIdioma
{
    /// <summary>The tables with the other languages' texts, by the English one.</summary>
    public const string Frases = "phrases";

    const string English = "en";

    public static bool EsEspanol =>
        (Languages.Selected?.Code ?? Application.SystemLanguage).StartsWith("es", StringComparison.OrdinalIgnoreCase);

    /// <summary>The text in the player's language; in English where the table lacks it.</summary>
    public static string T(string espanol, string ingles)
    {
        if (EsEspanol) return espanol;
        return Languages.Selected is { Code: not English } ? Languages.GetTable(Frases).Find(ingles) ?? ingles : ingles;
    }
}
