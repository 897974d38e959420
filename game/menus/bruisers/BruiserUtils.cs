namespace KZ.UI.Bruisers;

/// <summary>
/// Ranges of player ids: 0 to 15 are the controllers of this machine, 16 to 255 are players of other machines in blocks of eight, and
/// higher ids are computer players.
/// </summary>
public static class BruiserUtils
{
    /// <summary>The state of a player in the selection screen.</summary>
    public enum PlayerState { InActive, Designing, Ready }

    public const int PlayerID_None = -1, PlayerID_Local = 0, PlayerID_Lobby = 16, PlayerID_AI = 256;

    /// <summary>The number of ids that another machine gets.</summary>
    public const int BlockSize = 8;

    public static bool PlayerIDNone(int id) => id < PlayerID_Local;

    /// <summary>Also true for no player, so check <see cref="PlayerIDNone"/> first.</summary>
    public static bool PlayerIDLocal(int id) => id < PlayerID_Lobby;

    public static bool PlayerIDLobby(int id) => id is >= PlayerID_Lobby and < PlayerID_AI;
    public static bool PlayerIDAI(int id) => id >= PlayerID_AI;

    /// <summary>The controller number of a player on that player's own machine; -1 for no player.</summary>
    public static int PlayerToController(int id) => id switch
    {
        < PlayerID_Local => -1,
        < PlayerID_Lobby => id,
        < PlayerID_AI => id % BlockSize,
        _ => id - PlayerID_AI,
    };

    /// <summary>Wraps a team index into the range from 0 to max - 1; 0 without teams.</summary>
    public static int TeamLoop(int team, int max) => max < 1 ? 0 : (int)((team % max + (long)max) % max);
}
