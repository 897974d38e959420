namespace Toybox;

/// <summary>A group of sounds with a common volume (a mixer bus).</summary>
public sealed class AudioGroup(string name)
{
    public string Name { get; } = name;

    /// <summary>The present volume; 1 leaves sounds unchanged.</summary>
    public float Level { get; internal set; } = 1;
}

/// <summary>Groups of sounds, and named snapshots of their volumes.</summary>
public sealed class AudioMixer : Asset
{
    static readonly List<AudioMixer> Moving = [];

    readonly Dictionary<string, float[]> snapshots = [];
    float[] from = [], to = [];
    double began, seconds;

    public AudioMixer(string name, params string[] groups)
    {
        Name = name;
        Groups = [.. groups.Select(static group => new AudioGroup(group))];
    }

    public IReadOnlyList<AudioGroup> Groups { get; }

    /// <summary>The groups whose names contain a text.</summary>
    public List<AudioGroup> Find(string part) => [.. Groups.Where(group => group.Name.Contains(part, StringComparison.Ordinal))];

    /// <summary>Adds a snapshot with a volume for each group, in their order.</summary>
    public void AddSnapshot(string name, params float[] levels)
    {
        if (levels.Length != Groups.Count) throw new ArgumentException("A snapshot has one level for each group.", nameof(levels));
        snapshots[name] = levels;
    }

    public bool HasSnapshot(string name) => snapshots.ContainsKey(name);

    /// <summary>Fades from the present volumes to those of a snapshot, in real seconds. False when there is none of that name.</summary>
    public bool Go(string snapshot, float overSeconds)
    {
        if (!snapshots.TryGetValue(snapshot, out var levels)) return false;
        from = [.. Groups.Select(static group => group.Level)];
        to = levels;
        began = Clock.RealNow;
        seconds = overSeconds;
        if (!Moving.Contains(this)) Moving.Add(this);
        if (overSeconds <= 0) Move();
        return true;
    }

    protected override void OnDestroyed() => Moving.Remove(this);

    bool Move()
    {
        var share = seconds <= 0 ? 1 : Math.Min(1, (float)((Clock.RealNow - began) / seconds));
        for (var i = 0; i < to.Length; i++) Groups[i].Level = from[i] + (to[i] - from[i]) * share;
        return share >= 1;
    }

    internal static void Update()
    {
        for (var i = Moving.Count - 1; i >= 0; i--)
            if (Moving[i].Move()) Moving.RemoveAt(i);
    }

    internal static void Reset() => Moving.Clear();
}
