namespace KZ.Gamemodes;

/// <summary>The stages that the menus offer.</summary>
public sealed class GameModeMapTracker
{
    public List<ModeMapStatus> AvailableMaps = [];
}
