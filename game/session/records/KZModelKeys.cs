namespace KZ.Networking.Model;

/// <summary>The keys of the game's own records in the session's model.</summary>
public static class KZModelKeys
{
    /// <summary>Collections: the platform user of each connection, the voices that speak, and the crews with their scores.</summary>
    public const string NET_PLATFORMS = "NET_PLATFORMS", NET_CHAT = "NET_PLATFORMS_CHAT", NET_CREWS = "NET_CREWS";

    /// <summary>Texts: the id of the current mode, and the key of the current stage.</summary>
    public const string GAME_CONFIG_MODE = "GAME_CONFIG_MODE", GAME_CONFIG_MAP = "GAME_CONFIG_MAP";

    /// <summary>The number of stages that a crew must win.</summary>
    public const string GAME_WINS_COUNT = "GAME_WINS_COUNT";

    /// <summary>Reserved; nothing is stored under it.</summary>
    public const string GAME_TIME_LEFT = "GAME_TIME_LEFT";

    /// <summary>The server's session information for the platform, as bytes.</summary>
    public const string GAME_SERVER_INFO = "GAME_SERVER_INFO";

    /// <summary>Not 0 in a private game, where nobody is kicked for being idle.</summary>
    public const string GAME_SERVER_PRIVATE = "GAME_SERVER_PRIVATE";

    /// <summary>1 while clients are to show the loading screen, else 0.</summary>
    public const string GAME_SHOW_LOADING = "GAME_SHOW_LOADING";
}
