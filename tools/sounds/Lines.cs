namespace KZ.Sounds;

/// <summary>What toys say. No words: a line is a little melody of syllables.</summary>
static class Lines
{
    static readonly Voice[] Voices =
    [
        new("squeaky", 310, 1.32f, 0.3f, 0, 1.1f),
        new("grumbly", 122, 1.05f, 0.35f, 0.6f, 0.92f),
    ];

    static readonly (string Name, Syllable[] Syllables)[] Melodies =
    [
        ("death-default", [new("wa", 4, 11, 0.16f), new("aou", 11, -5, 0.55f)]),
        ("death-falling", [new("wa", 4, 12, 0.2f), new("aaoou", 12, -12, 1.2f)]),
        ("knockout", [new("hu", 7, -2, 0.12f), new("bo", -3, -6, 0.12f, 0.8f), new("lu", -6, -11, 0.24f, 0.7f)]),
        ("laugh",
            [new("ha", 7, 5, 0.09f), new("ha", 7, 5, 0.09f), new("hi", 10, 8, 0.09f), new("ha", 5, 3, 0.1f), new("ha", 2, -1, 0.18f, 0.8f)]),
        // The tune with which children everywhere make fun of each other.
        ("nienie", [new("nje", 7, 7, 0.07f), new("nje", 4, 4, 0.07f), new("ne", 9, 9, 0.06f), new("ne", 7, 7, 0.06f), new("nje", 4, 3, 0.24f)]),
        ("uu", [new("u", 0, 3, 0.14f, 0.8f), new("wu", 5, 10, 0.3f)]),
        ("mungy", [new("mu", -1, 1, 0.12f), new("gi", 5, 4, 0.1f), new("wa", 2, -2, 0.2f)]),
        ("budbud", [new("bu", 2, 3, 0.07f), new("di", 7, 6, 0.08f), new("bu", 2, 3, 0.07f), new("di", 8, 12, 0.2f)]),
        ("meh", [new("me", 2, -5, 0.36f)]),
        ("vert", [new("ve", -2, 3, 0.14f), new("ti", 7, 9, 0.11f)]),
        ("da", [new("da", 6, 1, 0.2f)]),
        ("dee", [new("di", 3, 10, 0.24f)]),
        ("doh", [new("dou", 5, -5, 0.36f)]),
    ];

    public static IEnumerable<Recipe> All =>
        from voice in Voices
        from line in Melodies
        select new Recipe($"{voice.Name}/{line.Name}", 3, 24000, sketch => voice.Say(sketch, line.Syllables));
}
