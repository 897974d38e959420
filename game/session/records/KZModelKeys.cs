namespace KZ.Networking.Model;

/// <summary>The keys under which the game keeps its own records in the session's model.</summary>
public static class KZModelKeys
{
    /// <summary>Collections: who sits at each connection, who of them speaks, and the crews with their scores.</summary>
    public const string NET_PLATFORMS = "NET_PLATFORMS", NET_CHAT = "NET_PLATFORMS_CHAT", NET_CREWS = "NET_CREWS";

    /// <summary>Texts: the id of the mode and the key of the stage that are played.</summary>
    public const string GAME_CONFIG_MODE = "GAME_CONFIG_MODE", GAME_CONFIG_MAP = "GAME_CONFIG_MAP";

    /// <summary>How many stages a crew must win.</summary>
    public const string GAME_WINS_COUNT = "GAME_WINS_COUNT";

    /// <summary>Reserved; nothing is stored under it.</summary>
    public const string GAME_TIME_LEFT = "GAME_TIME_LEFT";

    /// <summary>The bytes of what the server tells the platform about itself.</summary>
    public const string GAME_SERVER_INFO = "GAME_SERVER_INFO";

    /// <summary>Not 0 in a private game, where nobody is sent off for being idle.</summary>
    public const string GAME_SERVER_PRIVATE = "GAME_SERVER_PRIVATE";

    /// <summary>1 while clients are to show the loading screen, else 0.</summary>
    public const string GAME_SHOW_LOADING = "GAME_SHOW_LOADING";
}
