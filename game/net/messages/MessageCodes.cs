namespace Skein.Messaging;

/// <summary>The framework's message codes. The game's own are 1000 and above; one code has one direction and one meaning.</summary>
public static class MessageCodes
{
    /// <summary>For records of the model that are never sent.</summary>
    public const short NO_SYNC = -1;

    public const short
        MODEL_ITEM_NET_INT = 200, MODEL_COLLECTION_NET_INT = 201,
        MODEL_ITEM_NET_FLOAT = 202, MODEL_COLLECTION_NET_FLOAT = 203,
        MODEL_ITEM_NET_STRING = 204, MODEL_COLLECTION_NET_STRING = 205,
        MODEL_COLLECTION_NET_MEMBER = 210, MODEL_COLLECTION_NET_PLAYER = 211, MODEL_COLLECTION_NET_PLATFORM = 212;

    public const short
        NET_EXIT_REASON = 300, NET_MEMBER_AUTH_REQUEST = 301, NET_MEMBER_AUTH_REPLY = 302,
        NET_MEMBER_REQUEST_PLAYERS = 303, NET_MEMBER_PLAYERS = 304, NET_MEMBER_SETUP_STATE = 305,
        NET_SCENE_CLIENT_LOADED = 306, NET_SERVER_LOW_TIME = 309;

    public const short NET_CATCH_UP_REQUEST = 600, NET_CATCH_UP_COMPLETE = 601;

    public const short
        NET_ROUND_EVENT_ALL_CLIENTS_LOADED = 700, NET_ROUND_EVENT_GAME_SETUP = 702, NET_ROUND_EVENT_GAME_START = 703,
        NET_ROUND_EVENT_GAME_END = 704, NET_ROUND_EVENT_POST_GAME_END = 705, NET_ROUND_EVENT_PRE_LEVEL_LOAD = 707,
        NET_ROUND_EVENT_CLIENT_JOINED = 708;

    public const short MODEL_ITEM_DEBUG_INFO = 901, DEBUG_LOG_MESSAGE = 902;
}
