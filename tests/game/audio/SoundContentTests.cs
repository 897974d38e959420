/*
 * Checks the shipped sounds as data: that they can be read, start and end quietly, match in
 * loudness, and exist under the names used in the content's source code. The constructor registers
 * them, and lookups then go by exact name through Clip or by a shared name through Clips.
 */
using System.Text.RegularExpressions;
using KZ.Content;
using KZ.Content.Sounds;

namespace Tests.game.audio;

public class SoundContentTests : EngineTest
{
    public SoundContentTests() => SoundContent.Register();

    [Fact]
    public void Every_shipped_sound_is_read_and_none_begins_or_ends_with_a_step()
    {
        var clips = BuiltIn.All<AudioClip>("sounds/");
        Assert.True(clips.Count > 150);
        Assert.Empty(Complaints);
        // A first or last sample far from zero would be heard as a click. Loops are exempt,
        // because their end runs on into their beginning.
        foreach (var clip in clips)
            if (!clip.Name.EndsWith("-loop", StringComparison.Ordinal))
                Assert.True(MathF.Abs(clip.Samples[0]) < 0.02f && MathF.Abs(clip.Samples[^1]) < 0.02f, clip.Name);
    }

    [Fact]
    public void Whatever_a_thing_is_made_of_it_hits_equally_loud()
    {
        // Soft and hard takes of all materials go into one list, so the allowed spread of 1 holds
        // between soft and hard as well as between materials.
        var levels = Enum.GetValues<Clatter>().SelectMany(static clatter => (string[])[$"{ImpactSounds.SoundOf(clatter)}-soft", $"{ImpactSounds.SoundOf(clatter)}-hard"])
            .SelectMany(SoundContent.Clips).Select(static take => KZ.Sounds.Loudness.Of(take.Samples, take.Rate)).ToList();
        Assert.InRange(levels.Max() - levels.Min(), 0, 1);
    }

    [Fact]
    public void Every_sound_that_the_content_names_is_there()
    {
        // Finds calls whose first argument is a plain string literal. Clip("kazoo") yields Clip
        // and kazoo; a name built at run time has no quote right after the bracket and is passed
        // over.
        var calls = Repository.Sources("content").SelectMany(static file =>
            Regex.Matches(File.ReadAllText(file), """\b(Clip|Drone|Clips|Play|Creaks|Shed|Sound)\(\s*"([^"]+)(?=")"""));
        foreach (var call in calls.DistinctBy(static call => call.Value))
        {
            var (asks, name) = (call.Groups[1].Value, call.Groups[2].Value);
            // Clip and Drone need a clip of exactly that name, while the other calls are content
            // with at least one take.
            Assert.True(asks is "Clip" or "Drone" ? SoundContent.Clip(name) != null : SoundContent.Clips(name).Count > 0, call.Value);
        }
    }

    [Fact]
    public void A_missing_clip_is_silent_and_logged_once()
    {
        Assert.Null(SoundContent.Clip("kazoo"));
        Assert.Single(Complaints);
        Assert.Equal(3, SoundContent.Clips("death").Count);
    }
}
