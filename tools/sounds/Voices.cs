namespace KZ.Sounds;

/// <summary>The sixteen voices. Each has syllables of its own, and no two are nearer in pitch than two semitones.</summary>
static class Voices
{
    public static readonly Voice[] All =
    [
        // A drum: every note is struck and sinks, and a long one is a roll.
        new("TUM", 130, 1, 0.1f, 0.15f, 1.15f, "tum ta dum ba tom", "dum")
        {
            Range = 0.7f, Manner = static note => Repeated(note, 0.11f).Select(static beat => beat with { From = beat.From + 5, Struck = true }),
        },
        new("DOF", 80, 0.9f, 0.3f, 0.25f, 0.72f, "dof do bof", "douf") { Range = 0.55f },
        new("GOO", 420, 1.5f, 0.3f, 0, 0.95f, "gu ga gi", "guwaa") { Range = 0.8f, Vibrato = (0.6f, 7) },
        new("BOO", 285, 0.92f, 0.9f, 0, 0.8f, "bu hu wu", "buou") { Vibrato = (1.2f, 5), Effect = static s => s.Room(0.45f, 0.7f) },
        // A bird: each note is flicked upwards, and a long one is a trill.
        new("DEE", 820, 1.6f, 0.05f, 0, 1.6f, "di ti di dli", "di")
        {
            Range = 0.7f, Manner = static note => Repeated(note, 0.1f).Select(static chirp => chirp with { From = chirp.From - 3, To = chirp.To + 5 }),
        },
        // An ape pants its hoots, and they climb.
        new("OOK", 172, 1.05f, 0.6f, 0.4f, 1.2f, "uk hu uk ak", "hua")
        {
            Manner = static note => Repeated(note, 0.22f).Select(static hoot => hoot with { From = hoot.From - 2, To = hoot.To + 6 }),
        },
        // A yodel breaks between the chest and the head.
        new("OLO", 222, 1.1f, 0.15f, 0, 1.05f, "jo lo le o", "lo")
        {
            Range = 0.6f,
            Manner = static note => Repeated(note, 0.2f).SelectMany(static half => (Syllable[])
                [half with { To = half.From, Seconds = half.Seconds * 0.5f }, new("i", half.To + 9, half.To + 9, half.Seconds * 0.55f, 0.8f)]),
        },
        new("YEE", 540, 1.45f, 0.2f, 0.1f, 1.25f, "ji hi je", "jiie")
        {
            Manner = static note => [note with { From = note.From - 4, To = note.To + 2 }],
        },
        new("HUG", 112, 1.2f, 0.7f, 0.2f, 0.88f, "hug mu hum ru", "hmuug") { Range = 0.6f, Tremolo = (0.9f, 25) },
        // A whine swells, and gives up.
        new("UYU", 325, 1.3f, 0.25f, 0, 0.85f, "uju nju ju", "uiu")
        {
            Range = 0.6f, Vibrato = (0.7f, 9),
            Manner = static note =>
            [
                note with { To = note.From + 4, Seconds = note.Seconds * 0.4f },
                new("u", note.From + 4, note.To - 3, note.Seconds * 0.7f, note.Loud),
            ],
        },
        new("WUB", 150, 1.1f, 0.1f, 0.1f, 0.98f, "wub wob wib", "wuauaub") { Vibrato = (2.4f, 11), Tremolo = (0.55f, 11) },
        // A bark leaps and drops; only a long note is howled.
        new("YUP", 252, 1.2f, 0.5f, 0.65f, 1.4f, "jup jap wap", "jauu")
        {
            Manner = static note => [note.IsLong ? note : note with { From = note.From + 5, To = note.To - 4, Struck = true }],
        },

        // The computer's: a growler, a tin robot, a snickering imp and a giant.
        new("NPC_01", 96, 0.95f, 0.6f, 1, 1.02f, "gra ra gru", "graa") { Range = 0.5f, Tremolo = (0.6f, 37) },
        new("NPC_02", 196, 1.15f, 0, 0, 1.1f, "bip bop dit zip", "bi")
        {
            Vibrato = (0, 1), Tremolo = (1, 310), Effect = static s => s.Drive(3),
            Manner = static note => Repeated(note, 0.14f).Select(static beep => beep with { To = beep.From }),
        },
        new("NPC_03", 370, 1.55f, 0.7f, 0.5f, 1.7f, "ke ki se ne", "ke")
        {
            Range = 0.7f, Manner = static note => Repeated(note with { Seconds = note.Seconds * 1.2f }, 0.08f),
        },
        new("NPC_04", 62, 0.78f, 0.45f, 0.55f, 0.62f, "fo fi fum ho", "hoaa") { Range = 0.6f, Effect = static s => s.Room(0.3f, 0.3f) },
    ];

    /// <summary>A note cut into several of about this length, which follow its melody.</summary>
    static IEnumerable<Syllable> Repeated(Syllable note, float seconds)
    {
        var count = Math.Max(1, (int)MathF.Round(note.Seconds / (seconds + 0.05f)));
        var step = (note.To - note.From) / count;
        return Enumerable.Range(0, count).Select(i =>
            note with { From = note.From + step * i, To = note.From + step * (i + 1), Seconds = Math.Min(note.Seconds, seconds) });
    }
}
