namespace KZ.Content.Music;

/// <summary>The notation of a piece, in C major or A minor. A <see cref="Tune"/> says how it is played.</summary>
/// <param name="Chords">One chord a bar: a root, then "m" for minor or "7" for a seventh.</param>
/// <param name="Drums">The third layer, with the A side under it at half its volume.</param>
public sealed record Score(string Name, Metre Metre, string Chords, Side ASide, Side BSide, Beat[] Drums)
{
    /// <summary>The seconds of reverb.</summary>
    public float Room { get; init; } = 0.35f;

    public int Bars => Chords.Split(' ').Length;
    public int Steps => Bars * Metre.Beats * Metre.StepsPerBeat;
}

/// <summary>The division of a bar.</summary>
/// <param name="Swing">The place of an off-beat within its beat: 0.5 is straight, 0.66 a shuffle.</param>
public readonly record struct Metre(int Beats, int StepsPerBeat = 2, float Swing = 0.5f)
{
    /// <summary>The beats from the start to a step.</summary>
    public float BeatOf(int step) => StepsPerBeat == 2 ? step / 2 + step % 2 * Swing : step / (float)StepsPerBeat;
}

/// <summary>A layer with a melody. Each character is one step; patterns repeat, and spaces only separate the bars.</summary>
/// <param name="Hook">The two bars that one remembers and hums.</param>
/// <param name="Phrases">
/// The melody, with "*" for the hook. A letter starts a note, in capitals an octave higher; "#" sharpens it, "." holds it, "-" is a rest.
/// </param>
/// <param name="Bass">The chord's tones 1, 3, 5, 6 and 8, with holds and rests as in the melody.</param>
/// <param name="Harmony">"X" and "x" strike the whole chord, hard and softly; a digit plays one of its tones.</param>
public sealed record Side(string Hook, string Phrases, string Bass, string Harmony, Instrument HarmonyOn, Instrument BassOn, params Beat[] Beats)
{
    public string Melody => Phrases.Replace("*", Hook);
}

/// <summary>
/// The pattern of one drum: "X" is a hard hit, "x" a soft one, "-" a rest. A pattern of odd length shifts through the bars.
/// </summary>
public readonly record struct Beat(Drum Drum, string Pattern);
