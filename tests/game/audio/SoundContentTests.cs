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
            if (!clip.Name.StartsWith("tune", StringComparison.Ordinal) && !clip.Name.EndsWith("-loop", StringComparison.Ordinal))
                Assert.True(MathF.Abs(clip.Samples[0]) < 0.02f && MathF.Abs(clip.Samples[^1]) < 0.02f, clip.Name);
    }

    [Fact]
    public void The_layers_of_the_tune_are_equally_long_and_each_snapshot_opens_one()
    {
        var stage = SoundContent.Stage("Pier");
        var music = stage.musicData;
        Assert.Equal(16 * 4 * 12000, music.aSide!.Count);
        Assert.All([music.bSide!, music.drums!], layer => Assert.Equal(music.aSide.Count, layer.Count));
        foreach (var layer in new[] { "BSide", "Drums", "ASide" })
        {
            Assert.True(stage.audioMixer!.Go(layer, 0));
            Assert.Equal([layer], stage.audioMixer.Groups.Take(3).Where(static group => group.Level > 0).Select(static group => group.Name));
            Assert.All(stage.audioMixer.Groups.Skip(3), static group => Assert.Equal(1, group.Level));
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
