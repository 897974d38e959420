/*
 * Checks how the version control helpers start outside programs, pass arguments and read answers.
 * A fake program is linked under the names of the clients, and PATH is narrowed to its folder.
 * Environment variables tell it how to behave, through Does, and where to record its call, which
 * Recorded reads back. These settings belong to the whole process, so Dispose restores PATH and
 * the working folder.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text.Json;
using KZ.Core;
using Lumbervane.Common;

namespace Tests.game.debug;

/// <summary>With a fake program on PATH under the names of both clients, and nothing else.</summary>
public sealed class OutsideProgramTests : EngineTest
{
    /// <summary>
    /// Field initialisers run before the constructor body, so this is the PATH from before it was
    /// narrowed.
    /// </summary>
    readonly string? path = Environment.GetEnvironmentVariable("PATH");
    readonly string workingFolder = Environment.CurrentDirectory, folder;

    public OutsideProgramTests() : base(new EngineOptions { Headless = true, StaticResets = GameHooks.StaticResets })
    {
        folder = Directory.CreateDirectory(Path.Combine(Application.UserFolder, "programs")).FullName;
        foreach (var name in (string[])["svn", "tortoiseproc", "script.bat"])
            File.CreateSymbolicLink(Path.Combine(folder, name), Path.Combine(AppContext.BaseDirectory, "FakeClient"));
        Set("PATH", folder);
        // With PATH narrowed, the fake program must be told where .NET is: its root lies three
        // folders above the runtime's own.
        Set("DOTNET_ROOT", Path.GetFullPath("../../..", RuntimeEnvironment.GetRuntimeDirectory()));
        Set("FAKE_CLIENT_RECORD", Record);
        Does("");
    }

    string Record => Path.Combine(folder, "record");
    string[] Recorded => JsonSerializer.Deserialize<string[]>(File.ReadAllText(Record))!;
    /// <summary>
    /// The first recorded item is the process id, which the time-out test uses; the arguments
    /// follow.
    /// </summary>
    string[] Arguments => Recorded[1..];

    static void Set(string variable, string? value) => Environment.SetEnvironmentVariable(variable, value);
    static void Does(string what) => Set("FAKE_CLIENT_DOES", what);

    public override void Dispose()
    {
        Set("PATH", path);
        Environment.CurrentDirectory = workingFolder;
        base.Dispose();
    }

    [Fact]
    public void Each_path_arrives_as_one_argument_whatever_it_holds()
    {
        var planted = Path.Combine(folder, "planted");
        string[] paths = ["two words", "\"quoted\\\"", $"a; > {planted}", $"$(> {planted})", "line\nbreak", "--force"];
        SVN.Lock(paths);
        // The "--" keeps the path "--force" from being taken for an option.
        Assert.Equal(["lock", "--", .. paths], Arguments);
        TortoiseSVN.Unlock(paths);
        Assert.Equal(["/command:unlock", "/path:" + string.Join('*', paths)], Arguments);
        SVN.RunSVNCommand("status", $"\"two words\" > {planted}", 60_000);
        // The command line is split at spaces outside quotes, and no shell sees it: ">" arrives as
        // a plain argument and the planted file is not created.
        Assert.Equal(["status", "two words", ">", planted], Arguments);
        Assert.False(File.Exists(planted));
    }

    [Fact]
    public void A_path_that_would_become_two_and_a_batch_file_are_refused()
    {
        Expect("would take it for two");
        Expect("Batch files");
        // Paths are joined with "*" into one argument, so "a*b" would arrive as two paths.
        TortoiseSVN.Lock(["a*b"]);
        Assert.False(ShellCommand.ExecuteASync("script.bat", ["a"]));
        Assert.False(File.Exists(Record));
    }

    [Fact]
    public void An_answer_is_read_by_its_keys_and_a_failed_run_leaves_the_defaults()
    {
        // The first Path wins, the line without a colon is skipped, "many" leaves the revision at
        // its default, and the date keeps its own colons.
        Does("Path: a b\r\nno key\nPath: again\nRevision: many\nLast Changed Rev: 7\nLast Changed Date: 2020-01-02 03:04:05\n");
        Assert.Equal(new SVN.Info { path = "a b", lastChangedRevision = 7, lastChangedDate = "2020-01-02 03:04:05" }, SVN.GetInfo("a b"));
        Assert.Equal(("many", true), (SVN.SVNInfo()["Revision"], SVN.NeedsLock("a b")));
        Does("fail");
        Assert.Equal((new SVN.Info(), false), (SVN.GetInfo("a b"), SVN.NeedsLock("a b")));
    }

    [Fact]
    public void A_megabyte_on_both_streams_blocks_nobody()
    {
        // Both streams must be drained at the same time: a child blocks once a pipe is full, while
        // its parent would wait for the other.
        Does("flood");
        Assert.Equal(1 << 20, SVN.RunSVNCommand("log", "", 60_000)?.Length);
    }

    [Fact]
    public void A_hanging_child_is_gone_after_the_time_out_and_nobody_waits_for_one_that_was_only_started()
    {
        Does("hang");
        // A busy machine may need more than the first time-out to start it.
        for (var timeout = 500; !File.Exists(Record); timeout *= 2) Assert.Null(SVN.RunSVNCommand("update", "", timeout));
        // GetProcessById throws when no such process runs, which proves that the child was ended
        // and not just abandoned.
        Assert.Throws<ArgumentException>(() => Process.GetProcessById(int.Parse(Recorded[0])));

        // Without this the wait below would be satisfied by the record of the earlier child.
        File.Delete(Record);
        TortoiseSVN.Log(["a"]);
        Assert.True(SpinWait.SpinUntil(() => File.Exists(Record), 60_000));
        using var child = Process.GetProcessById(int.Parse(Recorded[0]));
        child.Kill();
    }

    [Fact]
    public void A_program_in_the_working_folder_is_as_good_as_missing()
    {
        Assert.True(TortoiseSVN.supported);
        Environment.CurrentDirectory = folder;
        // An empty entry and "." can both stand for the working folder, where the fake svn lies;
        // neither may lead to it.
        Set("PATH", $"{Path.PathSeparator}.");
        Assert.Equal((false, "", false), (SVN.supported, ShellCommand.ExecuteSyncNoException("svn", ""), ShellCommand.Exists("svn", true)));
        Assert.Empty(Complaints);

        Expect("Exception when running");
        Assert.Equal((null, ""), (SVN.Delete(["a"]), ShellCommand.ExecuteSync("svn", "")));
        Set("PATH", null);
        // With no PATH at all the lookup itself fails. It complains under the name "where", and
        // the answer is then true.
        Assert.True(ShellCommand.Exists("svn", true));
        Assert.Equal(["delete", "svn", "where"], Complaints.Select(static line => line.Split('"')[1]));
        Assert.False(File.Exists(Record));
    }
}
