namespace KZ.Content.Music;

/// <summary>A piece as it is written down, in C major or A minor; a <see cref="Tune"/> says how it is played.</summary>
/// <param name="Chords">One a bar: a root, then "m" for minor or "7" for a seventh.</param>
/// <param name="Drums">The third layer, with the A side under it at half its volume.</param>
public sealed record Score(string Name, Metre Metre, string Chords, Side ASide, Side BSide, Beat[] Drums)
{
    /// <summary>Seconds that the room rings on.</summary>
    public float Room { get; init; } = 0.35f;

    public int Bars => Chords.Split(' ').Length;
    public int Steps => Bars * Metre.Beats * Metre.StepsPerBeat;
}

/// <summary>How a bar is divided.</summary>
/// <param name="Swing">Where an off-beat lies in its beat: 0.5 marches, 0.66 shuffles.</param>
public readonly record struct Metre(int Beats, int StepsPerBeat = 2, float Swing = 0.5f)
{
    /// <summary>Beats from the start to a step.</summary>
    public float BeatOf(int step) => StepsPerBeat == 2 ? step / 2 + step % 2 * Swing : step / (float)StepsPerBeat;
}

/// <summary>A layer with a melody. One character is one step; patterns repeat, and spaces only part the bars.</summary>
/// <param name="Hook">The two bars that one hums on the way home.</param>
/// <param name="Phrases">
/// The melody, with "*" wherever the hook comes. A letter begins a note, in capitals an octave higher; "#" sharpens it, "." holds it, "-" is silent.
/// </param>
/// <param name="Bass">The chord's tones 1, 3, 5, 6 and 8, held and silent as in the melody.</param>
/// <param name="Harmony">"X" and "x" strike the whole chord, hard and softly; a digit plays one of its tones.</param>
public sealed record Side(string Hook, string Phrases, string Bass, string Harmony, Instrument HarmonyOn, Instrument BassOn, params Beat[] Beats)
{
    public string Melody => Phrases.Replace("*", Hook);
}

/// <summary>What one drum plays: "X" hard, "x" softly, "-" not. A pattern of odd length wanders through the bars.</summary>
public readonly record struct Beat(Drum Drum, string Pattern);
