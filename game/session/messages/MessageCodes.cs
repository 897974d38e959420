namespace KZ.Networking.Messaging;

/// <summary>The game's message codes. 1101 to 1109, 1111, 1115 and 1130 are reserved.</summary>
public static class MessageCodes
{
    /// <summary>A client's platform record and session information; from the server, changes of these in the model.</summary>
    public const short NET_PLATFORM_BASE_USER_RECEIVE = 1100, NET_PLATFORM_SERVER_UPDATE = 1125;

    /// <summary>Changes of the crews and of the voices in the model, from the server.</summary>
    public const short NET_CREW_BASE_USER_RECEIVE = 1114, NET_PLATFORM_CHAT_UPDATE = 1126;

    /// <summary>Messages from the server to clients.</summary>
    public const short
        NET_SERVER_TEXT_MESSAGE = 1110, NET_NEW_LEVEL_SELECTED = 1116, NET_TRIGGER_BRUISER_DEATH_SOUND = 1117,
        NET_NEW_MODE_SELECTED = 1119, NET_ACHIEVEMENT_UNLOCK = 1123, NET_SERVER_AUDIO = 1124;

    /// <summary>Messages from a client to the server.</summary>
    public const short
        NET_CLIENT_ALTERED_VOIP_STATE = 1112, NET_CLIENT_REQUEST_IMMEDIATE_CLEANUP = 1113,
        NET_SPAWN_OBJECT = 1120, NET_SPAWN_ACTOR = 1121, NET_CLIENT_PAUSE_STATE_CHANGED = 1122;

    /// <summary>The range of codes for game modes and their displays.</summary>
    public const short NET_GAMEMODE_UTIL_MESSAGE_START = 1500, NET_GAMEMODE_UTIL_MESSAGE_END = 1600;
}
