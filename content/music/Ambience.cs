using Toybox.Synthesis;

namespace KZ.Content.Music;

/// <summary>
/// The background sound of a place: beds, which never stop, and sprinkles, which come now and then. Start from <see cref="Silence"/> and
/// add to it.
/// </summary>
public sealed class Ambience
{
    /// <summary>The length of the loop in seconds.</summary>
    public const int Seconds = 16;

    public const int Count = Seconds * Tune.Rate;

    /// <summary>The loudness of an ambience as a root mean square, some 13 dB below the tune.</summary>
    const float Power = 0.035f;

    readonly Action<Sketch>[] layers;

    Ambience(Action<Sketch>[] layers) => this.layers = layers;

    public static Ambience Silence => new([]);
    public static Ambience Sky => Silence.With(Bed.Wind).With(Sprinkle.Birds, 3, 0.5f);
    public static Ambience Town => Silence.With(Bed.Traffic).With(Bed.Wind, 0.4f).With(Sprinkle.Horns, 3).With(Sprinkle.Birds, 2, 0.5f);
    public static Ambience Circus => Silence.With(Bed.Crowd).With(Bed.Room, 0.5f).With(Sprinkle.Claps, 2);
    public static Ambience Kitchen => Silence.With(Bed.Room, 0.5f).With(Sprinkle.Ticks, Seconds).With(Sprinkle.Birds, 6);
    public static Ambience Harbour => Silence.With(Bed.Water).With(Bed.Wind, 0.5f).With(Sprinkle.Gulls, 3).With(Sprinkle.Creaks, 3);

    /// <param name="level">The level relative to the other layers. The whole is always equally loud.</param>
    public Ambience With(Bed bed, float level = 1) => new([.. layers, s => Beds.Lay(s, bed, level)]);

    /// <param name="times">The number of sounds in a loop.</param>
    public Ambience With(Sprinkle sprinkle, int times, float level = 1) => new([.. layers, s => Sprinkles.Scatter(s, sprinkle, times, level)]);

    /// <summary>Renders a seamless loop. This takes a moment and may run on any thread.</summary>
    public float[] Render()
    {
        if (layers.Length == 0) return new float[Count];
        var sketch = new Sketch(Tune.Rate, seed: layers.Length);
        foreach (var add in layers) add(sketch);
        return Mastering.Level(sketch.Room(0.6f, 0.25f).Round(Count, 1), Power);
    }
}
