namespace KZ.Content;

/// <summary>Bulbs that flash with one frequency band of the music. They need an <see cref="AudioReader"/> on the stage.</summary>
sealed class Garland : Component
{
    /// <summary>The share by which the remembered peak falls each second.</summary>
    const float Forgetting = 0.2f;

    static readonly Property Emission = "_EmissionColor";

    readonly PropertyBlock block = new();
    Renderer bulbs = null!;
    float loudest = 0.01f;

    public int Band { get; set; }
    public Colour Glow { get; set; }

    protected override void OnStarted() => bulbs = GetInChildren<Renderer>()!;

    protected override void OnFrame()
    {
        var level = Math.Max(AudioReader.bandBuffer[Band], 0);
        loudest = Math.Max(Math.Max(level, 0.01f), loudest * (1 - Forgetting * Clock.Delta));
        block.SetColour(Emission, Glow.Toned(0.9f + 0.9f * level / loudest));
        bulbs.SetBlock(block);
    }
}
