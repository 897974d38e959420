namespace KZ.Game;

/// <summary>Fits the waves to the trawler. The game has no such stage, so it never runs.</summary>
public sealed class KZTrawlerOleadas : Component
{
    public static KZTrawlerOleadas? Instancia => null;

    public static void Preparar() { }
}
