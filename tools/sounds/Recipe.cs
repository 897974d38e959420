namespace KZ.Sounds;

/// <summary>One sound: its name, how many variants, and how it is made.</summary>
sealed record Recipe(string Name, int Variants, int Rate, Func<Sketch, float[]> Make)
{
    /// <summary>It is written with four bits a sample.</summary>
    public bool Packed { get; init; }

    /// <summary>An effect in three variants.</summary>
    public static Recipe Effect(string name, Action<Sketch> add, int variants = 3, float peak = 0.95f) => new(name, variants, 48000, sketch =>
    {
        add(sketch);
        return sketch.Finish(peak);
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
