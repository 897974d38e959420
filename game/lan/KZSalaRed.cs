namespace KZ.Online;

/// <summary>A room on the local network. The game opens none.</summary>
public static class KZSalaRed
{
    public static bool Activa => false;
    public static bool EsCliente => false;

    /// <summary>Whether a match may start, and if not why. Without a room it may.</summary>
    public static bool PuedeEmpezar(out string motivo)
    {
        motivo = "";
        return true;
    }

    /// <summary>The room's match has ended. Without a room there is nothing to do.</summary>
    public static void AlTerminarPartidaRed(string reason) { }

    /// <summary>The menu is back after a match. There is no room to return to.</summary>
    public static void VolverTrasPartida() { }
}
