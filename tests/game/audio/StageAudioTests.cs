/*
 * Loads made-up stages with audio configurations of their own and checks that mixer groups,
 * snapshots and volumes follow the stage that is loaded. The helper Load registers a stage row,
 * loads it through SceneLoader and waits until it is done, so the checks after it see the new
 * mixer.
 */
using Audio;
using KZ.Content;
using KZ.Core;
using KZ.Data.Loading;

namespace Tests.game.audio;

public class StageAudioTests : GameTest
{
    [Fact]
    public void Sounds_on_each_stages_ambience_group_follow_the_ambience_volume()
    {
        // The saved volumes fade in first.
        Seconds(3);
        (VolumeLevels.kAmbienceVolume, VolumeLevels.kMusicEnabled) = (0.25f, false);
        // The second stage shows that the group lookup moves on to the new mixer instead of
        // keeping the first.
        foreach (var stage in new[] { "Pier", "Weir" })
        {
            var mixer = new AudioMixer(stage, "SFX", "SFX low", "Ambience");
            mixer.AddSnapshot("ASide", 1, 1, 1);
            mixer.AddSnapshot("BSide", 1, 1, 1);
            Load(new SceneAudioConfig(stage) { audioMixer = mixer });
            Assert.Same(mixer.Groups[0], AudioMixerController.Instance.GetMixerGroup(AudioMixerController.MixerGroup.SFX));
            var clip = new AudioClip("clip", [.. Enumerable.Repeat(0.1f, Sound.Rate)]);
            AudioController.Instance.Play2D(clip, mixerGroup: mixer.Groups[2]);
            Steps(2);
            // The clip's 0.1 times the ambience volume of 0.25 gives 0.025. Under the effects
            // volume it would be louder.
            Assert.Equal(0.025f, Sound.LastFrame[^1], 3);
            // The clip lasts a second, so without this it would still sound in the next round and
            // add to that reading.
            AudioController.Instance.StopClip(clip);
            Steps(2);
        }
        AudioMixerController.Instance.TransitionToSnapshot(AudioMixerController.MixerSnapshot.BSide);
        AudioMixerController.Instance.TransitionToSnapshot(AudioMixerController.MixerSnapshot.Drums);
        // The mixers have no Drums snapshot, so the failed transition leaves BSide active and is
        // logged.
        Assert.Equal(AudioMixerController.MixerSnapshot.BSide, AudioMixerController.ActiveSnapshot);
        Assert.Equal(2, Complaints.Count(static line => line.Contains("Couldn't find snapshot with name: Drums")));

        Load(new SceneAudioConfig("Attic"));
        // A stage without a mixer gives null and not a group of the stage before it.
        Assert.Null(AudioMixerController.Instance.GetMixerGroup(AudioMixerController.MixerGroup.SFX));
    }

    [Fact]
    public void A_stages_audio_is_found_by_its_name_in_any_case()
    {
        ((AudioConfig)Resources.Get(AudioResourceLoader.AUDIO_CONFIG_ADDRESS)!).sceneAudioConfigs.Add(new SceneAudioConfig("Pier"));
        Assert.Equal("Pier", AudioResourceLoader.GetLevelData("pIER")!.sceneName);
    }

    static void Load(SceneAudioConfig audio)
    {
        // The name passed to SceneLoader has to be the one registered here, so both are built with
        // the same prefix.
        new StageRow("Test " + audio.sceneName, static () => { }) { Data = () => new SceneData { AudioConfig = audio } }.Register();
        var task = SceneLoader.LoadScene("Test " + audio.sceneName)!;
        Until(() => task.IsDone);
    }
}
