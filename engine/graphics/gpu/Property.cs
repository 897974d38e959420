using System.Collections.Concurrent;

namespace Toybox;

/// <summary>The name of a shader value as a number, for quick comparison; a string converts implicitly.</summary>
public readonly record struct Property(int Id)
{
    [KeptOnReset("a name keeps its number")] static readonly ConcurrentDictionary<string, int> Ids = new();
    [KeptOnReset("a name keeps its number")] static readonly ConcurrentDictionary<int, string> Names = new();

    [KeptOnReset("a name keeps its number")] static readonly ConcurrentDictionary<int, int> Places = new();

    public static implicit operator Property(string name)
    {
        if (Ids.TryGetValue(name, out var id)) return new Property(id);
        id = Ids.GetOrAdd(name, static _ => Ids.Count + 1);
        // Two names that are entered at the same moment may get the same number.
        while (Names.GetOrAdd(id, name) != name) Ids[name] = ++id;
        return new Property(id);
    }

    /// <summary>The property that holds scale and offset of this texture.</summary>
    internal Property Place => new(Places.GetOrAdd(Id, static id => ((Property)(Names[id] + "_ST")).Id));

    public override string ToString() => Names.GetValueOrDefault(Id, "");
}
