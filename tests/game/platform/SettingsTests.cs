using System.Text;
using System.Text.Json.Nodes;
using KZ.Data;

namespace Tests.game.platform;

public class SettingsTests : PlatformTest
{
    [Fact]
    public void A_first_start_has_defaults_to_save()
    {
        Assert.Equal((1, 0), (PrefManager.Read("PrefsVersion", 9), PrefManager.Read(@"Voip\Mute", 9)));
        Assert.True(PrefManager.Dirty);
        StartAgain();
        Assert.False(PrefManager.Dirty);
    }

    [Fact]
    public void Values_read_the_same_before_and_after_a_restart()
    {
        PrefManager.Write(@"Audio\masterVolume", 0.1f);
        PrefManager.Write(@"Audio\ambianceVolume", 1);
        PrefManager.Write(@"UI\Name", "Zoë");
        PrefManager.Write(@"GameSetup\Local", new JsonObject { ["Mode"] = "rumble", ["Private"] = true, ["Score"] = 5 });
        Check();
        StartAgain();
        Check();

        static void Check()
        {
            Assert.Equal(0.1f, PrefManager.Read(@"Audio\masterVolume", 9f));
            Assert.Equal(1f, PrefManager.Read(@"Audio\ambianceVolume", 9f));
            Assert.Equal(7, PrefManager.Read(@"Audio\masterVolume", 7));
            Assert.Equal("Zoë", PrefManager.Read(@"UI\Name", ""));
            Assert.Equal(3, PrefManager.Read(@"UI\Name", 3));
            Assert.Equal(3, PrefManager.Read(@"UI\Name\Further", 3));
            Assert.True(PrefManager.Read(@"GameSetup\Local\Private", false));
            Assert.Equal(5f, PrefManager.Read(@"GameSetup\Local\Score", 9f));
            Assert.Equal("rumble", (string?)PrefManager.Read(@"GameSetup\Local")!["Mode"]);
            Assert.False(PrefManager.HasKey(@"Audio\None\masterVolume"));
            Assert.False(PrefManager.HasKey(@"Audio\None"));
        }
    }

    [Fact]
    public void Numbers_that_are_not_finite_are_refused()
    {
        Assert.False(PrefManager.Write(@"Audio\masterVolume", float.NaN));
        Assert.False(PrefManager.Write("Setup", new JsonObject { ["Score"] = float.PositiveInfinity }));
        PrefManager.SaveData();
        Assert.False(PrefManager.Dirty);
        Assert.False(PrefManager.HasKey(@"Audio\masterVolume"));
    }

    [Fact]
    public void Unsaved_settings_outlive_a_load()
    {
        PrefManager.Write(@"UI\statusBars", 0);
        var loads = 0;
        PrefManager.OnLoadComplete += () => loads++;
        Manager.LoadSavedData();
        Until(() => loads == 1);
        Assert.Equal(0, PrefManager.Read(@"UI\statusBars", 1));
        PrefManager.DeleteKey(@"UI\statusBars");
        StartAgain();
        Assert.Equal(1, PrefManager.Read(@"UI\statusBars", 1));
    }

    [Theory]
    [InlineData("""{ "Audio": { "masterVol""")]
    [InlineData("")]
    [InlineData("\0\0\0\0\0\0")]
    [InlineData("""{ "A": 1, "A": 2 }""")]
    [InlineData("""{ "B": { "A": 1, "A": 2 } }""")]
    [InlineData("[1, 2]")]
    [InlineData("null")]
    [InlineData("""{ "Name": "\ud800" }""")]
    [InlineData("""{ "B": { "\ud800": 1 } }""")]
    public void A_damaged_file_is_kept_aside_and_the_defaults_hold(string damaged)
    {
        Replace(damaged);
        Assert.Equal(1, PrefManager.Read("PrefsVersion", 9));
        Assert.Equal(Encoding.Unicode.GetBytes(damaged), File.ReadAllBytes(Path.Combine(Saves, "Settings.broken.txt")));
        Assert.Single(Complaints, static line => line.StartsWith("The settings could not be read"));
        PrefManager.Write("A", 3);
        StartAgain();
        Assert.Equal(3, PrefManager.Read("A", 9));
    }

    [Fact]
    public void What_a_player_writes_into_the_file_holds_however_the_editor_saves_it()
    {
        foreach (var encoding in (Encoding[])[Encoding.Unicode, Encoding.UTF8, new UTF8Encoding(encoderShouldEmitUTF8Identifier: false)])
        {
            Replace([.. encoding.GetPreamble(), .. encoding.GetBytes($$"""{ "Name": "Zoë {{encoding}}" }""")]);
            Assert.Equal($"Zoë {encoding}", PrefManager.Read("Name", ""));
        }
    }

    [Fact]
    public void A_file_of_random_bytes_never_stops_the_load()
    {
        Expect("The settings could not be read");
        for (var seed = 0; seed < 20; seed++)
        {
            var bytes = new byte[400 + seed];
            new Random(seed).NextBytes(bytes);
            Replace(bytes);
            Assert.Equal(1, PrefManager.Read("PrefsVersion", 9));
            Assert.Equal(bytes, File.ReadAllBytes(Path.Combine(Saves, "Settings.broken.txt")));
        }
    }

    [Fact]
    public void A_damaged_file_that_cannot_be_copied_is_left_alone()
    {
        Expect("No copy could be kept");
        Directory.CreateDirectory(Path.Combine(Saves, "Settings.broken.txt"));
        Replace("{ damaged");
        PrefManager.Write("A", 3);
        Manager.Save("other", "saved");
        StartAgain();
        Assert.Equal("{ damaged", File.ReadAllText(Path.Combine(Saves, "Settings.txt"), Encoding.Unicode));
        Assert.True(File.Exists(Path.Combine(Saves, "other")));
        Assert.DoesNotContain(Complaints, static line => line.Contains("A copy is kept"));
        Assert.Contains(Complaints, static line => line.Contains("left alone"));
    }

    [Fact]
    public void Other_files_are_saved_at_the_end_when_the_settings_cannot_be_printed()
    {
        Expect("infinity");
        PrefManager.Write(@"Audio\masterVolume", 1);
        PrefManager.Read("Audio")!["musicVolume"] = float.NaN;
        Manager.Save("other", "saved");
        StartAgain();
        Assert.True(File.Exists(Path.Combine(Saves, "other")));
    }

    [Fact]
    public void Good_values_survive_beside_wrong_ones()
    {
        Replace("""{ "PrefsVersion": 7, "Audio": { "masterVolume": "loud", "musicVolume": 1e40, "sfxVolume": 0.5 }, "UI": 5, "Mode": 3000000000 }""");
        Assert.Equal(1f, PrefManager.Read(@"Audio\masterVolume", 1f));
        Assert.Equal(1f, PrefManager.Read(@"Audio\musicVolume", 1f));
        Assert.Equal(0.5f, PrefManager.Read(@"Audio\sfxVolume", 1f));
        Assert.Equal(2, PrefManager.Read("Mode", 2));
        Assert.Equal(1, PrefManager.Read(@"UI\statusBars", 1));
        Assert.False(PrefManager.Dirty);
        Assert.True(PrefManager.Write(@"UI\statusBars", 0));
        Assert.Equal(0, PrefManager.Read(@"UI\statusBars", 1));
    }

    /// <summary>Starts the game with another settings file.</summary>
    void Replace(string text) => Replace(Encoding.Unicode.GetBytes(text));

    void Replace(byte[] bytes)
    {
        PrefManager.SaveData();
        SaveNow();
        File.WriteAllBytes(Path.Combine(Saves, "Settings.txt"), bytes);
        StartAgain();
    }
}
