namespace Toybox;

/// <summary>A value of an effect. It applies only once it has been set.</summary>
public struct EffectValue
{
    public float Value;

    /// <summary>Whether the value is set; otherwise that of a volume with lower priority applies.</summary>
    public bool Overridden;

    public static implicit operator EffectValue(float value) => new() { Value = value, Overridden = true };
    public static implicit operator float(EffectValue value) => value.Value;

    internal readonly void ApplyTo(ref float value)
    {
        if (Overridden) value = Value;
    }
}

/// <summary>The base of effects on the whole picture.</summary>
public abstract class Effect
{
    /// <summary>Whether the effect applies at all.</summary>
    public bool Active { get; set; } = true;

    internal Effect Copy() => (Effect)MemberwiseClone();
    internal abstract void ApplyTo(ref EffectSum sum);
}

/// <summary>Film grain, from 0 to 1.</summary>
public sealed class Grain : Effect
{
    public EffectValue Intensity;
    internal override void ApplyTo(ref EffectSum sum) => Intensity.ApplyTo(ref sum.Grain);
}

/// <summary>Blurs the distance: from where the blur starts to where it is full, in metres.</summary>
public sealed class DepthOfField : Effect
{
    public EffectValue Start, End;

    internal override void ApplyTo(ref EffectSum sum)
    {
        Start.ApplyTo(ref sum.BlurStart);
        End.ApplyTo(ref sum.BlurEnd);
    }
}

/// <summary>Bloom: light that spills over from things brighter than the threshold.</summary>
public sealed class Bloom : Effect
{
    public EffectValue Intensity, Threshold;

    internal override void ApplyTo(ref EffectSum sum)
    {
        Intensity.ApplyTo(ref sum.Bloom);
        Threshold.ApplyTo(ref sum.Threshold);
    }
}

/// <summary>Chromatic aberration: colours part towards the edges of the picture, from 0 to 1.</summary>
public sealed class ColourFringe : Effect
{
    public EffectValue Intensity;
    internal override void ApplyTo(ref EffectSum sum) => Intensity.ApplyTo(ref sum.Fringe);
}

/// <summary>Darker corners, from 0 to 1.</summary>
public sealed class Vignette : Effect
{
    public EffectValue Intensity;
    internal override void ApplyTo(ref EffectSum sum) => Intensity.ApplyTo(ref sum.Vignette);
}

/// <summary>The exposure in stops: 1 is twice the light.</summary>
public sealed class Exposure : Effect
{
    public EffectValue Stops;
    internal override void ApplyTo(ref EffectSum sum) => Stops.ApplyTo(ref sum.Stops);
}

/// <summary>The effects of all volumes together, as they apply to one camera.</summary>
struct EffectSum
{
    public float Grain, BlurStart, BlurEnd, Bloom, Threshold, Fringe, Vignette, Stops;

    public static EffectSum For(Camera camera)
    {
        var sum = new EffectSum { Threshold = 1 };
        if (camera.DrawsOver) return sum;
        var volumes = Volume.All;
        for (var i = 1; i < volumes.Count; i++)
            for (var at = i; at > 0 && volumes[at - 1].Priority > volumes[at].Priority; at--) (volumes[at - 1], volumes[at]) = (volumes[at], volumes[at - 1]);
        foreach (var volume in volumes)
            if ((camera.VolumeMask & 1 << volume.GameObject.Layer) != 0) sum.Add(volume.Used);
        sum.Add(camera.Profile);
        return camera.Effects ? sum : new EffectSum { Threshold = 1, Stops = sum.Stops };
    }

    void Add(VolumeProfile? profile)
    {
        if (profile == null) return;
        foreach (var effect in profile.Effects)
            if (effect.Active) effect.ApplyTo(ref this);
    }
}
