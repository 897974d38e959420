namespace KZ.Game;

/// <summary>Keeps a computer bruiser away from sharks. No stage has one, so it never changes the bruiser's way.</summary>
public sealed class KZEsquivarTiburon
{
    public static bool Activo { get; set; }

    /// <summary>Before the driver steers.</summary>
    public void Actualizar() { }

    /// <summary>After the driver has steered.</summary>
    public void Ajustar() { }

    internal static void ResetStatics() => Activo = false;
}
