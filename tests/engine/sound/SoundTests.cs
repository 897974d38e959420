/*
 * Checks sound by its samples: most tests play made-up clips, advance the clock with Steps and
 * read Sound.LastFrame, of which Heard takes the last left and right sample. Clips of constant
 * level make the applied gain directly readable, while sines serve for spectrum, pitch and peaks.
 * Two tests open a FakeDevice, where Pull takes the part of the card and decides how much sound is
 * used up between steps. The expected times count on 0.02 seconds a step.
 */
using SoundFlow.Abstracts.Devices;

namespace Tests.engine.sound;

public class SoundTests : EngineTest
{
    const int Rate = Sound.Rate;

    static AudioClip Level(float seconds, float level = 1) => new("level", [.. Enumerable.Repeat(level, (int)(seconds * Rate))]);
    /// <summary>
    /// Holds as many samples as its rate, so it lasts one second at whatever rate.
    /// </summary>
    static AudioClip Sine(float hertz, int rate = Rate) =>
        new("sine", [.. Enumerable.Range(0, rate).Select(i => MathF.Sin(MathF.Tau * hertz * i / rate))], 1, rate);

    static AudioSource Source(AudioClip clip, Action<AudioSource>? fill = null) => new GameObject("source").Add<AudioSource>(source =>
    {
        source.Clip = clip;
        fill?.Invoke(source);
    });

    /// <summary>The level at the end of the last frame.</summary>
    static (float Left, float Right) Heard => (Sound.LastFrame[^2], Sound.LastFrame[^1]);

    [Fact]
    public void A_source_says_whether_it_plays()
    {
        var source = Source(Level(0.1f));
        var said = new List<string>();
        void Say(string when) => said.Add($"{when} {source.Playing}");

        Say("before");
        // Delay and clip take 0.05 + 0.1 = 0.15 seconds. Four steps reach 0.08, the pause holds it
        // there for ten more, two steps reach 0.12, and the last three pass the end at 0.18.
        source.Play(delay: 0.05f);
        Say("called");
        Steps(2);
        Say("in the delay");
        Steps(2);
        source.Pause();
        Say("paused");
        Steps(10);
        source.Unpause();
        Say("unpaused");
        Steps(2);
        Say("nearly over");
        Steps(3);
        Say("over");
        Assert.True(source.Clip != null);

        source.Loop = true;
        source.Play();
        Steps(50);
        Say("loop");
        // The game clock stands still here, yet the sound must run out: ten steps are 0.2 seconds,
        // twice the clip.
        Clock.Scale = 0;
        source.Loop = false;
        Steps(10);
        Say("ended at time scale 0");

        // At pitch 0 the clip does not advance, so a source with 0.1 seconds of sound still plays
        // after a whole second.
        source.Pitch = 0;
        source.Play();
        Steps(50);
        Say("standing still");
        source.GameObject.SetActive(false);
        Say("switched off");
        source.GameObject.SetActive(true);
        source.Pitch = 1;
        source.Play();
        // Giving a playing source another clip stops it.
        source.Clip = Level(1);
        Say("another clip");

        Assert.Equal(
            ["before False", "called True", "in the delay True", "paused False", "unpaused True", "nearly over True", "over False", "loop True",
                "ended at time scale 0 False", "standing still True", "switched off False", "another clip False"], said);
    }

    [Fact]
    public void Place_group_and_master_set_the_level()
    {
        var ear = new GameObject("ear").Add<AudioListener>();
        var mixer = new AudioMixer("mixer", "Effects", "Music");
        // The levels follow the order of the groups: 0.2 for Effects, 1 for Music.
        mixer.AddSnapshot("low", 0.2f, 1);
        var source = Source(Level(100), source =>
        {
            source.SpatialBlend = 1;
            source.MinDistance = 2;
            source.MaxDistance = 20;
            source.Output = mixer.Find("Eff").Single();
        });
        source.Play();

        // Distance 1 lies within MinDistance and costs nothing. Beyond it the level is MinDistance
        // over distance, 2 / 8 = 0.25, and it stops falling at MaxDistance, so 200 metres give 2 /
        // 20 = 0.1.
        source.Transform.Position = new Vector3(0, 0, 1);
        Check(1, 1);
        source.Transform.Position = new Vector3(0, 0, 8);
        Check(0.25f, 0.25f);
        source.Transform.Position = new Vector3(0, 0, 200);
        Check(0.1f, 0.1f);
        // Two metres is still within MinDistance, so the difference between the sides comes from
        // direction alone.
        source.Transform.Position = new Vector3(2, 0, 0);
        Steps(2);
        Assert.True(Heard.Right > 1.3f && Heard.Left < 0.3f);
        source.Transform.Position = Vector3.Zero;
        // The fade from 1 to 0.2 lasts 0.2 seconds. Five steps are half of it, hence 0.6, which is
        // read without stepping further.
        mixer.Go("low", 0.2f);
        Steps(5);
        Check(0.6f, 0.6f, steps: 0);
        Steps(10);
        Check(0.2f, 0.2f);
        AudioListener.Volume = 0.5f;
        Check(0.1f, 0.1f);
        ear.Enabled = false;
        Check(0, 0);
        // A source that is not spatial needs no listener: it is heard again at 0.2 * 0.5 = 0.1
        // while the ear is still disabled.
        source.SpatialBlend = 0;
        Check(0.1f, 0.1f);

        static void Check(float left, float right, int steps = 2)
        {
            Steps(steps);
            Assert.Equal(left, Heard.Left, 0.01f);
            Assert.Equal(right, Heard.Right, 0.01f);
        }
    }

    [Fact]
    public void Layers_started_in_one_frame_stay_in_step_to_the_sample()
    {
        var noise = new Random(1);
        // 3000 samples at 24000 a second make a bar of 0.125 seconds. Noise is used because a
        // shift by a single sample against its negative would no longer cancel out.
        float[] bar = [.. Enumerable.Range(0, 24000 / 8).Select(_ => noise.NextSingle() - 0.5f)];
        var up = Source(new AudioClip("up", bar, 1, 24000), static source => source.Loop = true);
        var down = Source(new AudioClip("down", [.. bar.Select(static sample => -sample)], 1, 24000), static source => source.Loop = true);
        Steps(3);
        up.Play();
        down.Play();
        // A hundred bars are 12.5 seconds, about 625 steps, so the two layers must also stay
        // together across the loop's seam.
        for (var i = 0; i < 100 * 0.125 / 0.02; i++)
        {
            Steps(1);
            foreach (var sample in Sound.LastFrame) Assert.Equal(0, sample);
        }
        // With one layer gone the other must be heard, which proves that the silence came from
        // cancelling and not from sources that did not play.
        down.Stop();
        Steps(1);
        Assert.NotEqual(0, Sound.LastFrame[^1]);
    }

    [Theory]
    [InlineData(true, 0f)]
    [InlineData(false, 1f)]
    public void A_loop_fades_in_without_a_click_and_a_stroke_has_its_full_attack(bool loop, float first)
    {
        Source(Level(0.1f), source => source.Loop = loop).Play();
        Steps(1);
        // A loop starts near 0 and a single stroke at full level; by the end of the first frame
        // both stand at 1.
        Assert.Equal(first, Sound.LastFrame[0], 0.01f);
        Assert.Equal((1, 1), Heard);
    }

    [Theory]
    [InlineData(0f)]
    [InlineData(1f)]
    public void A_full_sine_stands_in_its_band_whatever_the_volume(float volume)
    {
        // Bands are Rate / 1024 wide, so this tone makes exactly 64 cycles in 1024 samples and
        // falls on band 64 without spilling into its neighbours. The result is the same at volume
        // 0, so the spectrum is taken before the volume.
        var source = Source(Sine(64 * Rate / 1024f), source => source.Volume = volume);
        source.Play();
        Steps(5);
        var bands = new float[512];
        source.GetSpectrum(bands);
        Assert.Equal(1, bands[64], 0.02f);
        Assert.True(bands[60] < 0.01f && bands[70] < 0.01f);
    }

    [Fact]
    public void Double_pitch_plays_a_clip_in_half_the_time()
    {
        var source = Source(Sine(480), static source => source.Pitch = 2);
        source.Play();
        // One second at double pitch takes 25 steps, so it still plays after 24 and is over after
        // 26.
        Steps(24);
        Assert.True(source.Playing);
        Steps(2);
        Assert.False(source.Playing);
    }

    [Fact]
    public void A_source_with_NaN_values_is_silent_and_logs_once()
    {
        var source = Source(Level(10), static source => source.Pitch = float.NaN);
        source.Play();
        Steps(5);
        Assert.Equal((0, 0), Heard);
        // Five steps with a bad pitch leave one complaint, not one a step.
        Assert.Single(Complaints);
    }

    [Fact]
    public void A_card_plays_what_was_said_in_one_frame_from_one_sample_on()
    {
        var device = new FakeDevice();
        Sound.Open(device);
        var up = Source(Sine(100));
        var down = Source(new AudioClip("down", [.. up.Clip!.Samples.Select(static sample => -sample)]));
        up.Play();
        // This pull falls between the two calls to Play. If a call took effect at once, the clips
        // would be offset and their sum would not be 0; both begin with the next step instead.
        device.Pull(0.01f);
        down.Play();
        Steps(1);
        Assert.All(device.Pull(0.1f), static sample => Assert.Equal(0, sample, 5));

        up.Volume = down.Volume = 0.3f;
        down.Mute = true;
        Steps(1);
        // This short pull is thrown away so that the next one measures the settled volume. A tenth
        // of a second holds ten periods of the sine, so its maximum is the true peak.
        device.Pull(0.01f);
        Assert.Equal(0.3f, device.Pull(0.1f).Max(), 0.01f);
        // A gain of 20 would lift 0.3 to 6, but the output has to stay at or below 1.
        Sound.Gain = 20;
        Assert.InRange(device.Pull(0.1f).Max(), 0.9f, 1);
        // While a device is open, LastFrame stays empty.
        Assert.Equal(0, Sound.LastFrame.Length);
    }

    [Fact]
    public void A_device_that_swallows_sound_too_fast_is_closed_and_the_clock_goes_on()
    {
        var device = new FakeDevice();
        Sound.Open(device);
        Source(Level(100)).Play();
        Steps(1);
        // Takes ten seconds of sound after a single step of 0.02.
        device.Pull(10);
        Steps(2);
        // Heard works again because LastFrame is filled once more after the device has been
        // closed.
        Assert.True(device.IsDisposed && Heard == (1, 1));
        Assert.Single(Complaints);
    }

    /// <summary>A sound card without a thread: the test pulls.</summary>
    sealed class FakeDevice() : AudioPlaybackDevice(Sound.Library, SoundCard.PlaybackFormat, new Settings())
    {
        sealed class Settings : DeviceConfig;

        /// <summary>
        /// Returns interleaved stereo, hence two values for each sample of time. It runs on the
        /// caller's thread, so nothing is consumed between pulls.
        /// </summary>
        public float[] Pull(float seconds)
        {
            var block = new float[(int)(seconds * Rate) * 2];
            MasterMixer.Process(block, 2);
            return block;
        }

        public override void Start() { }
        public override void Stop() { }
        public override void Dispose() => IsDisposed = true;
    }

    [Fact]
    public void A_wave_file_is_read_as_it_is_and_a_cut_one_is_refused()
    {
        var path = Path.Combine(Application.UserFolder, "tone.wav");
        using (var writer = new BinaryWriter(File.Create(path)))
        {
            writer.Write("RIFF"u8);
            // The size counts what follows it: 36 bytes of header and 200 of data, which are 100
            // mono samples of two bytes. The byte rate below is 24000 * 2 = 48000.
            writer.Write(36 + 200);
            writer.Write("WAVEfmt "u8);
            writer.Write(16);
            writer.Write((short)1);
            writer.Write((short)1);
            writer.Write(24000);
            writer.Write(48000);
            writer.Write((short)2);
            writer.Write((short)16);
            writer.Write("data"u8);
            writer.Write(200);
            for (var i = 0; i < 100; i++) writer.Write((short)(i * 100));
        }
        var clip = AudioClip.Load(path);
        Assert.Equal((1, 24000, 100), (clip.Channels, clip.Rate, clip.Count));
        // Sample 50 was written as 50 * 100 = 5000, and 16-bit values are scaled by 32768.
        Assert.Equal(5000 / 32768f, clip.Samples[50], 4);

        // The format block ends at byte 36, so a cut at 30 falls in the middle of it.
        File.WriteAllBytes(path, File.ReadAllBytes(path)[..30]);
        Assert.Throws<InvalidDataException>(() => AudioClip.Load(path));
    }
}
