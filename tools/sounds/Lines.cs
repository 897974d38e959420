namespace KZ.Sounds;

/// <summary>What toys say. No words: a line is a little melody of syllables.</summary>
static class Lines
{
    static readonly Voice[] Voices = [new("squeaky", 330, 1.35f, 0.25f), new("grumbly", 150, 1.02f, 0.4f)];

    static readonly (string Name, Syllable[] Syllables)[] Melodies =
    [
        ("death-default", [new('w', 'a', 5, 9, 0.18f), new(' ', 'a', 9, -7, 0.55f, 0.8f)]),
        ("death-falling", [new(' ', 'a', 7, 10, 0.25f), new(' ', 'a', 10, -14, 1.3f, 0.6f)]),
        ("knockout", [new(' ', 'u', 4, -6, 0.16f), new('f', 'o', -6, -12, 0.35f)]),
        ("laugh", [new('h', 'a', 6, 4, 0.13f), new('h', 'a', 7, 5, 0.12f), new('h', 'i', 5, 3, 0.12f), new('h', 'a', 3, 0, 0.2f)]),
        ("nienie", [new('n', 'i', 0, 3, 0.14f), new(' ', 'e', 3, 2, 0.12f), new('n', 'i', 5, 7, 0.14f), new(' ', 'e', 7, 0, 0.28f)]),
        ("uu", [new(' ', 'u', 0, 4, 0.2f), new(' ', 'u', 7, 9, 0.35f)]),
        ("mungy", [new('m', 'a', -2, 0, 0.2f), new('g', 'i', 4, 1, 0.26f)]),
        ("budbud", [new('b', 'a', 2, 1, 0.11f), new('d', 'e', 0, 0, 0.06f), new('b', 'a', 5, 3, 0.14f), new('d', 'e', 0, -2, 0.08f)]),
        ("meh", [new('m', 'e', 1, -4, 0.36f)]),
        ("vert", [new('v', 'e', -1, 4, 0.2f), new('t', 'e', 3, 2, 0.07f)]),
        ("da", [new('d', 'a', 4, 0, 0.24f)]),
        ("dee", [new('d', 'i', 3, 8, 0.28f)]),
        ("doh", [new('d', 'o', 2, -5, 0.36f)]),
    ];

    public static IEnumerable<Recipe> All =>
        from voice in Voices
        from line in Melodies
        select new Recipe($"{voice.Name}/{line.Name}", 3, 24000, sketch => voice.Say(sketch, line.Syllables));
}
