namespace KZ.Sounds;

/// <summary>A toy's throat in three numbers.</summary>
/// <param name="Pitch">The middle of its speaking voice in hertz.</param>
/// <param name="Throat">How small its head is: 1 is a grown-up, 1.4 a squirrel.</param>
/// <param name="Breath">How much air goes along, from 0 to 1.</param>
sealed record Voice(string Name, float Pitch, float Throat, float Breath)
{
    /// <summary>The first two resonances of each vowel.</summary>
    static (float Low, float High) Vowel(char letter) => letter switch
    {
        'a' => (780, 1250),
        'e' => (520, 1900),
        'i' => (300, 2300),
        'o' => (480, 850),
        'u' => (330, 720),
        _ => (500, 1400),
    };

    /// <summary>Speaks syllables: a consonant, a vowel, where the melody stands in semitones, and how long it lasts.</summary>
    public float[] Say(Sketch sketch, params ReadOnlySpan<Syllable> line)
    {
        var at = 0f;
        var pitch = sketch.Vary(Pitch, 0.06f);
        foreach (var syllable in line)
        {
            var seconds = sketch.Vary(syllable.Seconds, 0.1f);
            Start(sketch, at, syllable);
            Sing(sketch, at + (syllable.Start == ' ' ? 0 : 0.018f), seconds, pitch, syllable);
            at += seconds * 0.92f;
        }
        return sketch.Finish();
    }

    static void Start(Sketch sketch, float at, Syllable syllable)
    {
        switch (syllable.Start)
        {
            case 'b' or 'd' or 'g': sketch.Noise(at, 0.02f, 150, syllable.Start == 'd' ? 3500 : 1200, 0.5f); break;
            case 'k' or 't' or 'p': sketch.Noise(at, 0.035f, 900, 5000, 0.6f); break;
            case 'h': sketch.Noise(at, 0.07f, 700, 4000, 0.35f, attack: 0.02f); break;
            case 'v' or 'f': sketch.Noise(at, 0.06f, 1500, 6000, 0.25f, attack: 0.02f); break;
        }
    }

    // Pulses of a soft throat through two resonances and a third, fixed one. Nasal beginnings start with a closed mouth.
    void Sing(Sketch sketch, float at, float seconds, float pitch, Syllable syllable)
    {
        var (low, high) = Vowel(syllable.Vowel);
        var nasal = syllable.Start is 'm' or 'n';
        var jitter = sketch.Vary(1, 0.5f);
        double phase = 0;
        Resonance first = new(), second = new(), third = new();
        var noise = new Random((int)(at * 1000) + (int)pitch);
        var sung = new float[(int)(seconds * sketch.Rate)];
        float lastPulse = 0, loudness = 0;
        for (var i = 0; i < sung.Length; i++)
        {
            var t = i / (float)sketch.Rate;
            var share = t / seconds;
            var melody = syllable.From + (syllable.To - syllable.From) * share + 0.35f * MathF.Sin(MathF.Tau * (5.5f + jitter) * t) + syllable.Shake * MathF.Sin(MathF.Tau * 9 * t);
            phase += pitch * MathF.Pow(2, melody / 12) / sketch.Rate;
            phase -= Math.Floor(phase);
            var pulse = (phase < 0.55 ? MathF.Sin((float)(Math.PI * phase / 0.55)) : 0) - 0.35f;
            // The edge of the closing throat carries the vowel.
            (pulse, lastPulse) = (pulse - 0.86f * lastPulse, pulse);
            var air = (noise.NextSingle() * 2 - 1) * Breath * 0.18f;
            var open = nasal ? Math.Clamp((t - 0.05f) / 0.04f, 0.15f, 1) : Math.Clamp(t / 0.025f, 0, 1);
            var source = pulse + air;
            var sound = first.Through(source, low * Throat * (0.55f + 0.45f * open), 90, sketch.Rate) * 1.0f
                + second.Through(source, high * Throat, 130, sketch.Rate) * 0.55f * open
                + third.Through(source, 2900 * Throat, 220, sketch.Rate) * 0.2f * open;
            var shell = Math.Min(1, t / 0.015f) * Math.Min(1, (seconds - t) / Math.Min(0.08f, seconds / 2));
            sung[i] = sound * shell * (0.5f + 0.5f * open);
            loudness += sung[i] * sung[i];
        }
        // Some vowels ring louder than others; the ear wants them alike.
        sketch.Over(at, sung, 0.2f / MathF.Sqrt(loudness / sung.Length + 1e-9f));
    }

    struct Resonance
    {
        float last, before;

        public float Through(float source, float frequency, float width, int rate)
        {
            var radius = MathF.Exp(-MathF.PI * width / rate);
            var turn = 2 * radius * MathF.Cos(MathF.Tau * Math.Min(frequency, rate * 0.45f) / rate);
            var next = source * (1 - radius) + turn * last - radius * radius * before;
            before = last;
            last = next;
            return next;
        }
    }
}

/// <summary>One syllable: how it starts, its vowel, a melody from one semitone to another, its length, and how much it trembles.</summary>
readonly record struct Syllable(char Start, char Vowel, float From, float To, float Seconds, float Shake = 0);
