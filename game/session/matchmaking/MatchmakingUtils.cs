/*
 * Answers each query with a constant and leaves the argument unread, so a null ticket gives the
 * same result as a filled one. The attribute keys are independent of these methods.
 */
using KZ.Gamemodes;
using LV.CorePlatform;

namespace KZ.EngineServices.Matchmaking;

/// <summary>Queries about matchmaking tickets. No service is connected, so every answer is empty.</summary>
public static class MatchmakingUtils
{
    public enum MatchmakingPool { None, LocalisationB, ProductionA, ProductionB, DevelopmentA, DevelopmentB, ProductionC }

    /// <summary>The keys of a ticket's attributes.</summary>
    public const string
        PlatformKey = "platform", VersionKey = "version", PrivateKey = "private", GamemodeKey = "gamemode",
        MatchmakingModeKey = "matchmakingmode", MapKey = "map", LobbyBruiserCount = "lobbybruisercount",
        HostBruiserCount = "hostbruisercount", EncryptionKey = "encryptionkey", DataKey = "data", PlayersKey = "players";

    public static MatchmakingPlatformBucket GetMatchmakingPlatformBucket(PlatformKeys platform) => MatchmakingPlatformBucket.None;
    public static MatchmakingMode GetMatchmakingMode(GameModeEnum mode) => MatchmakingMode.None;
    /// <summary>
    /// The result is null, not an empty set, so a caller must check it before enumerating.
    /// </summary>
    public static HashSet<string>? CombineUniqueMatchmakerPlayerIds(MatchmakingTicketModel? ticket) => null;
    /// <summary>
    /// Both counts are 0 even for a ticket whose Players list has entries.
    /// </summary>
    public static int GetTotalPlayerCountExclLocal(MatchmakingTicketModel? ticket) => 0;
    public static int GetTotalPlayerCountInclLocal(MatchmakingTicketModel? ticket) => 0;
}
