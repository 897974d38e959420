namespace KZ.Content;

/// <summary>Keeps what is slow to make, so that a stage is there at once when it comes again.</summary>
public static class Made
{
    /// <summary>The asset of that name; it is built at the first use.</summary>
    public static T Once<T>(string name, Func<T> build) where T : Asset
    {
        var path = $"Scenery/{name}";
        if (BuiltIn.Get<T>(path) is { } known) return known;
        BuiltIn.Register(path, build);
        return BuiltIn.Get<T>(path)!;
    }
}
