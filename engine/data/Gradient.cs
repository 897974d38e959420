namespace Toybox;

/// <summary>A colour over time: linear between its keys, constant outside them.</summary>
public sealed class Gradient
{
    readonly (float Time, Colour Colour)[] keys;

    public Gradient(params (float Time, Colour Colour)[] keys) => this.keys = [.. keys.OrderBy(static key => key.Time)];

    /// <summary>The colour at a time; white for a gradient without keys.</summary>
    public Colour At(float time)
    {
        if (keys.Length == 0) return Colour.White;
        if (!(time > keys[0].Time)) return keys[0].Colour;
        if (time >= keys[^1].Time) return keys[^1].Colour;
        var next = 1;
        while (keys[next].Time <= time) next++;
        var (from, to) = (keys[next - 1], keys[next]);
        return from.Colour + (to.Colour - from.Colour) * ((time - from.Time) / (to.Time - from.Time));
    }
}
