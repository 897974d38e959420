using System.Globalization;
using System.Text.Json;
using KZ.Core;
using KZ.Core.Loading;
using KZ.Gamemodes;

namespace KZ.Config;

/// <summary>Reads and creates rotations, and checks the options "-maplist" and "-maxplayers".</summary>
public static class KZConfigLoader
{
    public const string RotationFolder = "Config/Rotation/", MapListOption = "-maplist", MaxPlayersOption = "-maxplayers";

    /// <summary>
    /// Reads a rotation that ships with the game or, if allowed, that of the option "-maplist". Null if it can't be read.
    /// </summary>
    /// <param name="quiet">Logs nothing if the rotation is missing, since the caller does.</param>
    public static RotationConfig? LoadRotationConfig(string name, bool canUseCLAOverride, bool quiet = false)
    {
        var options = CommandLineParser.Instance;
        RotationConfig? config;
        if (canUseCLAOverride && options.KeyExists(MapListOption))
        {
            config = ReadFile(options.GetValueForKey(MapListOption, logging: true), out var reason);
            if (config is null) LogLV.LogFormatI("{0}", reason);
            config?.GameConfigs?.RemoveAll(static entry => !IsPlayable(entry));
        }
        else
        {
            var text = BuiltIn.Get<TextAsset>(RotationFolder + name);
            if (!Json.TryRead(text != null ? text.Text : null, out config, anyCase: true) && !quiet)
                Log.Error($"There is no rotation \"{name}\".");
        }
        if (config is not null && options.KeyExists(MaxPlayersOption)) config.MaxPlayers = RequestedMaxPlayers;
        return config;
    }

    public static RotationConfig CreateRotationConfig(string[] levels, GameModeEnum mode, int wins, bool random, int time, int score)
    {
        var id = GameModeHelpers.GetGameModeID(mode);
        List<GameConfig> entries = [.. levels.Select(level => new GameConfig { Map = level, Mode = id, Score = score })];
        if (random) UtilityFunctions.Shuffle(entries);
        return new RotationConfig { Random = random, Wins = wins, StageTimeLimit = time, GameConfigs = entries };
    }

    public static RotationConfig CreateRotationConfig(string levelName, string modeName, int wins, int timeLimit) =>
        new() { Wins = wins, StageTimeLimit = timeLimit, GameConfigs = [new GameConfig { Map = levelName, Mode = modeName }] };

    /// <summary>
    /// Describes in one line why "-maplist" or "-maxplayers" can't be used; null if they can. Single entries that are wrong are logged.
    /// </summary>
    public static string? CheckOptions()
    {
        var options = CommandLineParser.Instance;
        if (options.KeyExists(MaxPlayersOption) && RequestedMaxPlayers is < 1 or > 8) return $"{MaxPlayersOption} needs a number from 1 to 8.";
        if (!options.KeyExists(MapListOption)) return null;

        var file = options.GetValueForKey(MapListOption);
        if (ReadFile(file, out var reason) is not { } config) return $"{MapListOption} \"{file}\" cannot be used. {reason}";
        if (config.MaxPlayers is < 1 or > 8) return $"{MapListOption} \"{file}\" cannot be used. Its \"MaxPlayers\" must be a number from 1 to 8.";
        var entries = config.GameConfigs ?? [];
        // Logged as errors, since a player's log shows nothing less.
        ReportUnknown(MapListOption, [.. config.Unknown.Keys, .. entries.OfType<GameConfig>().SelectMany(static entry => entry.Unknown.Keys)]);
        foreach (var entry in entries)
            if (FindError(entry) is { } error) Log.Error($"{MapListOption} \"{file}\": {error}.");
        return entries.Exists(IsPlayable) ? null : $"{MapListOption} \"{file}\" cannot be used. Its \"GameConfigs\" name nothing that can be played.";
    }

    /// <summary>Logs which names in an option's file are ignored. Their values aren't logged: one may be a misspelt password.</summary>
    public static void ReportUnknown(string option, string[] names)
    {
        if (names.Length == 0) return;
        var file = CommandLineParser.Instance.GetValueForKey(option);
        Log.Error($"{option} \"{file}\": unknown names are ignored: {string.Join(", ", names.Distinct())}. Check spelling and capital letters.");
    }

    static string? FindError(GameConfig? entry) => entry switch
    {
        _ when !SceneLoader.IsStage(entry?.Map) => $"there is no stage \"{entry?.Map}\"; its entry is left out",
        { Mode: null } => $"the entry of \"{entry.Map}\" has no mode and is left out",
        { Map: var stage } when !IsPlayable(entry) => $"\"{stage}\" does not offer the mode \"{entry.Mode}\"; its entry is left out",
        { Mode: not "" and var id } when GameModeHelpers.GetGameModeID(GameModeHelpers.GamemodeIDToEnum(id)) != id =>
            $"there is no mode \"{id}\", only {string.Join(", ", GameModes.All.Select(static row => row.Id))}; \"{entry.Map}\" is played as a melee",
        _ => null,
    };

    static int RequestedMaxPlayers =>
        int.TryParse(CommandLineParser.Instance.GetValueForKey(MaxPlayersOption), CultureInfo.InvariantCulture, out var count) ? count : 0;

    /// <summary>Whether an entry names a stage of this game, and a mode that can be played there.</summary>
    public static bool IsPlayable(GameConfig? entry) =>
        entry is { Map: not null, Mode: not null } && SceneLoader.IsStage(entry.Map) && Offers(entry.Map, GameModes.Of(entry.Mode));

    static bool Offers(string stage, ModeRow mode)
    {
        var key = KZCustomMaps.Find(stage)?.key ?? StageList.FindKey(stage);
        if (BuiltIn.Get<LevelData>(LevelData.Folder + key).Live() is not { GameModes: var offered }) return true;
        return offered.Contains(mode.Id) || KZExtraModes.Modes.HasFlag(mode.Mode) && offered.Contains(GameModeHelpers.GetGameModeID(GameModeEnum.Melee));
    }

    static RotationConfig? ReadFile(string file, out string reason)
    {
        reason = "[FileIO] File Not Exist error: " + file;
        if (!File.Exists(file)) return null;
        try
        {
            return Json.Read<RotationConfig>(File.ReadAllText(file), anyCase: true) ?? throw new JsonException("It holds no object.");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            reason = $"Exception reading file at {file}: {error.Message.ReplaceLineEndings(" ")}";
            return null;
        }
    }
}
