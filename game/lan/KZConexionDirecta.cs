namespace KZ.Online;

/// <summary>Ties rooms to the matches that they host.</summary>
public static class KZConexionDirecta
{
    /// <summary>This process hosts a match for a room.</summary>
    public static bool AnfitrionEnRed { get; set; }

    /// <summary>The machines that the room sends into its match; 0 without a room.</summary>
    public static int MiembrosEsperados { get; set; }

    public static bool DiagnosticoActivo => AnfitrionEnRed;

    /// <summary>Comes before every launch of a host. There is no room whose match it would be.</summary>
    public static void PrepararAnfitrion() => AnfitrionEnRed = false;

    /// <summary>Takes the framework's diagnostic lines; nobody reads them yet.</summary>
    public static void Diagnostico(string text) { }

    /// <summary>Has nothing to widen: the buffers of every connection are large enough for a full room.</summary>
    public static void AjustarEnviosSalaGrande(Wire.NetworkConnection connection) { }

    /// <summary>Would record the players' crews and colours for their room. There are no rooms, so it keeps nothing.</summary>
    public static void RepartirBandas(Game.GameMode mode) { }

    /// <summary>The crew that a player has in its room. There are no rooms, so it is the one of its record.</summary>
    public static int ColorDeSala(Networking.Objects.NetBruiser? bruiser) => bruiser?.CrewId ?? -1;

    /// <summary>The same for its colour.</summary>
    public static Colour ColorRgbDeSala(Networking.Objects.NetBruiser? bruiser) => bruiser?.PrimaryColor ?? Colour.Grey;

    /// <summary>The menu is back after a match over the network. Without rooms there is nothing to tidy.</summary>
    public static void ReiniciarTrasVolverAlMenu() { }

    internal static void ReiniciarEstaticos() => (AnfitrionEnRed, MiembrosEsperados) = (false, 0);
}
