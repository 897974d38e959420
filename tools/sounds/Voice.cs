namespace KZ.Sounds;

/// <summary>A toy's throat in a few numbers.</summary>
/// <param name="Pitch">The middle of its speaking voice in hertz.</param>
/// <param name="Throat">How small its head is: 1 is a grown-up, 1.4 a squirrel.</param>
/// <param name="Breath">How much air goes along, from 0 to 1.</param>
/// <param name="Growl">How rough it is, from 0 to 1.</param>
/// <param name="Pace">How fast it speaks.</param>
/// <param name="Syllables">Syllables for short notes, in turn.</param>
/// <param name="Held">The syllable for a long note.</param>
sealed record Voice(string Name, float Pitch, float Throat, float Breath, float Growl, float Pace, string Syllables, string Held)
{
    const float Step = 0.002f, Decibels = -13;
    const string Vowels = "aeiou";

    /// <summary>The share of a melody's leaps that it follows.</summary>
    public float Range { get; init; } = 1;

    public (float Semitones, float Hertz) Vibrato { get; init; } = (0.3f, 5.8f);

    /// <summary>A beating of its loudness, from 0 to 1: slow it wobbles, faster it purrs, very fast it rings like tin.</summary>
    public (float Depth, float Hertz) Tremolo { get; init; }

    /// <summary>How the voice shapes each note.</summary>
    public Func<Syllable, IEnumerable<Syllable>> Manner { get; init; } = static note => [note];

    public Func<Sketch, Sketch> Effect { get; init; } = static sketch => sketch;

    /// <summary>A mouth at one moment: its resonances, and how much voice, air and hiss comes out.</summary>
    readonly record struct Mouth(float Low, float Middle, float High, float Sung = 0, float Air = 0, float Hiss = 0, float HissAt = 4000)
    {
        public Mouth To(Mouth next, float share) => new(
            Low + (next.Low - Low) * share, Middle + (next.Middle - Middle) * share, High + (next.High - High) * share,
            Sung + (next.Sung - Sung) * share, Air + (next.Air - Air) * share, Hiss + (next.Hiss - Hiss) * share,
            HissAt + (next.HissAt - HissAt) * share);
    }

    static Mouth Vowel(char letter) => letter switch
    {
        'a' => new(820, 1250, 2700, 1),
        'e' => new(560, 1850, 2600, 1),
        'i' => new(300, 2350, 3100, 1),
        'o' => new(480, 880, 2500, 1),
        'u' => new(330, 720, 2300, 1),
        _ => throw new ArgumentException($"\"{letter}\" is no vowel."),
    };

    /// <summary>The consonant before a vowel: mouth shapes, each held for some seconds, then the time it takes to open.</summary>
    static (Mouth Mouth, float Seconds)[] Consonant(char letter, Mouth vowel) => letter switch
    {
        'm' => [(new(260, 950, 2100, 0.4f), 0.06f), (vowel, 0.03f)],
        'n' => [(new(260, 1700, 2600, 0.4f), 0.055f), (vowel, 0.035f)],
        'w' => [(new(300, 620, 2200, 0.55f), 0.03f), (vowel, 0.075f)],
        'j' => [(new(270, 2400, 3100, 0.55f), 0.03f), (vowel, 0.075f)],
        'l' => [(new(340, 1150, 2800, 0.5f), 0.045f), (vowel, 0.03f)],
        'b' => [(new(200, 700, 2100, 0.07f), 0.035f), (new(300, 800, 2200, 0.3f, 0, 0.5f, 900), 0.006f), (vowel, 0.035f)],
        'd' => [(new(200, 1700, 2700, 0.07f), 0.035f), (new(300, 1750, 2700, 0.3f, 0, 0.5f, 3800), 0.007f), (vowel, 0.035f)],
        'g' => [(new(200, 2000, 2300, 0.07f), 0.035f), (new(300, 2000, 2300, 0.3f, 0, 0.6f, 1900), 0.012f), (vowel, 0.045f)],
        't' => [(vowel with { Sung = 0 }, 0.045f), (vowel with { Sung = 0, Air = 0.3f, Hiss = 1, HissAt = 4600 }, 0.02f), (vowel, 0.02f)],
        'k' => [(vowel with { Sung = 0 }, 0.045f), (vowel with { Sung = 0, Air = 0.5f, Hiss = 0.9f, HissAt = 2000 }, 0.028f), (vowel, 0.02f)],
        'p' => [(vowel with { Sung = 0 }, 0.035f), (vowel with { Sung = 0, Air = 0.5f, Hiss = 0.6f, HissAt = 900 }, 0.012f), (vowel, 0.02f)],
        'r' => [(new(420, 1150, 1600, 0.2f), 0.015f), (new(420, 1150, 1600, 0.8f), 0.02f), (new(420, 1150, 1600, 0.2f), 0.015f), (vowel, 0.03f)],
        's' => [(vowel with { Sung = 0, Hiss = 0.6f, HissAt = 4800 }, 0.05f), (vowel, 0.02f)],
        'z' => [(new(260, 1600, 2600, 0.4f, 0, 0.4f, 4800), 0.05f), (vowel, 0.02f)],
        'h' => [(vowel with { Sung = 0, Air = 1 }, 0.055f), (vowel, 0.025f)],
        'f' => [(vowel with { Sung = 0, Air = 0.1f, Hiss = 0.45f, HissAt = 5500 }, 0.07f), (vowel, 0.02f)],
        'v' => [(new(260, 1100, 2300, 0.35f, 0, 0.2f, 5000), 0.05f), (vowel, 0.03f)],
        _ => throw new ArgumentException($"\"{letter}\" is no consonant."),
    };

    /// <summary>Sings a melody on its own syllables, in its own manner. All voices are equally loud, however deep they are.</summary>
    public float[] Say(Sketch sketch, IEnumerable<Syllable> melody, float softer = 0)
    {
        var own = Syllables.Split(' ');
        // Most takes begin with the first, after which the voice is named.
        var next = sketch.Hiss() < 0.3f ? 0 : 1;
        Syllable[] line =
        [
            .. melody.Select(note => note with { Sounds = note.IsLong ? Held : own[next++ % own.Length] })
                .SelectMany(note => Manner(note with { From = note.From * Range, To = note.To * Range })),
        ];
        var sung = Effect(Sing(sketch, Articulate(sketch, line)).Drive(1.5f + 2 * Growl));
        return Loudness.Level(sung, Decibels - softer, () => sung.Finish());
    }

    /// <summary>The mouth and the tone for every step of a line.</summary>
    List<(Mouth Mouth, float Tone)> Articulate(Sketch sketch, Syllable[] line)
    {
        List<(Mouth Mouth, float Tone)> moments = [];
        var tune = sketch.Hiss();
        var mouth = Vowel('u') with { Sung = 0 };
        // A quick voice has quick consonants; a slow one draws out its vowels.
        var haste = Math.Max(Pace, 1);
        foreach (var (sounds, start, end, length, loud, struck) in line)
        {
            var part = Math.Max(sketch.Vary(length, 0.18f) / Pace - 0.03f, 0.025f) / sounds.Count(Vowels.Contains);
            var tone = start + tune + sketch.Hiss() * 0.7f;
            var leap = (end - start) / sounds.Count(Vowels.Contains);
            for (var i = 0; i < sounds.Length; i++)
            {
                var ahead = sounds.AsSpan(i).IndexOfAny(Vowels);
                if (ahead == 0)
                {
                    var vowel = Vowel(sounds[i]) with { Sung = loud };
                    if (i == 0) Move(vowel, 0.025f, tone, tone, 1);
                    var glide = i > 0 && Vowels.Contains(sounds[i - 1]) ? 0.6f : 0.1f;
                    Move(struck ? vowel with { Sung = loud * 0.2f } : vowel, part, tone, tone += leap, struck ? 1 : glide);
                    continue;
                }
                // A consonant that closes the syllable opens into silence.
                var into = ahead > 0 ? Vowel(sounds[i + ahead]) with { Sung = loud } : mouth with { Sung = 0 };
                var shapes = Consonant(sounds[i], into);
                foreach (var (shape, time) in ahead == 1 ? shapes : shapes[..^1])
                    Move(shape, time / haste * (struck && shape == into ? 0.3f : 1), tone, tone, glide: shape == into ? 1 : 0.4f);
            }
            Move(mouth with { Sung = 0.25f * mouth.Sung, Air = 0.2f * loud, Hiss = 0 }, 0.03f / haste, tone, tone - 0.5f, 1);
        }
        Move(mouth with { Sung = 0, Air = 0 }, 0.05f, moments[^1].Tone, moments[^1].Tone - 1, 1);
        return moments;

        // The mouth takes a share of the time to get there and stays for the rest.
        void Move(Mouth next, float seconds, float from, float to, float glide)
        {
            var start = mouth;
            for (float t = 0; t < seconds; t += Step)
            {
                mouth = start.To(next, Math.Min(1, (t + Step) / (seconds * glide)));
                moments.Add((mouth, from + (to - from) * t / seconds));
            }
            mouth = next;
        }
    }

    // Every overtone is added by itself, as strong and as late as the mouth lets it through.
    Sketch Sing(Sketch sketch, List<(Mouth Mouth, float Tone)> moments)
    {
        const int most = 90;
        var rate = sketch.Rate;
        var block = (int)(Step * rate);
        float[] level = new float[most], lag = new float[most], levelNow = new float[most], lagNow = new float[most];
        Resonance low = new(), middle = new(), high = new(), hiss = new();
        double phase = 0;
        float drift = 0, airNow = 0, hissNow = 0, lastNoise = 0;
        return sketch.Add(0, moments.Count * Step, (i, t) =>
        {
            var (mouth, tone) = moments[Math.Min(i / block, moments.Count - 1)];
            var share = i % block / (float)block;
            if (i % block == 0)
            {
                drift = drift * 0.96f + sketch.Hiss() * 0.06f;
                (level, levelNow) = (levelNow, level);
                (lag, lagNow) = (lagNow, lag);
                Shape(mouth, Hertz(tone, t), levelNow, lagNow);
            }
            phase += Hertz(tone, t) * (1 + drift * (0.1f + 0.5f * Growl)) / rate;
            phase -= Math.Floor(phase / 2) * 2;

            var sung = 0f;
            var turn = MathF.Tau * (float)phase;
            for (var k = 0; k < most && (levelNow[k] > 0 || level[k] > 0); k++)
                sung += (level[k] + (levelNow[k] - level[k]) * share) * MathF.Sin(turn * (k + 1) - (lag[k] + (lagNow[k] - lag[k]) * share));
            // Every other pulse of a rough throat is weaker.
            sung *= 1 + Growl * 0.7f * MathF.Sin(turn / 2);
            sung *= 1 - Tremolo.Depth * (0.5f - 0.5f * MathF.Cos(MathF.Tau * Tremolo.Hertz * t));

            airNow += (mouth.Air + mouth.Sung * Breath * 0.35f - airNow) * 0.01f;
            hissNow += (mouth.Hiss - hissNow) * 0.02f;
            var raw = sketch.Hiss();
            var noise = raw - lastNoise;
            lastNoise = raw;
            var air = low.Through(noise, mouth.Low * Throat, 160, rate) * 0.6f + middle.Through(noise, mouth.Middle * Throat, 220, rate)
                + high.Through(noise, mouth.High * Throat, 350, rate) * 0.8f;
            return sung + air * airNow * 1.6f + hiss.Through(noise, mouth.HissAt * Throat, 1800, rate) * hissNow * 1.2f;
        });
    }

    float Hertz(float tone, float t) => Pitch * MathF.Pow(2, (tone + Vibrato.Semitones * MathF.Sin(MathF.Tau * Vibrato.Hertz * t)) / 12);

    void Shape(Mouth mouth, float pitch, float[] level, float[] lag)
    {
        // A high voice opens the mouth until its tone fits through.
        ReadOnlySpan<(float At, float Width)> resonances =
        [
            (Math.Max(mouth.Low * Throat, pitch * 1.02f), 150), (mouth.Middle * Throat, 110), (mouth.High * Throat, 170),
            (3600 * Throat, 260), (4600 * Throat, 350),
        ];
        var power = 0f;
        for (var k = 0; k < level.Length; k++)
        {
            var frequency = pitch * (k + 1);
            level[k] = lag[k] = 0;
            if (frequency > 9500) continue;
            var through = 1 / MathF.Pow(k + 1, 0.55f);
            foreach (var (at, width) in resonances)
            {
                float across = at * at - frequency * frequency, along = width * Throat * frequency;
                through *= at * at / MathF.Sqrt(across * across + along * along);
                lag[k] += MathF.Atan2(along, across);
            }
            level[k] = through;
            power += through * through;
        }
        // Some vowels ring louder than others; the ear wants them alike.
        var even = mouth.Sung / MathF.Sqrt(power + 1e-9f);
        for (var k = 0; k < level.Length; k++) level[k] *= even;
    }
}

/// <summary>A syllable: its letters, its melody from one semitone to another, its length, and how loud it is.</summary>
/// <param name="Struck">Whether the syllable is loudest at once, and dies away.</param>
readonly record struct Syllable(string Sounds, float From, float To, float Seconds, float Loud = 1, bool Struck = false)
{
    public bool IsLong => Seconds >= 0.3f;
}
