namespace KZ.Content.Music;

/// <summary>The tonic in semitones from C. That of a minor score is three semitones lower.</summary>
public enum Tonic { G = -5, AFlat, A, BFlat, B, C, DFlat, D, EFlat, E, F }

/// <summary>
/// The three layers of a tune, which are equally long. Only one is heard at a time, but the drums have the A side under them.
/// </summary>
public enum Layer { ASide, BSide, Drums }

/// <summary>A score with its key, tempo and two lead instruments. Start from one of <see cref="Tunes"/>.</summary>
/// <param name="Tempo">Beats per minute.</param>
/// <param name="Lead">The instrument of the A side; <paramref name="Second"/> plays the B side. Each joins the other half way.</param>
public sealed record Tune(Score Score, int Tempo, Instrument Lead, Instrument Second, Tonic Tonic = Tonic.C)
{
    /// <summary>Samples per second. The toy instruments have no sound above 12 kHz.</summary>
    public const int Rate = 24000;

    /// <summary>The number of samples in each layer.</summary>
    public int Count => (int)MathF.Round(Score.Bars * Score.Metre.Beats * 60f / Tempo * Rate);

    public Tune In(Tonic tonic, int? tempo = null) => this with { Tonic = tonic, Tempo = tempo ?? Tempo };

    public Tune On(Instrument lead, Instrument? second = null) =>
        this with { Lead = lead, Second = second ?? (lead == Second ? Lead : Second) };

    /// <summary>Renders one layer as a seamless loop. This takes a moment and may run on any thread.</summary>
    public float[] Render(Layer layer) => new LayerRenderer(this, layer).Render();

    public AudioClip Clip(Layer layer) => AudioClip.Rendered($"{Score.Name}-{layer}", Count, Rate, () => Render(layer));
}
