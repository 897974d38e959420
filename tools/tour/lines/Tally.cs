namespace KZ.Tour;

/// <summary>A reason to fail a line.</summary>
/// <param name="Seed">The seed that showed it; null for what only all seeds together show.</param>
/// <param name="IsTime">Whether a busy machine may be the cause.</param>
public sealed record Fault(string Text, int? Seed = null, bool IsTime = false);

/// <summary>The results of the checks: lists of numbers by name, which are joined over the seeds of a line.</summary>
public sealed class Tally
{
    public SortedDictionary<string, List<double>> Values { get; init; } = [];
    public List<Fault> Faults { get; init; } = [];

    public static Tally Of(IEnumerable<Tally> seeds)
    {
        var all = new Tally();
        foreach (var seed in seeds)
        {
            foreach (var (name, values) in seed.Values) values.ForEach(value => all.Add(name, value));
            all.Faults.AddRange(seed.Faults);
        }
        return all;
    }

    public void Add(string name, double value = 1)
    {
        if (!Values.TryGetValue(name, out var values)) Values[name] = values = [];
        values.Add(value);
    }

    public int Count(string name) => Of(name).Count;
    public double Sum(string name) => Of(name).Sum();
    public double Mean(string name) => Of(name).DefaultIfEmpty().Average();
    public double Max(string name) => Of(name).DefaultIfEmpty().Max();
    public double Median(string name) => Of(name).Order().ElementAtOrDefault(Count(name) / 2);

    /// <summary>The fifth percentile.</summary>
    public double Least(string name) => Of(name).Order().ElementAtOrDefault(Count(name) / 20);

    /// <summary>The counts of all names that begin alike, by the rest of the name, the highest first.</summary>
    public IEnumerable<(string Name, int Count)> Under(string prefix) => Values
        .Where(pair => pair.Key.StartsWith(prefix, StringComparison.Ordinal))
        .Select(pair => (Name: pair.Key[prefix.Length..], pair.Value.Count))
        .OrderByDescending(static entry => entry.Count);

    List<double> Of(string name) => Values.GetValueOrDefault(name) ?? [];
}
