namespace Toybox;

/// <summary>Asks for effects on the whole picture. Where several ask, the one with the higher priority wins, each value by itself.</summary>
public sealed class Volume : Component
{
    [KeptOnReset("the list is emptied")] static readonly List<Volume> Live = [];

    internal static List<Volume> All => Live;

    VolumeProfile? own;

    public float Priority { get; set; }

    /// <summary>The profile that others may use too.</summary>
    public VolumeProfile? SharedProfile { get; set; }

    /// <summary>Whether the volume has a profile of its own.</summary>
    public bool HasOwnProfile => own != null;

    /// <summary>This volume's own profile: a copy of the shared one, made at the first access.</summary>
    public VolumeProfile? Profile
    {
        get => own != null ? own : own = SharedProfile != null ? new VolumeProfile(SharedProfile) : null;
        set => own = value;
    }

    internal VolumeProfile? Used => own != null ? own : SharedProfile;

    protected override void OnEnabled() => Live.Add(this);
    protected override void OnDisabled() => Live.Remove(this);

    internal static void Reset() => Live.Clear();
}

/// <summary>A set of effects with their values.</summary>
public sealed class VolumeProfile : Asset
{
    public VolumeProfile() { }

    public VolumeProfile(VolumeProfile source)
    {
        Name = source.Name;
        foreach (var effect in source.Effects) Effects.Add(effect.Copy());
    }

    public List<Effect> Effects { get; } = [];

    /// <summary>The effect of a kind, or none.</summary>
    public T? Get<T>() where T : Effect
    {
        foreach (var effect in Effects)
            if (effect is T found) return found;
        return null;
    }

    /// <summary>The effect of a kind; a new one when there was none.</summary>
    public T Add<T>() where T : Effect, new()
    {
        if (Get<T>() is { } known) return known;
        var effect = new T();
        Effects.Add(effect);
        return effect;
    }
}
