using KZ.Gamemodes;

namespace KZ.UI;

/// <summary>A mode with the text keys of its name and its winning condition.</summary>
public sealed record GameModeData(GameModeEnum Mode, string ModeName, string ModeCondition);

/// <summary>The texts of the modes for the match settings.</summary>
public sealed class GameModeMenuData : Asset
{
    public GameModeData[] GameModes = [];
}
