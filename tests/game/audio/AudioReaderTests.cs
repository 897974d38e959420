/*
 * Feeds a pure tone through the match's A-side music source and checks how AudioReader turns it
 * into frequency bands and a slowly falling peak buffer. The local Read runs the three stages in
 * the order they depend on each other: spectrum, bands, buffer. The results lie in static arrays,
 * so each Read continues from the one before.
 */
using Audio;
using Tests.game.ui;

namespace Tests.game.audio;

public sealed class AudioReaderTests : MatchScreenTest
{
    [Fact]
    public void A_tone_fills_its_band_at_any_volume_and_the_peak_falls_back_in_doubling_steps()
    {
        Melee();
        Seconds(3);
        var reader = new GameObject("Reader").Add<AudioReader>();
        // The reader is disabled, so the calls in Read alone advance the buffer and the exact
        // drops below can be counted.
        Assert.False(reader.Enabled);

        // 1 kHz is sample 21, in the fourth band.
        var source = MusicController._aSideSource!;
        source.Clip = new AudioClip("tone", [.. Enumerable.Range(0, Sound.Rate).Select(static i => MathF.Sin(MathF.Tau * i / 48))]);
        source.Play();
        Frames(5);
        var loud = Read(1);
        Assert.Equal(3, Array.IndexOf(AudioReader.freqBand, AudioReader.freqBand.Max()));
        // Half the volume gives the same reading, so the band level is independent of the source's
        // volume.
        Assert.Equal(loud, Read(0.5f), 0.0001f);
        // Silence empties the bands, but the buffer falls by 0.002 and then by 0.004, which makes
        // 0.006 after two reads.
        Assert.Equal(loud - 0.002f, Read(0), 0.0001f);
        Assert.Equal(loud - 0.006f, Read(0), 0.0001f);
        Assert.All(AudioReader.freqBand, static band => Assert.Equal(0, band));

        float Read(float volume)
        {
            source.Volume = volume;
            reader.GetSpectrumAudioSource();
            reader.MakeFrequencyBands();
            reader.BandBuffer();
            return AudioReader.bandBuffer[3];
        }
    }
}
