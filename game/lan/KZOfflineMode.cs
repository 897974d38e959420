namespace KZ.Offline;

/// <summary>Leads the menu's button "Online" to the rooms of the local network.</summary>
public static class KZOfflineMode
{
    /// <summary>No page has that button, so there is nothing to rewire.</summary>
    public static void Reparar() { }
}
