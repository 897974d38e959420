using System.ComponentModel;
using System.Reflection;
using KZ.Core;

namespace KZ.Gamemodes;

/// <summary>The modes' ids and names, and the order in which the menus step through them.</summary>
public static class GameModeHelpers
{
    /// <summary>The modes in which crews compete, not single bruisers.</summary>
    public const GameModeEnum CrewModes = GameModeEnum.Waves | TeamModes;

    /// <summary>The modes in which players meet in teams.</summary>
    public const GameModeEnum TeamModes = GameModeEnum.CaptureTheFlag | GameModeEnum.Football | GameModeEnum.CrewMelee;

    /// <summary>The modes in which the computer does not play, so that one alone has nobody to beat.</summary>
    public const GameModeEnum RivalModes =
        GameModeEnum.Melee | GameModeEnum.CrewMelee | GameModeEnum.KingOfTheHill | GameModeEnum.CaptureTheFlag | GameModeEnum.BigFight;

    static readonly GameModeEnum[] MenuOrder =
    [
        GameModeEnum.Melee, GameModeEnum.CrewMelee, GameModeEnum.KingOfTheHill, GameModeEnum.Waves, GameModeEnum.CaptureTheFlag,
        GameModeEnum.Football, GameModeEnum.Rumble, GameModeEnum.BigFight, GameModeEnum.Libre,
    ];

    /// <summary>The mode after this one in the menu; what the menu does not hold comes back unchanged.</summary>
    public static GameModeEnum Next(GameModeEnum mode) => Step(mode, 1);

    public static GameModeEnum Previous(GameModeEnum mode) => Step(mode, -1);

    public static int GetPublicMatchWinCountForGamemode(GameModeEnum mode) => mode is GameModeEnum.Melee or GameModeEnum.CrewMelee ? 3 : 1;

    /// <summary>In seconds.</summary>
    public static int GetPublicMatchStageTimeForGamemode(GameModeEnum mode) => mode == GameModeEnum.Football ? 240 : 300;

    /// <summary>One switch for each name of the enumeration, in the menu's order, which wraps before the switches end.</summary>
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
    public static string GetGameModeID(GameModeEnum mode) => mode switch
    {
        GameModeEnum.KingOfTheHill => "koth",
        GameModeEnum.Waves => "waves",
        GameModeEnum.CaptureTheFlag => "ctf",
        GameModeEnum.Football => "football",
        GameModeEnum.CrewMelee => "crew",
        GameModeEnum.Rumble => "rumble",
        GameModeEnum.BigFight => "bigfight",
        GameModeEnum.Libre => "libre",
        _ => "melee",
    };

    /// <summary>The mode of an id as it stands in the game's configuration; an unknown one is a melee.</summary>
    public static GameModeEnum GamemodeIDToEnum(string ID) => ID switch
    {
        "koth" => GameModeEnum.KingOfTheHill,
        "waves" => GameModeEnum.Waves,
        "ctf" => GameModeEnum.CaptureTheFlag,
        "football" => GameModeEnum.Football,
        "crew" => GameModeEnum.CrewMelee,
        "rumble" => GameModeEnum.Rumble,
        "bigfight" => GameModeEnum.BigFight,
        "libre" => GameModeEnum.Libre,
        _ => GameModeEnum.Melee,
    };

    static GameModeEnum Step(GameModeEnum mode, int step)
    {
        var index = Array.IndexOf(MenuOrder, mode);
        if (index < 0) return mode;
        var next = MenuOrder[(index + step + MenuOrder.Length) % MenuOrder.Length];
        return next == GameModeEnum.Libre && !KZContenidoBuild.ModoLibre ? Step(next, step) : next;
    }
}
