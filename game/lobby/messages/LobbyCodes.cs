namespace KZ.Platform.Lobby.Utils;

/// <summary>The reasons that are sent with join requests and their answers.</summary>
public static class LobbyCodes
{
    public const string JOIN_REQUEST = "JOIN", LEAVE_REQUEST = "LEAVE";
    public const string NO_SPACE = "NO_ROOM";
    public const string CONNECTION_FAIL = "FAILED_HOST_CONNECT";

    /// <summary>The reason of a kick, followed by a colon and the player's name.</summary>
    public const string BRUISER_KICKED = "BRUISER_KICKED";

    public const string SYSTEM_CONNECTION_LOST = "SYSTEM_CONNECTION_LOST";
    public const string VERSION_MISSMATCH = "VERSION_MISSMATCH";

    /// <summary>Whether the player should be told this reason for leaving the lobby.</summary>
    public static bool NeedsInforming(string? code) => code is not (null or "" or JOIN_REQUEST or LEAVE_REQUEST);

    /// <summary>The text key of a reason.</summary>
    public static string CodeToKey(string? code) => code switch
    {
        NO_SPACE => "LOBBY_ERROR_NO_ROOM",
        SYSTEM_CONNECTION_LOST => SYSTEM_CONNECTION_LOST,
        _ => "PARTY_FAILED_PERMISSIONS",
    };
}
