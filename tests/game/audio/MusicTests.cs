/*
 * Follows the music through menu, matches, pauses and knock-outs by asking AudioController which
 * of its five tracks are playing. A stage plays three layers on tracks 0 to 2, which have to stay
 * at the same position, and a pause has a track of its own. Knock-outs move the mixer on from one
 * snapshot to the next.
 */
using Audio;
using Tests.game.ui;
using static Audio.AudioMixerController;

namespace Tests.game.audio;

public sealed class MusicTests : MatchScreenTest
{
    static int[] Playing => [.. Enumerable.Range(0, 5).Where(AudioController.Instance.IsMusicPlaying)];

    [Fact]
    public void The_menu_plays_one_side_and_each_stage_its_three_layers_from_one_frame_on()
    {
        // The second round enters the menu from a running match, so layers left over from the
        // stage would show up there.
        for (var match = 0; match < 2; match++)
        {
            SceneLoader.LoadMainMenuWithLoadingScreen();
            UntilMenu();
            Seconds(1);
            Assert.Single(Playing);
            Melee();
            Assert.Equal([0, 1, 2], Playing);
        }

        // A track still has to fade out.
        AudioController.Instance.StopMusic(MusicController.DrumsTrack, 0);
        Find.First<MusicController>()!.LoadNewTracks(AudioResourceLoader.CurrentSceneAudioConfig!);
        // After six frames the stopped track 2 is still silent; the full set of three has to be
        // back within the following second.
        Frames(6);
        Assert.Equal([0, 1], Playing);
        Until(static () => Playing.Length == 3, seconds: 1);
    }

    [Theory]
    [InlineData(0.04)]
    [InlineData(1)]
    public void After_a_pause_of_any_length_only_the_stage_is_heard_with_its_layers_in_step(double seconds)
    {
        Melee();
        Seconds(3);
        var volume = MusicController._aSideSource!.Volume;
        Pause.SetPaused(true);
        Seconds(seconds);
        // After 1 s the pause track plays and the stage is at volume 0; after 0.04 s neither has
        // happened yet. Resuming has to work from both states.
        Assert.Equal((seconds == 1, seconds == 1), (Playing.Contains(MusicController.PauseTrack), MusicController._aSideSource.Volume == 0));
        Pause.SetPaused(false);
        Seconds(1);
        Assert.Equal([0, 1, 2], Playing);
        Assert.Equal(volume, MusicController._aSideSource.Volume, 3);
        var place = MusicController._aSideSource.Time;
        // Three seconds before the pause and one after it add up to 4. A tune restarted on
        // resuming would be at about 1.
        Assert.True(place > 4);
        Assert.Equal((place, place), (MusicController._bSideSource!.Time, MusicController._drumsSource!.Time));
    }

    [Fact]
    public void Knock_outs_step_the_tune_on_at_most_every_four_seconds_also_in_a_second_match()
    {
        Melee();
        Leave();
        Melee(players: 6);
        // The second knock-out comes 2.3 s after the first, which is under four seconds, so the
        // layer stays at BSide. The third comes 4.6 s after the first and moves it to Drums.
        foreach (var (player, layer) in new[] { (0, MixerSnapshot.BSide), (1, MixerSnapshot.BSide), (2, MixerSnapshot.Drums) })
        {
            KnockOut(player);
            Seconds(2.3);
            Assert.Equal(layer, ActiveSnapshot);
        }
    }
}
