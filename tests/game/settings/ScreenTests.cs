/*
 * Checks the window's size and mode against display and stored settings, and the measurements of
 * screen-space reflections. The window test writes a settings file, closes the engine and starts
 * it again on the same user folder, then looks both right after the start and once the game is
 * done loading. The reflection test only calls Measure.
 */
using KZ.App;
using LV.CorePlatform.Utils;
using LV.CorePlatform.Utils.Data;

namespace Tests.game.settings;

public sealed class ScreenTests() : GameTest(GameStart.WithoutMenu("-headless"), boot: false)
{
    /// <summary>
    /// With nothing stored, 2560x1440 gets 1920x1080 full screen, but 2560x1600, which has another
    /// shape, gets that size in a window. A stored size opens a window: 3840x2160 is cut to the
    /// display's 1920x1080, and unusable numbers give 1024x768.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, null, "1920x1080 True")]
    [InlineData(2560, 1440, null, "1920x1080 True")]
    [InlineData(2560, 1600, null, "1920x1080 False")]
    [InlineData(2560, 1080, null, "2560x1080 True")]
    [InlineData(1920, 1080, "1111,777", "1111x777 False")]
    [InlineData(1920, 1080, "3840,2160", "1920x1080 False")]
    [InlineData(1920, 1080, "0,-2147483648", "1024x768 False")]
    public void The_window_has_its_size_before_the_first_frame(int wide, int high, string? stored, string expected)
    {
        Directory.CreateDirectory(Storage.UsualDirectory);
        // Without a stored size the pattern doesn't match and no file is written.
        if (stored?.Split(',') is [var width, var height])
            File.WriteAllBytes(Storage.UsualDirectory + GraphicsManager.FileName,
                TextBytes.Of($$"""{"ScreenWidth":{{width}},"ScreenHeight":{{height}},"Graphics":{ } }"""));
        var options = GameStart.WithoutMenu("-headless", "-userfolder", Application.UserFolder);
        Engine.Close();
        Engine.Start(options with { FollowsSettings = true, Display = new DisplayMode(wide, high, 60) });
        Assert.Equal(expected, Now());
        Until(static () => GameStart.Done);
        Assert.Equal(expected, Now());

        static string Now() => $"{Window.Width}x{Window.Height} {Window.Fullscreen}";
    }

    /// <summary>
    /// In these rows the levels are the size's power of two less 3: 512 is 2 to the 9th and has 6.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, ScreenSpaceReflections.ScreenSpaceReflectionPreset.Medium, 512, 6)]
    [InlineData(1280, 720, ScreenSpaceReflections.ScreenSpaceReflectionPreset.Overkill, 1024, 7)]
    [InlineData(30, 17, ScreenSpaceReflections.ScreenSpaceReflectionPreset.Ultra, 16, 1)]
    public void Reflections_are_worked_out_in_a_square_that_follows_preset_and_picture(
        int width, int height, ScreenSpaceReflections.ScreenSpaceReflectionPreset preset, int size, int levels) =>
        Assert.Equal((size, levels),
            ScreenSpaceReflections.RenderReflections.Measure(width, height, new ScreenSpaceReflections { preset = preset }.Quality.downsampling));
}
