namespace KZ.Movil;

/// <summary>The quality options of phones. There are none so far, so it answers that it is not active.</summary>
public static class KZCalidadMovil
{
    public static bool Activo => false;

    /// <summary>The profile that stands for the phone's options.</summary>
    public static GraphicsSettings PerfilJuego() => new();

    /// <summary>Has the last word after the graphics settings were applied.</summary>
    public static void Reaplicar() { }
}
