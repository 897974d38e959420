using KZ.Data;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Utils;
using LV.CorePlatform;
using Skein.Components.Server;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Voriz;
using Wire;

namespace KZ.Networking.Utils;

/// <summary>
/// Queries and changes of the session's records: members, platforms, bruisers and crews. Only the server's changes are replicated.
/// </summary>
/// <remarks>
/// Lookups of one record allocate nothing. Those that return a list create a new one and have no place in a steady frame. Nothing is
/// cached: on a client each update brings a new record, and each session a new model.
/// </remarks>
public static partial class KZNetUtils
{
    const string Dots = "...";

    /// <summary>The session's model; null between two sessions.</summary>
    public static NetModel? Model => NetUtils.Model;

    /// <summary>Whether crews compete in the running mode, and not single bruisers.</summary>
    public static bool ModoPorEquipos => ActiveMode is { } mode && GameModes.Of(mode).Crews > 0;

    /// <summary>Whether friends play a matchmade game among themselves, for which they choose their crews.</summary>
    public static bool IsPrivateGame => Model != null && Model.GetItem<NetInt>(KZModelKeys.GAME_SERVER_PRIVATE) is { Value: not 0 };

    /// <summary>The mode that the server of this process runs, or null.</summary>
    static GameModeEnum? ActiveMode => GameManagerNew.Instance != null ? GameManagerNew.Instance.ActiveGameMode?.ModeType : null;

    static List<NetBruiser> Bruisers => All<NetBruiser>(NetModelKeys.NET_PLAYERS);

    // Without an online platform all machines have the same user; only the connection tells them apart.
    static int? OwnConnectionId => Model != null ? Model.GetItem<NetConnection>(NetModelKeys.SERVER_CONNECTION)?.Value?.connectionId : null;

    /// <summary>The mode that is being played, on the server and on clients; melee while none is known.</summary>
    public static GameModeEnum GetCurrentMode() =>
        ActiveMode ?? GameModeHelpers.GamemodeIDToEnum(NetUtils.GetNetStringItem(KZModelKeys.GAME_CONFIG_MODE) ?? "");

    /// <summary>A remote client's own member; null where the server runs.</summary>
    public static NetMember? GetLocalMember() => !NetworkServer.active && OwnConnectionId is { } id ? NetUtils.GetMember(id) : null;

    public static NetMember? GetMember(NetPlayer? player) => NetUtils.GetMember(player);

    public static NetMember? GetMemberForPlatform(BaseUserInfo user) =>
        GetPlatform(user) is { } found ? NetUtils.GetMember(found.ConnectionId) : null;

    /// <summary>The model's own list of platform records.</summary>
    public static List<NetPlatform> GetPlatforms() => All<NetPlatform>(KZModelKeys.NET_PLATFORMS);

    public static NetPlatform? GetLocalPlatform() => OwnConnectionId is { } id ? GetPlatform(id) : null;
    public static NetPlatform? GetPlatform(BaseUserInfo user) => First(GetPlatforms(), user, static (one, user) => one.UserInfo == user);
    public static NetPlatform? GetPlatform(NetworkConnection connection) => GetPlatform(connection.connectionId);
    public static NetPlatform? GetPlatform(int connectionId) => Of(GetPlatforms(), connectionId);
    public static NetPlatform? GetPlatformForMember(NetMember? member) => member is null ? null : GetPlatform(member.ConnectionId);

    /// <summary>The platform record of the machine that a bruiser's player sits at. Null, with an error line, when there is none.</summary>
    public static NetPlatform? GetPlatformForBruiser(NetBruiser? bruiser)
    {
        if (bruiser is null) LogLV.LogFormatE("ERROR: Can't get a platform for a null bruiser");
        else if (GetPlatform(bruiser.ConnectionId) is { } platform) return platform;
        else LogLV.LogFormatE("ERROR: Couldn't get a valid platform for bruiser with connID {0}", bruiser.ConnectionId);
        return null;
    }

    /// <summary>The model's own list of voice records.</summary>
    public static List<NetChat> GetChats() => All<NetChat>(KZModelKeys.NET_CHAT);

    public static NetChat? GetLocalChat() => GetChat(GetLocalPlatform());
    public static NetChat? GetChat(BaseUserInfo user) => GetChat(GetPlatform(user));
    public static NetChat? GetChat(int connectionId) => Of(GetChats(), connectionId);

    public static NetBruiser? GetBruiserForActor(Actor actor) => First(Bruisers, actor.netId, static (one, id) => one.IdentityId == id);
    public static List<NetBruiser> GetBruisersForPlatform(NetPlatform platform) => NetUtils.GetPlayers<NetBruiser>(platform.ConnectionId);

    /// <summary>The first bruiser on the stage that belongs to a connection.</summary>
    public static Actor? GetActor(int playerId) => First(Actor.CachedActors, playerId, static (actor, id) => actor.playerID == id);

    public static NetBruiser? GetAI(int controllerId) =>
        First(Bruisers, controllerId, static (one, id) => IsAI(one) && one.ControllerId == id);
    public static NetBruiser? GetAI(NetworkInstanceId identity) =>
        First(Bruisers, identity, static (one, id) => IsAI(one) && one.IdentityId == id);

    /// <summary>The index of a controller's bruiser among those of its connection; -1 for none.</summary>
    public static int GetConnectionPlayerIndex(int connectionId, int controllerId) =>
        NetUtils.GetPlayers<NetBruiser>(connectionId).FindIndex(bruiser => bruiser.ControllerId == controllerId);

    public static List<NetBruiser> GetAllBruisers(bool onlyAlive = false, bool onlyPlayers = false) =>
        Bruisers.FindAll(bruiser => (!onlyAlive || bruiser.Alive) && !(onlyPlayers && IsAI(bruiser)));

    public static List<NetBruiser> GetAllAIBruisers(bool onlyAlive = false) => GetAllBruisers(onlyAlive).FindAll(IsAI);

    /// <summary>The records of dead computer bruisers, which can be used again.</summary>
    public static List<NetBruiser> GetAllAIBruisersFree() => Bruisers.FindAll(static bruiser => IsAI(bruiser) && !bruiser.Alive);

    /// <summary>The bruisers of all members but spectators, without those that are out of the game.</summary>
    public static List<NetBruiser> GetParticipatingPlayers(bool includeAI)
    {
        var bruisers = NetUtils.GetParticipatingPlayers<NetBruiser>(includeGameOver: false);
        if (!includeAI) bruisers.RemoveAll(IsAI);
        return bruisers;
    }

    public static List<NetBruiser> GetRelevantBruisers() => GetParticipatingPlayers(includeAI: true);

    /// <summary>The name of a player for lists: the colour at one machine, else the user name. A length limit of -1 cuts nothing.</summary>
    public static string GetFriendlyPlatformName(NetPlatform platform, int controllerId, int lengthLimit = -1)
    {
        if (NetUtils.IsLocalGame)
        {
            var bruiser = NetUtils.GetPlayer<NetBruiser>(controllerId, platform.ConnectionId);
            return bruiser is not null && GetCrewByID(bruiser.CrewId, createIfMissing: true) is { } crew
                ? $"<{ColorCacheHandler.GetColourLocCode(ColorCacheHandler.GetIndexForCrewColor(crew.CrewColor))}>"
                : $"Player {controllerId + 1}";
        }
        var name = platform.GetName(controllerId);
        if (lengthLimit < 0 || name.Length < lengthLimit) return KZUtils.RawTextWrap(name);
        var cut = lengthLimit < Dots.Length ? ForeignText.Cut(name, lengthLimit) : ForeignText.Cut(name, lengthLimit - Dots.Length) + Dots;
        // A name without a marker must not be taken for a token.
        return cut.Contains('<') ? KZUtils.RawTextWrap(cut) : cut;
    }

    /// <summary>
    /// Whether the match has bruisers, and every member that the stage waits for has its platform record, its set-up and the stage.
    /// </summary>
    public static bool PlayersFullySetup()
    {
        var barrier = Model.Live()?.Get<NetServerSceneManager>();
        var members = NetUtils.GetMembers().FindAll(member => barrier == null || barrier.IsAwaited(member));
        if (members.Exists(static member => GetPlatformForMember(member) is null))
            LogLV.LogFormatI("Error, Missing NetPlatforms, can't setup | Mem: {0} | Plat: {1}", members.Count, GetPlatforms().Count);
        else if (Bruisers.Count == 0)
            LogLV.LogFormatI("Error, Missing NetBruisers, can't setup | Players: {0}", Bruisers.Count);
        else if (members.Find(static member => !member.Setup || !member.Loaded) is { } late)
            LogLV.LogFormatI("Error, Member not setup | Connection: {0} | Setup: {1} | Loaded: {2}",
                late.ConnectionId, late.Setup, late.Loaded);
        else
            return true;
        return false;
    }

    /// <summary>Whether a player's machine has loaded the stage and sent all that a match needs of it.</summary>
    public static bool IsReadyToPlay(NetBruiser bruiser) =>
        GetMember(bruiser) is { Setup: true, Loaded: true } member && GetPlatformForMember(member) is not null;

    static bool IsAI(NetBruiser bruiser) => bruiser.playerType == NetPlayer.PlayerType.AI;
    static NetChat? GetChat(NetPlatform? platform) => platform is null ? null : GetChat(platform.ConnectionId);

    static List<T> All<T>(string key) where T : NetObject, new() => (Model != null ? Model.GetCollection<T>(key) : null) ?? [];

    static T? Of<T>(List<T> records, int connectionId) where T : NetConnectionAssociation =>
        First(records, connectionId, static (record, id) => record.ConnectionId == id);

    /// <summary>Searches a list without allocating a closure.</summary>
    static T? First<T, TKey>(List<T> items, TKey key, Func<T, TKey, bool> matches) where T : class
    {
        foreach (var item in items)
            if (matches(item, key)) return item;
        return null;
    }
}
