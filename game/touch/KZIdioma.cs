namespace KZ.Movil;

/// <summary>Chooses between the Spanish and the English text of windows that speak only those two.</summary>
public static class KZIdioma
{
    public static bool EsEspanol =>
        (Languages.Selected?.Code ?? Application.SystemLanguage).StartsWith("es", StringComparison.OrdinalIgnoreCase);

    public static string T(string espanol, string ingles) => EsEspanol ? espanol : ingles;
}
