namespace KZ.Game;

/// <summary>Fits the waves to the vents. The game has no such stage, so it does nothing.</summary>
public static class KZVentsOleadas
{
    public static void Preparar() { }
}
