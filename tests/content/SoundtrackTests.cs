/*
 * Renders the game's music and ambiences and measures the samples, and reads the rules of form
 * straight from the tunes' notation. Loops must close without a jump, and a tune's layers must
 * match in length and power. Scores lists the properties of Tunes by name, and the tests fetch
 * each tune back by reflection, so a new one is covered without a change here. The other tests
 * look at the stages' choice of tunes, the mixer's snapshots and a clip whose samples come late.
 */
using KZ.Content;
using KZ.Content.Music;
using Toybox.Synthesis;

namespace Tests.content;

public sealed class SoundtrackTests : EngineTest
{
    /// <summary>
    /// Each public property of Tunes must be static and hold a Tune, as the tests read it without
    /// an instance and cast it.
    /// </summary>
    public static TheoryData<string> Scores => [.. typeof(Tunes).GetProperties().Select(static score => score.Name)];

    [Theory]
    [MemberData(nameof(Scores))]
    public void A_tunes_layers_are_equally_long_and_loud_unclipped_and_loop_without_a_jump(string name)
    {
        var tune = (Tune)typeof(Tunes).GetProperty(name)!.GetValue(null)!;
        var score = tune.Score;
        foreach (var melody in (string[])[score.ASide.Melody, score.BSide.Melody])
        {
            // Bars are parted by single spaces, so a doubled space would count as one more bar.
            Assert.Equal(score.Bars, melody.Split(' ').Length);
            // A score of 256 steps in 16 bars asks for 16 steps in each.
            Assert.All(melody.Split(' '), bar => Assert.True(Notation.StepsOf(bar) == score.Steps / score.Bars, bar));
        }
        var layers = Enum.GetValues<Layer>().Select(tune.Render).ToList();
        Assert.All(layers, layer => Assert.Equal(tune.Count, layer.Length));
        Assert.All(layers, AssertLoops);
        var powers = layers.ConvertAll(static layer => Mastering.Power(layer));
        Assert.True(powers.Max() / powers.Min() < 1.26f, $"More than 2 dB apart: {string.Join(", ", powers)}");
    }

    [Theory]
    [MemberData(nameof(Scores))]
    public void A_tune_brings_its_hook_back_and_every_phrase_breathes_and_has_a_bar_that_stands_out(string name)
    {
        var score = ((Tune)typeof(Tunes).GetProperty(name)!.GetValue(null)!).Score;
        foreach (var side in (Side[])[score.ASide, score.BSide])
        {
            var bars = side.Melody.Split(' ');
            var notes = Array.ConvertAll(bars, static bar => bar.Count(char.IsLetter));
            // True when a bar has more letters than both neighbours, or fewer than both: counts of
            // 4, 2, 5 give -1 times -1, while 4, 2, 2 give 0. The last bar is compared with the
            // first, as the side goes round. The bar must not be 0, which has no bar before it
            // here.
            bool StandsOut(int bar) => Math.Sign(notes[bar] - notes[bar - 1]) * Math.Sign(notes[bar] - notes[(bar + 1) % bars.Length]) > 0;
            Assert.Equal(2, side.Hook.Split(' ').Length);
            // The lower bound is three sixteenths of the bars, rounded up: 16 bars need 3 or 4
            // stars, 8 bars need exactly 2.
            Assert.InRange(side.Phrases.Count(static sign => sign == '*'), (bars.Length * 3 + 15) / 16, bars.Length / 4);
            // A phrase is four bars, so a side's length must be a multiple of four. The fourth bar
            // must end in "-", and one of the last three must stand out.
            for (var phrase = 0; phrase < bars.Length; phrase += 4)
            {
                Assert.EndsWith("-", bars[phrase + 3]);
                Assert.Contains(Enumerable.Range(phrase + 1, 3), StandsOut);
            }
        }
    }

    [Fact]
    public void Every_bed_loops_without_a_jump_or_a_dip_and_every_sprinkle_sounds()
    {
        foreach (var bed in Enum.GetValues<Bed>())
        {
            var loop = Ambience.Silence.With(bed).Render();
            AssertLoops(loop);
            // Joins the end to the start as they are heard when the loop goes round, so a fade at
            // either end shows as a loss of power.
            float[] seam = [.. loop[^2400..], .. loop[..2400]];
            Assert.True(Mastering.Power(seam) > Mastering.Power(loop) * 0.4f, bed.ToString());
        }
        Assert.All(Enum.GetValues<Sprinkle>(), static sprinkle => Assert.True(Mastering.Power(Ambience.Silence.With(sprinkle, 9).Render()) > 0.01f));
    }

    [Fact]
    public void A_steady_low_tone_goes_round_without_a_click() =>
        AssertLoops(new Sketch(24000, seed: 1).Tone(0, 1, 98, 98, 1, attack: 0, hold: 1).Round(24000, peak: 0.9f));

    [Fact]
    public void Every_stage_has_a_tune_of_its_own_and_an_ambience()
    {
        Assert.All(Stages.All, static stage => Assert.True(stage.Sound?.Ambience is not null, stage.Key));
        // Two stages may share a score if the lead or the tonic differs; the next check stops at
        // two stages for one score.
        Assert.Distinct(Stages.All.Select(static stage => stage.Sound!.Tune).Select(static tune => (tune.Score.Name, tune.Lead, tune.Tonic)));
        Assert.All(Stages.All.GroupBy(static stage => stage.Sound!.Tune.Score.Name), static tune => Assert.InRange(tune.Count(), 1, 2));
    }

    [Fact]
    public void Each_snapshot_opens_one_layer_and_the_drums_keep_the_A_side_at_half_its_volume()
    {
        var mixer = new Soundtrack(Tunes.Stroll) { Level = 0.5f }.Config("Pier").audioMixer!;
        // The levels stand in the order of the mixer's groups: A side, B side, drums. The
        // soundtrack's own level of 0.5 is cancelled by the doubling below, so 1 means fully open.
        foreach (var (layer, levels) in new (string, float[])[] { ("BSide", [0, 1, 0]), ("Drums", [0.5f, 0, 0.85f]), ("ASide", [1, 0, 0]) })
        {
            Assert.True(mixer.Go(layer, 0));
            // Voices are turned down further, in each of them alike.
            Assert.Equal([.. levels, 1, 1, 1, 0.7f, 1, 1], mixer.Groups.Select(static group => MathF.Round(group.Level * 2, 3)));
        }
    }

    [Fact]
    public void A_headless_game_renders_nothing_and_a_clip_that_comes_late_has_kept_time()
    {
        var rendered = 0;
        // The samples tell how often they were rendered: the first time gives 0.5, a second would
        // give 1.5.
        var clip = AudioClip.Rendered("late", 48000, 24000, () => [.. Enumerable.Repeat(0.5f + rendered++, 48000)]);
        var source = new GameObject("Source").Add<AudioSource>();
        (source.Clip, source.Loop) = (clip, true);
        source.Play();
        Seconds(2.5);
        Assert.Equal((0, 0f), (rendered, Sound.LastFrame[^1]));
        // The clip lasts 48000 / 24000 = 2 seconds, so after 2.5 seconds the loop stands at 0.5,
        // although there were no samples to play.
        Assert.Equal(0.5f, source.Time, 0.05f);

        Finish(clip.RenderAsync());
        Frames(2);
        Assert.Equal((1, 0.5f), (rendered, Sound.LastFrame[^1]));

        static void Finish(Task task) => task.Wait();
    }

    // The step over the seam is no larger than steps are elsewhere.
    static void AssertLoops(float[] loop)
    {
        Assert.True(loop.All(static sample => MathF.Abs(sample) < 0.96f));
        var steps = loop.Zip(loop.Skip(1), static (a, b) => MathF.Abs(a - b)).Order().ToList();
        // Takes the step below which 99.9 % of the others lie, not the largest: of 47999 steps it
        // is the one at index 47951. A few sharp jumps inside the loop thus cannot excuse one at
        // the seam.
        Assert.InRange(MathF.Abs(loop[0] - loop[^1]), 0, steps[steps.Count * 999 / 1000]);
    }
}
