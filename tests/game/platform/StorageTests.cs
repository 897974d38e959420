using System.Text;
using LV.CorePlatform;
using LV.CorePlatform.None.Client;

namespace Tests.game.platform;

public class StorageTests : PlatformTest
{
    [Fact]
    public void Whatever_a_text_holds_is_there_at_the_next_start()
    {
        const string text = "Zoë 😀 \uD800 alone\0";
        SaveNow("Input.txt", text);
        Assert.Equal(text.Length * 2, new FileInfo(Path.Combine(Saves, "Input.txt")).Length);
        StartAgain();
        Assert.Equal(text, Text("Input.txt"));
    }

    [Fact]
    public void Only_changed_files_are_written_and_empty_ones_go()
    {
        var written = new List<string>();
        PlatformEvents.OnSaveLocalFilesCompleteEvent += files => written.Add(string.Join(' ', files));
        SaveNow("Input.txt", "one");
        SaveNow("Input.txt", "one");
        SaveNow("Input.txt", "");
        Assert.Equal(["Input.txt", "", "Input.txt"], written);
        Assert.False(File.Exists(Path.Combine(Saves, "Input.txt")));
        Assert.Null(Text("Input.txt"));
        Assert.DoesNotContain(Complaints, static line => line.Contains("[STORAGE]"));
    }

    [Fact]
    public void An_empty_text_deletes_a_file_that_is_not_in_memory()
    {
        SaveNow("extra.txt", "one");
        StartAgain();
        Assert.Null(Text("extra.txt"));
        SaveNow("extra.txt", "");
        Assert.False(File.Exists(Path.Combine(Saves, "extra.txt")));
    }

    [Fact]
    public void What_changes_while_a_pass_writes_is_saved_later()
    {
        Manager.Save("Input.txt", "old");
        PlatformEvents.OnSaveLocalStartedEvent += static () => Manager.Save("costumes.dat", "also in");
        Manager.SendSavedData();
        Assert.True(Manager.IsLocalSaving);
        Assert.True(Manager.Save("Input.txt", "new"));
        Assert.Equal("new", Text("Input.txt"));
        Until(static () => Storage.IsReady);
        Assert.Equal("old", OnDisk("Input.txt"));
        Assert.Equal("also in", OnDisk("costumes.dat"));
        StartAgain();
        Assert.Equal("new", Text("Input.txt"));
    }

    [Fact]
    public void A_change_just_before_the_end_is_kept()
    {
        Manager.Save("Input.txt", "first");
        Manager.SendSavedData();
        Manager.Save("Graphics.json", "last");
        KZ.Data.PrefManager.Write(@"Audio\masterVolume", 0.25f);
        StartAgain();
        Assert.Equal("first", Text("Input.txt"));
        Assert.Equal("last", Text("Graphics.json"));
        Assert.Equal(0.25f, KZ.Data.PrefManager.Read(@"Audio\masterVolume", 1f));
    }

    [Fact]
    public void A_save_waits_behind_a_load_and_a_load_behind_a_save()
    {
        var order = new List<string>();
        PlatformEvents.OnSaveLocalCompleteEvent += () => order.Add("saved");
        PlatformEvents.OnLoadLocalFilesCompleteEvent += files => order.Add("loaded " + string.Join(' ', files));
        SaveNow("Input.txt", "disk");
        order.Clear();

        Manager.LoadSavedData(["Input.txt", "missing"]);
        Assert.Equal(0, Manager.Load("Input.txt", out string? _));
        Assert.True(Manager.Save("Input.txt", "memory"));
        Manager.LoadSavedData(["costumes.dat"]);
        Manager.LoadSavedData(["Graphics.json"]);
        Manager.SendSavedData();
        Until(() => order.Count == 3);
        Assert.Equal(["loaded Input.txt missing", "saved", "loaded costumes.dat Graphics.json"], order);
        Assert.Equal("memory", Text("Input.txt"));
        Assert.Equal("memory", OnDisk("Input.txt"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_failed_save_asks_and_the_answer_counts(bool retry)
    {
        Expect("could not be saved");
        Application.CanDraw = true;
        var failed = 0;
        PlatformEvents.OnSaveLoadFailEvent += save => failed += save ? 1 : 0;
        BreakFolder();
        Manager.Save("Input.txt", "kept");
        Manager.SendSavedData();
        Until(static () => Manager.GUIActive);
        Assert.False(Storage.IsReady);

        RepairFolder();
        if (retry)
        {
            Answer(0);
        }
        else
        {
            Answer(1);
            Answer(0);
        }
        Until(static () => Storage.IsReady);
        Assert.False(Manager.GUIActive);
        Assert.Equal(retry ? 0 : 1, failed);
        if (!retry) SaveNow();
        Assert.Equal("kept", OnDisk("Input.txt"));
    }

    [Fact]
    public void Where_nobody_can_be_asked_a_failed_save_fails_at_once()
    {
        BreakFolder();
        Manager.Save("Input.txt", "kept");
        Manager.SendSavedData();
        Until(static () => Storage.IsReady);
        Assert.Contains(Complaints, static line => line.Contains("\"Input.txt\" could not be saved"));
        RepairFolder();
        SaveNow();
        Assert.Equal("kept", OnDisk("Input.txt"));
    }

    [Fact]
    public void What_could_not_be_read_is_never_written_over_and_hides_no_other_file()
    {
        Directory.CreateDirectory(Path.Combine(Saves, "Graphics.json"));
        SaveNow("Input.txt", "good");
        Manager.ForgetFile("Input.txt");
        Manager.LoadSavedData(["Graphics.json", "Input.txt"]);
        Until(static () => Storage.IsReady);
        Assert.Equal("good", Text("Input.txt"));
        Assert.Contains(Complaints, static line => line.Contains("\"Graphics.json\" could not be read"));
        SaveNow("Input.txt", "defaults");
        Assert.Equal("good", OnDisk("Input.txt"));
    }

    [Fact]
    public void A_forgotten_file_stays_on_the_disk()
    {
        SaveNow("Input.txt", "one");
        Manager.Save("Input.txt", "two");
        Manager.ForgetFile("Input.txt");
        Assert.Null(Text("Input.txt"));
        SaveNow();
        Assert.Equal("one", OnDisk("Input.txt"));
    }

    [Fact]
    public void Killed_while_it_saves_the_game_keeps_whole_files()
    {
        var result = KZ.SaveKiller.Killer.Run(kills: 20);
        Assert.Empty(result.Faults);
        Assert.True(result.Saves >= 20, $"only {result.Saves} saves");
    }

    static void Answer(int option)
    {
        ((NonePlatformManager)Manager).Dialog.ActivateOption(option);
        Frames(1);
    }

    static string OnDisk(string file) => Encoding.Unicode.GetString(File.ReadAllBytes(Path.Combine(Saves, file)));

    static void BreakFolder()
    {
        if (Directory.Exists(Saves)) Directory.Delete(Saves, recursive: true);
        File.WriteAllText(Saves, "");
    }

    static void RepairFolder() => File.Delete(Saves);
}
