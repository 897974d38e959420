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
        foreach (var clip in clips)
            if (!clip.Name.EndsWith("-loop", StringComparison.Ordinal))
                Assert.True(MathF.Abs(clip.Samples[0]) < 0.02f && MathF.Abs(clip.Samples[^1]) < 0.02f, clip.Name);
    }

    [Fact]
    public void A_missing_clip_is_silent_and_logged_once()
    {
        Assert.Null(SoundContent.Clip("kazoo"));
        Assert.Single(Complaints);
        Assert.Equal(3, SoundContent.Clips("death").Count);
    }
}
