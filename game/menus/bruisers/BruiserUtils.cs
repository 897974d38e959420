namespace KZ.UI.Bruisers;

/// <summary>Player ids: 0 to 15 are this machine's controllers, 16 to 255 other machines' in blocks of eight, the rest computers.</summary>
public static class BruiserUtils
{
    /// <summary>How far a player has come in the selection.</summary>
    public enum PlayerState { InActive, Designing, Ready }

    public const int PlayerID_None = -1, PlayerID_Local = 0, PlayerID_Lobby = 16, PlayerID_AI = 256;

    /// <summary>How many ids another machine gets.</summary>
    public const int BlockSize = 8;

    public static bool PlayerIDNone(int id) => id < PlayerID_Local;

    /// <summary>Also true for no player: ask <see cref="PlayerIDNone"/> first.</summary>
    public static bool PlayerIDLocal(int id) => id < PlayerID_Lobby;

    public static bool PlayerIDLobby(int id) => id is >= PlayerID_Lobby and < PlayerID_AI;
    public static bool PlayerIDAI(int id) => id >= PlayerID_AI;

    /// <summary>The player's controller on its own machine; -1 for no player.</summary>
    public static int PlayerToController(int id) => id switch
    {
        < PlayerID_Local => -1,
        < PlayerID_Lobby => id,
        < PlayerID_AI => id % BlockSize,
        _ => id - PlayerID_AI,
    };

    /// <summary>A team wrapped into 0 to max - 1, a negative one from the top; 0 without teams.</summary>
    public static int TeamLoop(int team, int max) => max < 1 ? 0 : (int)((team % max + (long)max) % max);
}
