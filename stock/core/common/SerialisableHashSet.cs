using System.Text.Json.Serialization;

namespace Lumbervane;

/// <summary>A set for a store that knows only arrays. The store calls the two hooks round its work, as JSON does.</summary>
public class SerialisableHashSet<T> : HashSet<T>, IJsonOnSerializing, IJsonOnDeserialized
{
    /// <summary>The stored form, between a save and the next load.</summary>
    public T[]? entries;

    public SerialisableHashSet() { }
    public SerialisableHashSet(IEnumerable<T> pop) : base(pop) { }

    public void BeforeStoring() => entries = [.. this];

    public void AfterLoading()
    {
        // JSON writes a set as a list of its members, and has filled this one already.
        if (entries is null) return;
        Clear();
        UnionWith(entries);
        entries = null;
    }

    void IJsonOnSerializing.OnSerializing() => BeforeStoring();
    void IJsonOnDeserialized.OnDeserialized() => AfterLoading();
}
