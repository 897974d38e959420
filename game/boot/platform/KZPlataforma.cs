namespace KZ.Movil;

/// <summary>Whether the game runs on a phone or tablet.</summary>
public static class KZPlataforma
{
    public const string ClaveSimular = "KZ_SIMULAR_MOVIL";

    public static bool EsMovil => Application.Mobile;
    public static bool SimularEnEditor => false;
}
