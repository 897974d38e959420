namespace Toybox;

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

    /// <summary>The effect of a kind, or null.</summary>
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
