using KZ.Game;
using KZ.Networking.Utils;

namespace KZ.Gamemodes;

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
