using KZ.Gamemodes;

namespace KZ.Game;

/// <summary>The rules of one stage of a match.</summary>
public abstract class GameMode
{
    /// <summary>All players of a game at one machine are in one crew.</summary>
    public bool localSingleCrew;

    public GameModeEnum ModeType { get; protected init; }
}
