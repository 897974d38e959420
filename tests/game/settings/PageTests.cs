using Audio;
using KZ.Core;
using KZ.Input;
using LV.CorePlatform.Utils;
using LV.CorePlatform.Utils.Data;

namespace Tests.game.settings;

public sealed class PageTests : SettingsTest
{
    /// <summary>Something of every page, as the game uses it.</summary>
    static string Live => string.Join(' ', Languages.Selected!.Code, Global.Instance.UIManager!.PingUISetting, Global.Instance.UIManager.SpectatingUI,
        PictureSettings.SunShadowSize, VolumeLevels.kMusicVolume, EngineInputSystemManager.Instance.GetVibrationEnabled(), EngineInputSystemManager.Instance.GetMapLayout());

    static void UntilVolumesAreUp() => Seconds(3);

    static bool Says(string text) => Page.Transform.GetAllInChildren<Label>().Exists(label => label.Text == text);

    [Fact]
    public void A_page_says_that_it_has_saved_once_it_has_and_never_when_the_disk_refuses()
    {
        Expect("could not be saved");
        Press("Settings SETTINGS_APPLY");
        Assert.True(Says("Saved."));
        if (Directory.Exists(Storage.UsualDirectory)) Directory.Delete(Storage.UsualDirectory, recursive: true);
        File.WriteAllText(Storage.UsualDirectory.TrimEnd('/'), "");
        StepLeft("SETTINGS_PING");
        Row("SETTINGS_APPLY").Select();
        Frames(2);
        Hands.Push(GamepadButton.South);
        Until(static () => Says("Saved.") || Says("Not saved."));
        Assert.True(Says("Not saved."));
    }

    [Theory]
    [InlineData("Settings", "SETTINGS_LANGUAGE")]
    [InlineData("Settings Graphics", "SETTINGS_SHADOWS")]
    [InlineData("Settings SETTINGS_SOUND", "SETTINGS_MUSIC")]
    [InlineData("Settings Input", "SETTINGS_RUMBLE")]
    [InlineData("Settings Input", "SETTINGS_MAP")]
    public void A_change_acts_at_once_and_stays_only_when_applied_or_kept(string way, string row)
    {
        UntilVolumesAreUp();
        var first = Live;
        Press(way);
        StepLeft(row);
        var changed = Live;
        Assert.NotEqual(first, changed);
        Press("SETTINGS_UNDO");
        Assert.Equal(first, Live);

        // Undo has put the row back too, or this step would lead elsewhere.
        StepLeft(row);
        Assert.Equal(changed, Live);
        // Cancel leads back to the page; only "Undo" undoes.
        var page = Page;
        foreach (var asks in (bool[])[true, false, true])
        {
            Push(GamepadButton.East);
            Assert.Equal((asks, changed, page), (Asks, Live, Page));
        }
        Push(GamepadButton.DpadRight);
        Push(GamepadButton.South);
        Assert.Equal(first, Live);
        Assert.True(EventSystem.Current!.Selected.Live()?.Transform.IsBelow(Page.Transform), "Nothing is selected on the page before.");

        Press(way.Split(' ')[^1]);
        StepLeft(row);
        Push(GamepadButton.East);
        Push(GamepadButton.South);
        Assert.Equal(changed, Live);
        StartAgain();
        UntilVolumesAreUp();
        Assert.Equal(changed, Live);

        Press(way);
        StepLeft(row);
        Press("SETTINGS_APPLY");
        var applied = Live;
        Push(GamepadButton.East);
        Assert.Equal((false, applied), (Asks, Live));
    }

    [Fact]
    public void Going_on_from_a_changed_page_asks_and_reset_everything_holds_over_a_restart()
    {
        UntilVolumesAreUp();
        var first = Live;
        Press("Settings");
        StepLeft("SETTINGS_PING");
        StepLeft("SETTINGS_SPECTATING");
        Press("SETTINGS_UNDO");
        Assert.Equal(("When it lags", "On"), (Shown("SETTINGS_PING"), Shown("SETTINGS_SPECTATING")));
        StepLeft("SETTINGS_PING");
        StepLeft("SETTINGS_SPECTATING");
        foreach (var (page, row) in new[] { ("Graphics", "SHADOWS"), ("SETTINGS_SOUND", "MUSIC"), ("Input", "RUMBLE"), ("Input", "MAP") })
        {
            Press(page);
            Assert.Equal(page == "Graphics", Asks);
            if (Asks) Push(GamepadButton.South);
            StepLeft("SETTINGS_" + row);
            Press("SETTINGS_APPLY");
            Push(GamepadButton.East);
        }
        Assert.Equal("en 0 False 1024 0.95 False 2", Live);
        Press("SETTINGS_RESET");
        Push(GamepadButton.South);
        Assert.Equal("en 0 False 1024 0.95 False 2", Live);
        Press("SETTINGS_RESET");
        Push(GamepadButton.DpadLeft);
        Push(GamepadButton.South);
        Assert.Equal(first, Live);
        StartAgain();
        UntilVolumesAreUp();
        Assert.Equal(first, Live);
    }

    [Fact]
    public void The_language_row_names_its_language_after_a_change_and_on_coming_back()
    {
        Press("Settings SETTINGS_SOUND");
        Push(GamepadButton.East);
        Assert.Equal("English", Shown("SETTINGS_LANGUAGE"));
        Languages.Selected = Languages.Available.First(static locale => locale.Code == "de-DE");
        Settle();
        Assert.Equal("Deutsch", Shown("SETTINGS_LANGUAGE"));
    }

    [Fact]
    public void Looking_at_every_page_changes_nothing_and_writes_no_file()
    {
        UntilVolumesAreUp();
        VolumeLevels.kMusicVolume = 0.53f;
        var (live, files) = (Live, Files());
        foreach (var way in (string[])["", " Graphics", " SETTINGS_SOUND", " Input SETTINGS_BUTTONS"])
        {
            Press("Settings" + way);
            while (Page.Name != "Main")
            {
                Push(GamepadButton.East);
                Assert.False(Asks);
            }
        }
        Assert.Equal((live, files), (Live, Files()));

        static string Files() => string.Join(' ', Directory.GetFiles(Application.UserFolder, "*", SearchOption.AllDirectories)
            .Select(static file => $"{file} {File.GetLastWriteTimeUtc(file).Ticks}"));
    }

    [Fact]
    public void The_frame_cap_can_be_changed_within_a_preset_and_other_changes_show_as_custom()
    {
        Press("Settings Graphics");
        StepLeft("SETTINGS_QUALITY", times: 9);
        Assert.Equal("Lowest", Shown("SETTINGS_QUALITY"));
        Press("SETTINGS_UNDO");
        StepLeft("SETTINGS_CAP");
        Assert.Equal((240, "High"), (Application.FrameCap, Shown("SETTINGS_QUALITY")));
        StepLeft("SETTINGS_VSYNC");
        Assert.Equal((false, "Custom"), (Window.VerticalSync, Shown("SETTINGS_QUALITY")));
        Press("SETTINGS_QUALITY");
        Assert.Equal("Custom", Shown("SETTINGS_QUALITY"));
        Press("SETTINGS_APPLY");
        StartAgain();
        Assert.Equal((240, false), (Application.FrameCap, Window.VerticalSync));
        StartAgain(null, "-fpscap", "144");
        Assert.Equal(144, Application.FrameCap);
        Expect("-fpscap needs a number");
        StartAgain(null, "-fpscap", "none");
        Assert.Equal(240, Application.FrameCap);
        Assert.NotEmpty(Complaints);
    }

    [Fact]
    public void Whatever_a_monkey_does_on_every_page_its_files_start_the_game_again()
    {
        Expect("onDeviceChange");
        string[] ways = ["", " Graphics", " SETTINGS_SOUND", " Input", " Input SETTINGS_BUTTONS"];
        foreach (var (seed, way) in ways.Index())
        {
            Press("Settings" + way);
            // Otherwise the monkey would soon leave the page.
            Page.cancelEvent.RemoveAll();
            var monkey = new ui.Monkey(Hands, seed);
            monkey.Mishaps.Add(Find.First<KZ.UI.Utils.Settings.ApplyInfo>()!.Apply);
            monkey.Play(20);
            StartAgain();
        }
    }

    [Theory]
    [InlineData("", "", 0, "Graphics.broken.json")]
    [InlineData("""{"Fullscreen":tr""", @"Input\\InputVersion|1|Input\\Gamepad\0|{""bindings"":[{", 0, "Graphics.broken.json")]
    [InlineData("\u0007\ud800?", "a|b|\ud800", 0, "Graphics.broken.json Input.broken.txt")]
    [InlineData("null", @"Input\\InputVersion|x|Input\use vibration|no|Input\map layout|-7", 1, "Graphics.broken.json")]
    [InlineData("""{"ScreenWidth":-5,"Graphics":{"Shadows":99,"FramerateCap":1,"TextureQuality":-1}}""", @"Input\map layout|99", 0, "")]
    [InlineData("""{"Fullscreen":true,"Graphics":null}""", "", 0, "")]
    public void Damaged_files_give_a_playable_game_a_copy_and_at_most_a_line_each(string graphics, string input, int oddBytes, string copies)
    {
        Expect("[GRAPHICS] System load fail");
        Expect("[INPUT] LoadBinding");
        Expect("KeyValueFileIO");
        StartAgain(() =>
        {
            Directory.CreateDirectory(Storage.UsualDirectory);
            File.WriteAllBytes(Saved(GraphicsManager.FileName), [.. TextBytes.Of(graphics), .. new byte[oddBytes]]);
            File.WriteAllBytes(Saved(InputUserDataStorage.kInputFilename), TextBytes.Of(input));
        });
        Press("Settings Input");
        Assert.Equal(("On", "ABXY"), (Shown("SETTINGS_RUMBLE"), Shown("SETTINGS_MAP")));
        Push(GamepadButton.East);
        Press("Graphics");
        Assert.Equal("Medium", Shown("SETTINGS_SHADOWS"));
        Assert.Equal((2048, 0, 0), (PictureSettings.SunShadowSize, PictureSettings.MipsSkipped, Application.FrameCap));
        Assert.Equal(copies, string.Join(' ', Directory.GetFiles(Storage.UsualDirectory, "*.broken.*").Select(Path.GetFileName).Order()));
        Assert.InRange(Complaints.Count(static line => line.Contains("[GRAPHICS]")), 0, 1);
        Assert.InRange(Complaints.Count(static line => line.Contains("[INPUT]") || line.Contains("KeyValueFileIO")), 0, 1);
    }
}
