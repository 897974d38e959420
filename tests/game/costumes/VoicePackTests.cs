/*
 * Checks the recorded voices on disk: they are not among the audio keys listed at the start, take
 * up at most five megabytes, and have the expected number of takes at nearly equal loudness.
 */
using KZ.Content.Sounds;
using Voriz;

namespace Tests.game.costumes;

public sealed class VoicePackTests : GameTest
{
    [Fact]
    public void Sixteen_voices_have_every_line_equally_loud_but_a_softer_laugh_in_five_megabytes_and_none_is_read_at_the_start()
    {
        Assert.DoesNotContain(Assets.KeysOf(Audio.AudioResourceLoader.AUDIO_ADDRESSABLE_LABEL), static key => key.Contains("voices"));
        var folder = new DirectoryInfo(Path.Combine(Application.ContentFolder, "sounds", SoundContent.VoiceFolder));
        Assert.InRange(folder.GetFiles("*", SearchOption.AllDirectories).Sum(static file => file.Length), 1, 5_000_000);

        const float laughsSofter = 4;
        var levels = new List<float>();
        foreach (var voice in Enum.GetNames<Actor.Voice>())
            foreach (var line in Enum.GetValues<EffectsHandeler.VoiceType>())
            {
                var takes = BuiltIn.Get<VoicePack>($"Voices/{voice}")!.Lines(line)!;
                Assert.Equal(line == EffectsHandeler.VoiceType.Laugh ? 3 : 2, takes.Count);
                // Laughs are raised by 4 before the comparison, so one measured at -24 counts as
                // -20, level with another line at -20. All takes must then lie within 2 of each
                // other.
                levels.AddRange(takes.Select(take => KZ.Sounds.Loudness.Of(take.Samples, take.Rate)
                    + (line == EffectsHandeler.VoiceType.Laugh ? laughsSofter : 0)));
            }
        Assert.InRange(levels.Max() - levels.Min(), 0, 2);
    }
}
