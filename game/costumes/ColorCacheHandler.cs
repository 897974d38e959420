namespace KZ.Data;

/// <summary>The colours that players can have.</summary>
public static class ColorCacheHandler
{
    /// <summary>Reads the colours anew.</summary>
    public static void ResetColours() { }
}
