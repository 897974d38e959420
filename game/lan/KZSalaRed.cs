namespace KZ.Online;

/// <summary>A room on the local network. The game opens none.</summary>
public static class KZSalaRed
{
    /// <summary>The room's match has ended. Without a room there is nothing to do.</summary>
    public static void AlTerminarPartidaRed(string reason) { }

    /// <summary>The menu is back after a match. There is no room to return to.</summary>
    public static void VolverTrasPartida() { }
}
