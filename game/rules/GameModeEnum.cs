namespace KZ.Gamemodes;

/// <summary>The game modes, as flags so that a stage's parts can name several.</summary>
[Flags]
public enum GameModeEnum
{
    Melee = 1, KingOfTheHill = 2, Waves = 4, CaptureTheFlag = 8, Football = 16, Lobby = 32, CrewMelee = 64, Rumble = 128, BigFight = 256, Libre = 512,
}
