namespace KZ.Show;

/// <summary>One small scene for one thing that a person should see. A new subclass is found by itself.</summary>
public abstract class ShowScene
{
    /// <summary>What the scene is called on the command line.</summary>
    public abstract string Name { get; }

    /// <summary>What there is to see, in a few words.</summary>
    public abstract string Shows { get; }

    /// <summary>Builds the objects, like any scene recipe.</summary>
    public abstract void Build();

    /// <summary>All show scenes by name.</summary>
    public static IReadOnlyList<ShowScene> All { get; } =
    [
        .. typeof(ShowScene).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(ShowScene)) && !type.IsAbstract)
            .Select(static type => (ShowScene)Activator.CreateInstance(type)!)
            .OrderBy(static scene => scene.Name, StringComparer.Ordinal),
    ];
}
