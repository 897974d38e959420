using Audio;
using KZ.App;

namespace Tests.game.settings;

/// <summary>With a window, though nothing is drawn: without one there is no music.</summary>
public sealed class VolumeTests() : SettingsTest(GameStart.Options("-nointro") with { Offscreen = true, Width = 320, Height = 180 })
{
    [Fact]
    public void Every_slider_turns_its_own_kind_of_sound_down_and_music_comes_back()
    {
        (string Row, VolumeLevels.SoundType Kind)[] kinds =
        [
            ("SETTINGS_MENUS", VolumeLevels.SoundType.Interface), ("SETTINGS_VOICES", VolumeLevels.SoundType.Vocal),
            ("SETTINGS_BUMPS", VolumeLevels.SoundType.SFX), ("SETTINGS_AMBIENCE", VolumeLevels.SoundType.Ambience),
        ];
        // A level that never swings, so that it can be told from whatever else is heard.
        var steady = new AudioClip("steady", [.. Enumerable.Repeat(0.2f, Sound.Rate)]);
        Press("Settings SETTINGS_SOUND");
        foreach (var (row, _) in kinds.Append(("SETTINGS_MASTER", default)))
            foreach (var percent in (int[])[50, 0, 100])
            {
                Set(row, percent);
                foreach (var (own, kind) in kinds)
                {
                    AudioController.Instance.Play2D(steady, kind);
                    var heard = Hear(static sample => sample) / 0.2;
                    AudioController.Instance.StopClip(steady);
                    Assert.Equal(row == own || row == "SETTINGS_MASTER" ? percent / 100.0 : 1, heard, 0.05);
                }
            }

        foreach (var (row, _) in kinds) Set(row, 0);
        Set("SETTINGS_MUSIC", 0);
        Assert.Equal(0, Hear(Math.Abs));
        Set("SETTINGS_MUSIC", 100);
        // A worker renders the tune in real time, while the test steps the game's.
        Assert.True(SpinWait.SpinUntil(static () => Find.All<AudioSource>().TrueForAll(static source => source.Clip.Live()?.Samples.Length != 0), 60_000));
        // The tune has rests.
        Assert.Contains(Enumerable.Range(0, 20), _ => Hear(Math.Abs) > 0.002);

        static void Set(string row, int percent)
        {
            Row(row).Get<KZ.UI.IntSliderOptionHandler>()!.SetValue(percent);
            Seconds(2);
        }

        static double Hear(Func<float, float> measure)
        {
            Steps(4);
            return Enumerable.Range(0, 25).Average(_ =>
            {
                Steps(1);
                return Sound.LastFrame.ToArray().Average(measure);
            });
        }
    }
}
