/*
 * Drives an AudioController on a bare engine and reads the results from the slots and music
 * sources it hands out, from completion callbacks, and from the last mixed sample. Clips are a
 * constant 1, so that sample equals the product of the gains in effect. Time moves through Steps;
 * the expected counts fit a step of about 0.02 s, so 9 steps fall just short of 0.2 s and 13 are
 * past it. Sounds share a pool of slots, while music runs on numbered tracks that are faded,
 * paused and stopped by number.
 */
using Audio;
using KZ.Core.Bootstrappers;

namespace Tests.game.audio;

public class AudioControllerTests : EngineTest
{
    readonly AudioController controller = new GameObject("audio").Add<AudioController>();

    /// <summary>
    /// The scene change test loads another scene and still needs this controller afterwards, so its
    /// object has to outlive the scene.
    /// </summary>
    public AudioControllerTests() => controller.GameObject.KeepAcrossScenes();

    /// <summary>
    /// One second holds Sound.Rate samples, so 0.1f gives a tenth of that. The constant level lets
    /// Heard be compared with a plain product of volumes.
    /// </summary>
    static AudioClip Clip(float seconds = 1, string name = "clip") => new(name, [.. Enumerable.Repeat(1f, (int)(seconds * Sound.Rate))]);

    static float Heard => Sound.LastFrame[^1];

    [Fact]
    public void Thirty_two_sounds_play_and_the_next_one_is_dropped()
    {
        var clip = Clip();
        // ToList runs the 32 plays once. Left lazy, the query would start new sounds on each later
        // use of slots.
        var slots = Enumerable.Range(0, 32).Select(_ => controller.Play3DAt(clip, Vector3.Zero)).ToList();
        Assert.Equal(32, slots.Distinct().Count());
        Assert.Null(controller.Play3DAt(clip, Vector3.Zero));
        Assert.Null(controller.Play3DAt(null, Vector3.Zero));

        // Stopping by clip releases the slots that play it, so the next sound gets the first slot
        // again. The asked pitch of 3 arrives as 2, the upper limit.
        controller.StopClip(clip);
        Assert.Same(slots[0], controller.Play3DAt(clip, Vector3.Zero, pitch: 3));
        Assert.Equal(2, slots[0]!.audioSource.Pitch);
    }

    [Fact]
    public void A_sound_ends_once_and_frees_its_slot()
    {
        var ended = 0;
        // Delay and length add up to 0.2 s. A slot waiting out its delay already counts as
        // playing, and a null clip marks it as free again.
        var slot = controller.Play3DAt(Clip(0.1f), Vector3.Zero, onComplete: () => ended++, delay: 0.1f)!;
        Steps(9);
        Assert.True(ended == 0 && slot.audioSource.Playing);
        Steps(4);
        Assert.True(ended == 1 && slot.audioSource.Clip == null);
    }

    [Fact]
    public void A_slow_sound_is_cut_at_its_length_unless_the_game_stands_still()
    {
        var ended = 0;
        // At half pitch the 0.2 s clip would need 0.4 s, but the slot is released after 0.2 s of
        // game time. With Clock.Scale at 0 that limit never arrives, so the second sound runs its
        // full 0.4 s: not over after 17 steps, over after 23.
        controller.Play2D(Clip(0.2f), onComplete: () => ended++, pitch: 0.5f);
        Steps(12);
        Assert.Equal(1, ended);
        Clock.Scale = 0;
        controller.Play2D(Clip(0.2f), onComplete: () => ended++, pitch: 0.5f);
        Steps(17);
        Assert.Equal(1, ended);
        Steps(6);
        Assert.Equal(2, ended);
    }

    [Fact]
    public void A_clip_that_is_slow_by_itself_is_heard_to_its_end()
    {
        var ended = 0;
        // Here the slowness is part of the clip, whose own length becomes 0.4 s, so the cut falls
        // at the end of the sound and not halfway through it.
        controller.Play2D(Clip(0.2f).Copy(speed: 0.5f), onComplete: () => ended++);
        Steps(19);
        Assert.Equal(0, ended);
        Steps(4);
        Assert.Equal(1, ended);
    }

    [Fact]
    public void A_loop_ends_with_what_it_follows()
    {
        var followed = new GameObject("followed");
        // Passing a transform instead of a position makes the slot move along with it. A loop has
        // no end of its own, so the destroyed target is what frees the slot.
        var slot = controller.Play3DAt(Clip(), followed.Transform, loop: true)!;
        followed.Transform.Position = new Vector3(3, 0, 0);
        Steps(2);
        Assert.Equal(3, slot.transform.Position.X);
        followed.Destroy();
        Steps(1);
        Assert.True(slot.audioSource.Clip == null);
    }

    [Fact]
    public void The_players_levels_act_at_once_and_a_scene_change_empties_the_pool()
    {
        controller.Play2D(Clip(100), volume: 0.5f);
        Steps(2);
        Assert.Equal(0.5f, Heard, 3);
        VolumeLevels.kSFXVolume = 0.4f;
        VolumeLevels.kMasterVolume = 0.5f;
        Steps(2);
        // 0.5 of the sound times 0.4 for effects times 0.5 for master gives 0.1. The clip was
        // already running, so the levels are applied to playing sounds too.
        Assert.Equal(0.1f, Heard, 3);

        controller.PlayMusic(Clip(100, "tune"), 0, 0, volume: 0.6f);
        Scenes.Register("next", static () => { });
        Scenes.Load("next");
        Steps(5);
        // Music at 0.6 times master 0.5 gives 0.3. Had the pooled sound survived the scene change,
        // its 0.1 would be added and 0.4 heard.
        Assert.Equal(0.3f, Heard, 3);
    }

    [Fact]
    public void A_clip_waits_for_its_track_whatever_happens_to_the_volume_meanwhile()
    {
        controller.PlayMusic(Clip(100, "first"), 0, 1);
        Steps(3);
        VolumeLevels.kMusicEnabled = false;
        // The source is returned at once but keeps the first clip until the track is ready for the
        // second. With music switched off the swap does not happen, even long after the 0.1 s fade
        // time.
        var source = controller.PlayMusic(Clip(100, "second"), 0, 1, volume: 0.2f, fadeOutTime: 0.1f)!;
        Steps(20);
        Assert.Equal("first", source.Clip!.Name);
        // The new volume reaches the clip that is still waiting: once music is on again it starts
        // at 0.7 and not at the 0.2 it was queued with.
        controller.ChangeMusicVolume(1, 0.7f, 0);
        VolumeLevels.kMusicEnabled = true;
        Steps(20);
        Assert.Equal("second", source.Clip!.Name);
        Assert.Equal(0.7f, Heard, 3);
    }

    /// <summary>
    /// With 0 the pause comes before the track has run a single step, with 3 while it is already
    /// sounding.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void A_new_clip_plays_on_a_paused_track(int stepsBeforePause)
    {
        controller.PlayMusic(Clip(100), 0, 4);
        Steps(stepsBeforePause);
        controller.PauseMusic(4, 0.1f);
        Steps(10);
        var source = controller.PlayMusic(Clip(100, "next"), 0, 4)!;
        Steps(5);
        Assert.Equal(1, Heard, 3);
        Assert.Equal("next", source.Clip!.Name);
    }

    [Fact]
    public void Resuming_during_the_fade_of_a_pause_keeps_the_track_playing()
    {
        controller.PlayMusic(Clip(100), 0, 4);
        Steps(3);
        controller.PauseMusic(4, 0.2f);
        Steps(3);
        controller.ResumeMusic(4, 0.1f);
        // Twenty steps outlast the 0.2 s pause fade, so a pause that was still pending would have
        // silenced the track by now.
        Steps(20);
        Assert.Equal(1, Heard, 3);
    }

    [Fact]
    public void Tracks_pause_resume_and_stop()
    {
        controller.PlayMusic(Clip(100), 0, 4);
        Steps(3);
        controller.PauseMusic(4, 0.1f);
        Steps(10);
        Assert.False(controller.IsMusicPlaying(4));
        controller.ResumeMusic(4, 0);
        Steps(2);
        Assert.True(controller.IsMusicPlaying(4));
        controller.StopMusic(4, 0.1f);
        // A track that is fading out still counts as playing until its fade is over.
        Assert.True(controller.IsMusicPlaying(4));
        Steps(10);
        Assert.False(controller.IsMusicPlaying(4));
        Assert.Empty(Complaints);
        // Music track 5 is refused with null, while ambience track 1 is accepted; the two calls
        // together leave one complaint.
        Assert.Null(controller.PlayMusic(Clip(), 0, 5));
        Assert.NotNull(controller.PlayAmbience(Clip(), 0, 1));
        Assert.Single(Complaints);
    }

    [Fact]
    public void A_dedicated_host_plays_nothing_and_does_not_complain()
    {
        controller.Destroy();
        // The flag is set before the component is added, so the new controller is created in
        // dedicated mode.
        NetworkBootstrapper.IsDedicatedServer = true;
        var host = new GameObject("dedicated").Add<AudioController>();
        Assert.Null(host.PlayAmbience(Clip(), 0, 1));
        Assert.Null(host.Play3DAt(Clip(), Vector3.Zero));
        Steps(2);
    }

    [Fact]
    public void A_missing_audio_config_does_not_block_loading()
    {
        Expect("Core/Audio/");
        Expect("Couldn't load");
        var loader = new GameObject("tables").Add<AudioResourceLoader>();
        Steps(5);
        // A failed load has to report itself as finished as well as faulty, or whoever waits for
        // the loader would wait forever.
        Assert.True(loader.HasFinishedAsyncLoading() && loader.HasErrors());
    }
}
