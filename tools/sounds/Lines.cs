namespace KZ.Sounds;

/// <summary>Speech of the toys. There are no words: a line is a little melody, which each voice sings on its own syllables.</summary>
static class Lines
{
    const int Rate = 24000;

    static readonly (string Name, Syllable[] Notes)[] Melodies =
    [
        ("death-default", [Note(4, 11, 0.16f), Note(11, -5, 0.55f)]),
        ("death-falling", [Note(4, 12, 0.2f), Note(12, -12, 1.1f)]),
        ("knockout", [Note(7, -2, 0.12f), Note(-3, -6, 0.12f, 0.8f), Note(-6, -11, 0.24f, 0.7f)]),
        // Many laugh together, so each take has a melody of its own.
        ("laugh-1", [Note(7, 5, 0.04f), Note(10, 8, 0.04f), Note(4, -1, 0.1f, 0.8f)]),
        ("laugh-2", [Note(1, 2, 0.04f), Note(3, 5, 0.04f), Note(12, 7, 0.1f)]),
        ("laugh-3", [Note(11, 9, 0.04f), Note(11, 9, 0.04f), Note(3, -4, 0.1f, 0.8f)]),
        // The tune with which children everywhere make fun of each other.
        ("nienie", [Note(7, 7, 0.07f), Note(4, 4, 0.07f), Note(9, 9, 0.06f), Note(7, 7, 0.06f), Note(4, 3, 0.24f)]),
        ("uu", [Note(0, 3, 0.12f, 0.8f), Note(5, 10, 0.3f)]),
        ("mungy", [Note(-1, 1, 0.12f), Note(5, 4, 0.1f), Note(2, -2, 0.2f)]),
        ("budbud", [Note(2, 3, 0.07f), Note(7, 6, 0.08f), Note(2, 3, 0.07f), Note(8, 12, 0.2f)]),
        ("meh", [Note(2, -5, 0.36f)]),
        ("exert", [Note(-3, 4, 0.15f)]),
        ("victory", [Note(0, 0, 0.08f), Note(4, 4, 0.08f), Note(7, 7, 0.08f), Note(11, 13, 0.4f)]),
        ("vert", [Note(-2, 3, 0.14f), Note(7, 9, 0.11f)]),
        ("da", [Note(6, 1, 0.2f)]),
        ("dee", [Note(3, 10, 0.24f)]),
        ("doh", [Note(5, -5, 0.28f)]),
    ];

    /// <summary>How much softer than all else a laugh is, in decibels.</summary>
    const float Giggled = 4;

    /// <summary>Two takes of each; three of the laugh, whose last the voice panel leaves out.</summary>
    public static IEnumerable<Recipe> All =>
        from voice in Voices.All
        from line in Melodies
        let laughs = line.Name.StartsWith("laugh", StringComparison.Ordinal)
        select new Recipe($"voices/{voice.Name}/{line.Name}", laughs ? 1 : 2, Rate, sketch => voice.Say(sketch, line.Notes, laughs ? Giggled : 0))
        {
            Packed = true,
        };

    static Syllable Note(float from, float to, float seconds, float loud = 1) => new("", from, to, seconds, loud);
}
