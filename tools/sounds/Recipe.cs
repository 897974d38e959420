namespace KZ.Sounds;

/// <summary>A sound: its name, number of variants, and synthesis.</summary>
sealed record Recipe(string Name, int Variants, int Rate, Func<Sketch, float[]> Make)
{
    /// <summary>Whether the file is compressed to four bits a sample.</summary>
    public bool Packed { get; init; }

    /// <summary>How loud every noise is, so that one volume means one loudness wherever it is played.</summary>
    const float Usual = -20;

    /// <summary>An effect in three variants.</summary>
    /// <param name="louder">Decibels more than usual, for what the game plays at a volume of its own.</param>
    public static Recipe Effect(string name, Action<Sketch> add, int variants = 3, float louder = 0) => new(name, variants, 48000, sketch =>
    {
        add(sketch);
        return Loudness.Level(sketch, Usual + louder, () => sketch.Finish());
    });

    /// <summary>A sound of exactly so many seconds, which can go round.</summary>
    /// <inheritdoc cref="Effect"/>
    public static Recipe Loop(string name, float seconds, int rate, Action<Sketch> add, int variants = 1, float louder = 0) => new(name, variants, rate, sketch =>
    {
        add(sketch);
        return Loudness.Level(sketch, Usual + louder, () => sketch.Round((int)MathF.Round(seconds * rate), peak: 0.95f));
    });

    /// <summary>The file names and samples of all variants. The seed comes from the name, so the same recipe gives the same bytes.</summary>
    public IEnumerable<(string File, float[] Samples)> All()
    {
        for (var variant = 1; variant <= Variants; variant++)
        {
            var seed = variant;
            foreach (var letter in Name) seed = unchecked(seed * 31 + letter);
            yield return (Variants == 1 ? Name : $"{Name}-{variant}", Make(new Sketch(Rate, seed)));
        }
    }
}
