namespace KZ.Tour;

/// <summary>Habits and checks are found by themselves: a new one is a file and nothing else.</summary>
static class Subclasses
{
    /// <summary>A new instance of each, in the order of their names.</summary>
    public static IEnumerable<T> Of<T>() => typeof(T).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(T)) && !type.IsAbstract)
        .OrderBy(static type => type.Name, StringComparer.Ordinal)
        .Select(static type => (T)Activator.CreateInstance(type)!);
}
