using System.ComponentModel;
using System.Reflection;
using KZ.Core.Loading;

namespace KZ.Gamemodes;

/// <summary>The modes' ids and names, and the menus' steps through the table of modes.</summary>
public static class GameModeHelpers
{
    /// <summary>The mode after this one in the menu. A value that the menu does not hold is returned unchanged.</summary>
    public static GameModeEnum Next(GameModeEnum mode) => Step(mode, 1);

    public static GameModeEnum Previous(GameModeEnum mode) => Step(mode, -1);

    public static int GetPublicMatchWinCountForGamemode(GameModeEnum mode) =>
        Array.Exists(GameModes.All, row => row.Mode == mode && row.Target?.Sets == ModeTarget.Setting.Wins) ? 3 : 1;

    /// <summary>The time limit of a stage in a public match, in seconds.</summary>
    public static int GetPublicMatchStageTimeForGamemode(GameModeEnum mode) =>
        GameModes.Of(mode).Target?.Sets == ModeTarget.Setting.Minutes ? 240 : 300;

    /// <summary>
    /// Turns a mask into switches, one for each name of the enumeration. They follow the menu's order, which wraps before they end.
    /// </summary>
    public static bool[] DeflagModeEnum(GameModeEnum mask)
    {
        var switches = new bool[Enum.GetNames<GameModeEnum>().Length];
        var mode = GameModeEnum.Melee;
        for (var i = 0; i < switches.Length; i++, mode = Next(mode)) switches[i] = mask.HasFlag(mode);
        return switches;
    }

    public static GameModeEnum ReflagModeEnum(bool[] switches)
    {
        GameModeEnum mask = 0, mode = GameModeEnum.Melee;
        for (var i = 0; i < switches.Length; i++, mode = Next(mode))
            if (switches[i]) mask |= mode;
        return mask;
    }

    /// <summary>The description declared with a value; null for one without a name or a description.</summary>
    public static string? GetDescription(this Enum value) =>
        value.GetType().GetField(value.ToString())?.GetCustomAttribute<DescriptionAttribute>()?.Description;

    /// <summary>The id of a mode, as it stands in the game's configuration; "melee" for those without one.</summary>
    public static string GetGameModeID(GameModeEnum mode) => GameModes.Of(mode).Id;

    /// <summary>The mode of an id as it stands in the game's configuration; an unknown one is a melee.</summary>
    public static GameModeEnum GamemodeIDToEnum(string ID) => GameModes.Of(ID).Mode;

    static GameModeEnum Step(GameModeEnum mode, int step)
    {
        var index = Array.FindIndex(GameModes.All, row => row.Mode == mode);
        if (index < 0) return mode;
        var next = GameModes.All[(index + step + GameModes.All.Length) % GameModes.All.Length].Mode;
        return next == GameModeEnum.Libre && !KZCustomMaps.LibreActivo ? Step(next, step) : next;
    }
}
