using KZ.Gamemodes;

namespace KZ.UI;

/// <summary>A mode with the text keys of its name and of how it is won.</summary>
public sealed record GameModeData(GameModeEnum Mode, string ModeName, string ModeCondition);

/// <summary>What the set-up says about the modes.</summary>
public sealed class GameModeMenuData : Asset
{
    public GameModeData[] GameModes = [];
}
