namespace KZ.Gamemodes;

/// <summary>A stage, and the modes that the menus offer on it.</summary>
public sealed class ModeMapStatus
{
    public string MapName = "";
    public bool Enabled;
    public GameModeEnum AllowedModesLocal = GameModeEnum.Melee, AllowedModesOnline = GameModeEnum.Melee;

    public ModeMapStatus() { }

    public ModeMapStatus(string mapName, bool enabled)
    {
        MapName = mapName;
        Enabled = enabled;
        AllowedModesLocal = AllowedModesOnline = GameModeEnum.Melee | GameModeEnum.CrewMelee;
    }
}
