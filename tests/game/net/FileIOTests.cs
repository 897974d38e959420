/*
 * Checks which source a text comes from, the copy in the user's folder or the built-in asset, and
 * which loader leaves such a copy behind.
 */
using KZ.Core;
using Skein.Utils;

namespace Tests.game.net;

public sealed class FileIOTests : EngineTest
{
    [Fact]
    public void The_users_copy_wins_over_the_built_in_text_and_only_configurations_get_a_copy()
    {
        BuiltIn.Register("Config/Rules/config", static () => new TextAsset("built in"));
        BuiltIn.Register("Notes", static () => new TextAsset("notes"));
        Assert.Equal("built in", FileIO.LoadConfigStringFromFileWithKey("Rules"));
        Assert.Equal("built in", File.ReadAllText(FileIO.GetPersistentPathFromKey("Rules")));
        Assert.Equal("notes", FileIO.LoadStringFromNonConfigFileWithKey("Notes"));
        Assert.False(File.Exists(FileIO.GetPersistentPathFromKey("Notes")));

        foreach (var key in new[] { "Rules", "Notes" }) FileIO.SaveStringToDataPath("mine", key);
        Assert.Equal("mine", FileIO.LoadConfigStringFromFileWithKey("Rules"));
        Assert.Equal("mine", FileIO.LoadStringFromNonConfigFileWithKey("Notes"));
        // This loader passes over the user's copy: the key that has just given "mine" gives the
        // built-in text again.
        Assert.Equal("notes", FileIO.LoadStringFromFileAtPath("Notes"));

        // A missing asset gives an empty text and a complaint, not an exception.
        Assert.Equal("", FileIO.LoadStringFromFileAtPath("Nowhere"));
        Assert.Contains("[FileIO] Could not load file at Nowhere", Complaints);
    }
}
