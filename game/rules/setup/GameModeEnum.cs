using System.ComponentModel;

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
