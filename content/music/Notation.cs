namespace KZ.Content.Music;

/// <summary>Parses the lines of a <see cref="Score"/>. Pitches are semitones above middle C.</summary>
static class Notation
{
    /// <summary>One sign of a line, with the number of steps for which it sounds.</summary>
    public readonly record struct Mark(char Sign, bool Sharp, int Step, int Held);

    /// <summary>Reads the signs of a line, which is repeated to fill the steps.</summary>
    public static IEnumerable<Mark> Read(string line, int steps)
    {
        var signs = Signs(line);
        for (var step = 0; step < steps; step++)
        {
            var (sign, sharp) = signs[step % signs.Count];
            if (sign is '.' or '-') continue;
            var held = 1;
            while (signs[(step + held) % signs.Count].Sign == '.') held++;
            yield return new Mark(sign, sharp, step, held);
        }
    }

    public static int StepsOf(string line) => Signs(line).Count;

    public static int Pitch(Mark note) => Pitch(note.Sign) + (char.IsUpper(note.Sign) ? 12 : 0) + (note.Sharp ? 1 : 0);

    public static int Root(string chord) => Pitch(chord[0]);

    /// <summary>The semitones from a chord's root to one of its tones.</summary>
    public static int Interval(string chord, char tone) => tone switch
    {
        '3' => chord.EndsWith('m') ? 3 : 4,
        '5' => 7,
        '6' => 9,
        '8' => chord.EndsWith('7') ? 10 : 12,
        _ => 0,
    };

    public static float Hertz(int pitch) => 261.63f * MathF.Pow(2, pitch / 12f);

    /// <summary>Transposes a pitch by octaves, into the octave that begins at another.</summary>
    public static int Within(int pitch, int lowest) => lowest + ((pitch - lowest) % 12 + 12) % 12;

    static int Pitch(char letter) => "c d ef g a b".IndexOf(char.ToLowerInvariant(letter)) is >= 0 and var pitch
        ? pitch
        : throw new FormatException($"\"{letter}\" is no note.");

    static List<(char Sign, bool Sharp)> Signs(string line)
    {
        var signs = new List<(char Sign, bool Sharp)>();
        foreach (var sign in line)
            if (sign == '#') signs[^1] = (signs[^1].Sign, true);
            else if (sign != ' ') signs.Add((sign, false));
        return signs;
    }
}
