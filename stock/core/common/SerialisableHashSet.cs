namespace Lumbervane;

/// <summary>A set for a store that knows only arrays. The store calls the two hooks round its work.</summary>
public class SerialisableHashSet<T>(params IEnumerable<T> pop) : HashSet<T>(pop)
{
    /// <summary>The stored form, between a save and the next load.</summary>
    public T[]? entries;

    public void BeforeStoring() => entries = [.. this];

    public void AfterLoading()
    {
        Clear();
        UnionWith(entries ?? []);
        entries = null;
    }
}
