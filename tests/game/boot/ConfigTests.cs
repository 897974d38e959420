/*
 * Restarts the headless game with command line options and map list files, then checks which
 * configuration results, what is logged and which exit code the engine closes with. CheckOptions
 * returns null when the options can be used and otherwise the line that explains why not.
 * LoadRotationConfig builds the rotation, with or without the map list from the command line. The
 * last tests cover data that exists only after the start, and the build record.
 */
using KZ.App;
using KZ.Config;
using KZ.Data.Audio;
using KZ.Gamemodes;
using Wire;

namespace Tests.game.boot;

/// <summary>
/// Nothing is booted in advance, so each test can write its file and choose its options first.
/// </summary>
public class ConfigTests() : GameTest(GameStart.WithoutMenu("-headless"), boot: false)
{
    /// <summary>
    /// The cases run from a missing file through unreadable text to valid JSON without a usable
    /// entry. Player limits 0 and 9 lie just outside the range, and the last list holds nothing but
    /// entries that have to be dropped, so it ends like an empty one.
    /// </summary>
    [Theory]
    [InlineData(null, "File Not Exist")]
    [InlineData("not JSON\nat all", "Exception reading file")]
    [InlineData("null", "no object")]
    [InlineData("""{ "Wins": "many" }""", "Exception reading file")]
    [InlineData("{}", "can be played")]
    [InlineData("""{ "MaxPlayers": 0, "GameConfigs": [{ "Map": "Arena" }] }""", "from 1 to 8")]
    [InlineData("""{ "MaxPlayers": 9, "GameConfigs": [{ "Map": "Arena" }] }""", "from 1 to 8")]
    [InlineData("""{ "GameConfigs": [null, { "Map": null }, { "Map": "Atlantis" }, { "Map": "Menu" }, { "Map": "Arena", "Mode": "football" }, { "Map": "Pitch" }] }""", "can be played")]
    public void A_bad_map_list_ends_the_start_with_one_line_that_names_file_and_reason(string? text, string reason)
    {
        var file = Path.Combine(Application.UserFolder, "list.json");
        if (text is not null) File.WriteAllText(file, text);
        Restart("-maplist", file);
        Expect("is left out");
        var line = KZConfigLoader.CheckOptions()!;
        Assert.Contains(file, line);
        Assert.Contains(reason, line);
        // One of the files contains a line break itself, which must not get into the message.
        Assert.DoesNotContain('\n', line);
        Assert.True(Application.Quitting);
        // Close returns the exit code; 2 tells the caller that the start was refused.
        Assert.Equal(2, Engine.Close());
    }

    [Fact]
    public void A_map_list_is_read_in_any_case_with_defaults_and_without_its_unknown_stages()
    {
        var file = Path.Combine(Application.UserFolder, "list.json");
        File.WriteAllText(file, """
            { "wins": 3, "Odd": 1, "gameconfigs": [{ "map": "Atlantis" }, { "MAP": "arena", "Mode": "crew", "Scor": 2 },
            { "map": "Ring", "mode": "hill" }, { "map": "ring", "mode": "football" }, { "map": "Elevators", "mode": "koth" }] }
            """, System.Text.Encoding.UTF8);
        PlayTest.Without(() => Restart("-maplist", file, "-maxplayers", "4"));
        Assert.False(Application.Quitting);
        // Also with a player's log, which is short.
        Assert.Null(KZConfigLoader.CheckOptions());
        // The order matters here: unknown keys are gathered in one line, Odd from the top level
        // with Scor from an entry, and then the entries follow as they stand in the file.
        Assert.Collection(Complaints,
            static line => Assert.Contains("ignored: Odd, Scor.", line),
            static line => Assert.Contains("there is no stage \"Atlantis\"", line),
            static line => Assert.Contains("there is no mode \"hill\", only melee, crew, koth,", line),
            static line => Assert.Contains("\"ring\" does not offer the mode \"football\"", line));
        var config = KZConfigLoader.LoadRotationConfig("allmaps", canUseCLAOverride: true)!;
        // Wins comes from the file, the time limit of 300 is a default because the file has none,
        // and 4 comes from the command line.
        Assert.Equal((3, 300, 4), (config.Wins, config.StageTimeLimit, config.MaxPlayers));
        // Of five entries Atlantis and the football one are dropped. The unknown mode "hill" is
        // complained about, yet its entry stays in the list.
        Assert.Equal(["crew", "hill", "koth"], config.GameConfigs!.Select(static entry => entry.Mode));

        var own = KZConfigLoader.LoadRotationConfig("allmaps", canUseCLAOverride: false)!;
        // Without the override the file is ignored and the built-in 10 wins return, but the player
        // limit from the command line still applies.
        Assert.Equal((10, 4), (own.Wins, own.MaxPlayers));
        Assert.Contains(own.GameConfigs!, static entry => entry is { Map: "Arena", Mode: "melee" });
    }

    [Theory]
    [InlineData("0", 0, 2)]
    [InlineData("9", 9, 2)]
    [InlineData("four", 0, 2)]
    [InlineData("1", 1, 0)]
    [InlineData("8", 8, 0)]
    public void A_player_limit_outside_1_to_8_ends_the_start(string value, int loaded, int exitCode)
    {
        Restart("-maxplayers", value);
        // The limit is loaded as given, 9 included, and text that is no number becomes 0. The
        // refusal shows in the exit code and not in a corrected value.
        Assert.Equal(loaded, KZConfigLoader.LoadRotationConfig("allmaps", false)!.MaxPlayers);
        Assert.Equal(exitCode, Engine.Close());
    }

    [Fact]
    public void A_rotation_built_in_code_keeps_its_order_unless_it_is_shuffled()
    {
        // With sixteen names a shuffle that happens to keep the order is practically impossible,
        // so the test for a changed order is dependable.
        string[] stages = [.. "abcdefghijklmnop".Select(static letter => $"{letter}")];
        Assert.Equal(stages, Maps(random: false));
        Assert.NotEqual(stages, Maps(random: true));
        Assert.Equal(stages, Maps(random: true).Order());

        IEnumerable<string> Maps(bool random) =>
            KZConfigLoader.CreateRotationConfig(stages, GameModeEnum.CrewMelee, 3, random, 60, 1).GameConfigs!.Select(static entry => entry.Map);
    }

    [Fact]
    public void The_version_and_the_named_sounds_are_there_after_the_start()
    {
        // Before the start has run, the version is a placeholder and named sounds are not found;
        // both checks must come before the Until below.
        Assert.StartsWith("?.??_", KZConfigResourceLoader.GetVersion());
        Assert.Null(AudioLoader.LoadAudio("COUNTDOWN_3"));
        Until(static () => GameStart.Done);
        Assert.Matches("^0.1.0_[LWM]S_([0-9a-f]{7})?$", KZConfigResourceLoader.GetVersion());
        Assert.Equal(KZConfigResourceLoader.ConfigData!.NetworkVersion, PostCompileInfo.NetVersion);
        Assert.NotNull(AudioLoader.LoadAudio("COUNTDOWN_3")!.clip);
    }

    [Fact]
    public void A_build_record_survives_the_wire_and_compares_with_or_without_its_date()
    {
        PostCompileInfo sent = new(), received = new();
        sent.Set("main", "abc", "Monday", 1.5);
        var writer = new NetworkWriter();
        sent.Serialize(writer);
        received.Deserialize(new NetworkReader(writer.ToArray()));
        Assert.True(received.Equals(sent, ignoreDate: false));
        // Only the date changes, and only in the sent record, so the received copy still says
        // Monday.
        sent.Set("main", "abc", "Tuesday", 1.5);
        Assert.Equal((true, false), (received.Equals(sent, ignoreDate: true), received.Equals(sent, ignoreDate: false)));
    }
}
