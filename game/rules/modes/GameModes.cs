using System.ComponentModel;
using KZ.Game;
using KZ.Networking.Utils;

namespace KZ.Gamemodes;

/// <summary>The game modes, as flags so that a stage can name several. A description is the text key of the mode's name.</summary>
[Flags]
public enum GameModeEnum
{
    [Description("GAMEMODE_NAME_MELEE")] Melee = 1,
    [Description("GAMEMODE_NAME_KOTH")] KingOfTheHill = 2,
    [Description("GAMEMODE_NAME_WAVES")] Waves = 4,
    [Description("GAMEMODE_NAME_CTF")] CaptureTheFlag = 8,
    [Description("GAMEMODE_NAME_FOOTBALL")] Football = 16,
    [Description("GAMEMODE_NAME_LOBBY")] Lobby = 32,
    [Description("GAMEMODE_NAME_CREW_MELEE")] CrewMelee = 64,
    [Description("GAMEMODE_NAME_RUMBLE")] Rumble = 128,
    [Description("GAMEMODE_NAME_BIGFIGHT")] BigFight = 256,
    [Description("GAMEMODE_NAME_LIBRE")] Libre = 512,
}

/// <summary>
/// The table of modes, in the order in which the menus step through them. A new mode has a line here, a value in
/// <see cref="GameModeEnum"/>, and stages that offer it.
/// </summary>
public static class GameModes
{
    public static ModeRow[] All { get; } =
    [
        GameMode_Survival.Row,
        GameMode_Crew.Row,
        GameMode_Koth.Row,
        GameMode_Waves.Row,
        GameMode_CTF.Row,
        GameMode_Football.Row,
        GameMode_Rumble.Row,
        GameMode_BigFight.Row,
        GameMode_Libre.Row,
    ];

    /// <summary>The row of the mode that is being played, on the server and on clients.</summary>
    public static ModeRow Current => Of(KZNetUtils.GetCurrentMode());

    /// <summary>The row of a mode; a mode without one is played as a melee.</summary>
    public static ModeRow Of(GameModeEnum mode)
    {
        foreach (var row in All)
            if (row.Mode == mode) return row;
        return GameMode_Survival.Row;
    }

    /// <summary>The row of an id; an unknown one is played as a melee.</summary>
    public static ModeRow Of(string? id)
    {
        foreach (var row in All)
            if (row.Id == id) return row;
        return GameMode_Survival.Row;
    }
}
