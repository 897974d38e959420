namespace KZ.Gamemodes;

/// <summary>The stages that the menus offer.</summary>
public sealed class GameModeMapTracker
{
    public List<ModeMapStatus> AvailableMaps = [];

    /// <summary>The enabled stages that offer a mode, at one machine or over the network.</summary>
    public List<ModeMapStatus> GetMapsFor(GameModeEnum mode, bool local) =>
        AvailableMaps.FindAll(map => map.Enabled && (local ? map.AllowedModesLocal : map.AllowedModesOnline).HasFlag(mode));
}
