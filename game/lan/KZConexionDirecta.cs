namespace KZ.Online;

/// <summary>Ties rooms to the matches that they host.</summary>
public static class KZConexionDirecta
{
    /// <summary>This process hosts a match for a room.</summary>
    public static bool AnfitrionEnRed { get; set; }

    public static bool DiagnosticoActivo => AnfitrionEnRed;

    /// <summary>Takes the framework's diagnostic lines; nobody reads them yet.</summary>
    public static void Diagnostico(string text) { }

    /// <summary>Has nothing to widen: the buffers of every connection are large enough for a full room.</summary>
    public static void AjustarEnviosSalaGrande(Wire.NetworkConnection connection) { }

    internal static void ReiniciarEstaticos() => AnfitrionEnRed = false;
}
