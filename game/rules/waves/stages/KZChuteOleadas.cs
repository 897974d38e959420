namespace KZ.Game;

/// <summary>Fits the waves to the chute. The game has no such stage, so it does nothing.</summary>
public static class KZChuteOleadas
{
    public static void Preparar() { }

    /// <summary>A computer bruiser throws somebody at this point.</summary>
    public static void AvisarLanzamiento(Vector3 point) { }
}
