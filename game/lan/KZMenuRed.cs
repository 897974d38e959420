namespace KZ.Online;

/// <summary>The menu of rooms on the local network. It has no window.</summary>
public static class KZMenuRed
{
    /// <summary>Writes a notice to the log.</summary>
    public static void Aviso(string? texto) => Log.Info($"[Sala] {texto}");
}
