namespace Bench.Mix;

/// <summary>The kinds of sound that are told apart.</summary>
enum Track { Blows, Steps, Moves, KnockOuts, Voices, Laughs, Wind, Things, Stings, Finale, Tune, Warp, Ambience, Rest }

/// <summary>Takes down what leaves the speaker: the power of each kind of sound, weighed as ears do, and what the limiter does.</summary>
sealed class Recorder : IDisposable
{
    /// <summary>A tenth of a second: as long as an ear takes to hear how loud something is.</summary>
    const int Moment = 5;

    /// <summary>Power below which a sound is inaudible even by itself.</summary>
    const double Audible = 1e-6;

    const double SixDecibels = 4;

    const float OneDecibelLess = 0.891f;

    /// <summary>In milliseconds.</summary>
    const int LongestRender = 60_000;

    static readonly int Tracks = Enum.GetValues<Track>().Length;

    readonly Dictionary<AudioClip, Track> known = [];
    readonly float[][] blocks = [.. Enumerable.Range(0, Tracks).Select(static _ => new float[Sound.Rate / 10])];
    readonly LoudnessFilter[] ears = new LoudnessFilter[Tracks * 2];
    readonly Limiter limiter = new();
    readonly int[] voices = new int[Tracks];
    readonly List<double[]> frames = [], singles = [];
    double limited;

    public Recorder() => Sound.Tap = Hear;

    public double Seconds => frames.Count * Clock.Step;

    /// <summary>The share of the time in which the limiter takes 1 dB or more.</summary>
    public double Limited => limited / frames.Count;

    /// <summary>How loud the loudest moment is, in LUFS.</summary>
    public double Loudest => Decibels(Enumerable.Range(0, frames.Count - Moment).Max(at => frames.Slice(at, Moment).Average(Enumerable.Sum)));

    /// <summary>How loud it is on average from a second on, in LUFS.</summary>
    public double Loudness(double from = 0) => Decibels(frames.Skip((int)(from / Clock.Step)).Average(Enumerable.Sum));

    public double LoudnessOf(Track track) => Decibels(frames.Average(frame => frame[(int)track]));

    /// <summary>How loud one sound of a kind is when it sets in: the median, in LUFS. A train gives several stings at once.</summary>
    public double StrokeOf(Track track)
    {
        var single = Moments(singles);
        var strokes = Onsets(Moments(frames), track).Select(onset => single.Skip(onset).Take(3).Max(moment => moment[(int)track])).Order().ToList();
        return strokes.Count > 0 ? Decibels(strokes[strokes.Count / 2]) : double.NaN;
    }

    /// <summary>How often a kind of sound is heard when it sets in: it is at most 6 dB under all else together.</summary>
    public double HeardOf(Track track)
    {
        var moments = Moments(frames);
        return Onsets(moments, track).Select(onset => moments[onset])
            .Select(moment => moment[(int)track] * SixDecibels > moment.Sum() - moment[(int)track] ? 1 : 0.0).DefaultIfEmpty(double.NaN).Average();
    }

    /// <summary>Call it after each frame. One that does not count is forgotten.</summary>
    public void EndFrame(bool counts = true)
    {
        var mix = Sound.LastFrame;
        var powers = new double[Tracks];
        for (var i = 0; i < mix.Length; i++)
        {
            if (i % 2 == 0 && limiter.Next(mix[i] * Sound.Gain, mix[i + 1] * Sound.Gain) < OneDecibelLess && counts) limited += 2.0 / mix.Length;
            for (var track = 0; track < Tracks; track++)
            {
                var heard = ears[track * 2 + i % 2].Through(blocks[track][i] * Sound.Gain);
                powers[track] += heard * heard * 2 / mix.Length;
            }
        }
        if (counts)
        {
            frames.Add(powers);
            singles.Add([.. powers.Zip(voices, static (power, together) => power / Math.Max(1, together))]);
        }
        foreach (var block in blocks) Array.Clear(block);
        Array.Clear(voices);
    }

    public void Dispose() => Sound.Tap = null;

    static double Decibels(double power) => -0.691 + 10 * Math.Log10(power + 1e-12);

    static double[][] Moments(List<double[]> frames) =>
        [.. frames.Chunk(Moment).Select(static part => Enumerable.Range(0, Tracks).Select(track => part.Average(frame => frame[track])).ToArray())];

    static IEnumerable<int> Onsets(double[][] moments, Track track) => Enumerable.Range(1, moments.Length - 1)
        .Where(i => moments[i][(int)track] > Math.Max(Audible, moments[i - 1][(int)track] * SixDecibels));

    void Hear(AudioClip clip, ReadOnlySpan<float> samples)
    {
        // A tune is rendered on other threads, and in a headless game not at all.
        _ = clip.RenderAsync();
        if (clip.Samples.Length == 0) SpinWait.SpinUntil(() => clip.Samples.Length > 0, LongestRender);
        if (!known.TryGetValue(clip, out var track)) known[clip] = track = TrackOf(clip.Name);
        if (samples.ContainsAnyExcept(0)) voices[(int)track]++;
        for (var i = 0; i < samples.Length; i++) blocks[(int)track][i] += samples[i];
    }

    static Track TrackOf(string clip) => clip.Split('-') switch
    {
        ["limb" or "body" or "head", "light" or "heavy", _] => Track.Blows,
        ["foot", _, _] => Track.Steps,
        ["swing" or "jump" or "grab" or "let" or "landing" or "drag", ..] => Track.Moves,
        ["knock", "out", _] or ["death", "1" or "2" or "3"] => Track.KnockOuts,
        ["laugh", _] => Track.Laughs,
        ["death" or "knockout" or "nienie" or "uu" or "mungy" or "budbud" or "meh" or "vert" or "da" or "dee" or "doh", ..] => Track.Voices,
        ["falling", "wind", _] => Track.Wind,
        [_, "soft" or "hard", _] => Track.Things,
        ["sting", _] => Track.Stings,
        ["final", "sting"] => Track.Finale,
        [.., "ASide" or "BSide" or "Drums"] => Track.Tune,
        ["warp", _] => Track.Warp,
        ["ambience"] => Track.Ambience,
        _ => Track.Rest,
    };
}
