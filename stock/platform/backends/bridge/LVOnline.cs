/*
 * Answers questions about the lobby from two sources: the library's lobby object for its state,
 * and the cached _users and _host for the people in it. The user lookups all end in the overload
 * that takes an index, which turns a miss into false and Nobody. The code here reads these fields
 * but never assigns or fills them, so a subclass has to keep them current. The virtual methods at
 * the end are its places to act.
 */
using Lumbervane.Platform;
using Lumbervane.Platform.Systems.Online;
using Lumbervane.Platform.Systems.User;

namespace LV.CorePlatform.LVPlatform;

/// <summary>The bridge's part for lobbies. It answers from the current lobby; making, joining and talking are left to a back-end.</summary>
public class LVOnline
{
    /// <summary>A message that waits to be sent.</summary>
    public readonly record struct MessageQueue(UserInfo target, byte[] message, uint size);

    public const int MAX_RECONNECTS = 3, MAX_RESEND_TRY = 3;
    public const int MESSAGE_LOG_LEVEL_INFO = 33, MESSAGE_LOG_LEVEL_WARN = 34, MESSAGE_LOG_LEVEL_ERRO = 36, MESSAGE_LOG_LEVEL_ERRO_RETRYFAIL = 68;
    public const string JOINED_FOR_NONE_INITIAL_USERID = "Not initial user. Joining failed.";

    /// <summary>
    /// Reported as the lobby's size and passed to the invitation window; the maxSlots given to
    /// CreateLobby does not change it.
    /// </summary>
    const int Slots = 8;

    protected readonly List<UserInfo> lobbyStatusCache = [];
    protected readonly List<BaseUserInfo> _lobbyUsers = [], _users = [];
    protected readonly Queue<MessageQueue> _waitingMessages = [];
    protected readonly Lock _sendLocker = new();
    protected int _connectionTrys, _sendTry, skipCounter, eventCounter;
    protected BaseUserInfo _host = BaseUserInfo.Nobody, _localInfo = BaseUserInfo.Nobody;
    protected PlatformMessageBase? _kickMessage;
    protected LocalID _wantedUser = LocalID.INVALID_ID;
    protected ILobbyID? _wantedLobby;
    protected ITaskResult? _currentTask;
    /// <summary>
    /// Null means no lobby; the properties below then answer null, false or 0.
    /// </summary>
    protected ILobby? _currentLobby;

    /// <summary>Setting it does nothing.</summary>
    public ILobby? CurrentLobby { get => _currentLobby; set { } }

    public ILobbyID? CurrentLobbyID => _currentLobby?.LobbyID;
    public bool IsInLobby => _currentLobby is { IsInLobby: true };
    public bool IsLobbyHost => _currentLobby is { IsLobbyHost: true };
    /// <summary>
    /// A pending task counts as joining too, even before there is a lobby object, so _currentTask
    /// must be cleared when the task ends.
    /// </summary>
    public bool IsJoiningLobby => _currentTask is not null || _currentLobby is { IsJoiningLobby: true };
    public int TotalInLobby => _currentLobby?.TotalInLobby ?? 0;
    public bool HasLobbyInvite => false;

    public BaseUserInfo LobbyHost() => _host;
    public bool UserIsLobbyHost(BaseUserInfo user) => _currentLobby?.Host == user.LVInfo;
    public bool UserIsInLobby(BaseUserInfo user) => _users.Contains(user);
    /// <summary>
    /// FindIndex gives -1 when nobody matches, which the index overload accepts as a miss.
    /// </summary>
    public bool UserIsInLobby(UserInfo info, out BaseUserInfo userData) => GetLobbyUser(_users.FindIndex(user => user.LVInfo == info), out userData);
    public bool GetLobbyUser(OnlineID id, out BaseUserInfo userData) => GetLobbyUser(_users.FindIndex(user => user.OnlineID == id), out userData);

    /// <summary>
    /// With two users, 0 and 1 are found, while -1 and 2 give false and Nobody, so callers need no
    /// range check.
    /// </summary>
    public bool GetLobbyUser(int index, out BaseUserInfo userData)
    {
        var exists = index >= 0 && index < _users.Count;
        userData = exists ? _users[index] : BaseUserInfo.Nobody;
        return exists;
    }

    /// <summary>
    /// The information is filled in even without a lobby, then as PRIVATE; the result tells whether
    /// it describes a real one.
    /// </summary>
    public bool GetLobbyInfo(out LobbyInformation lobbyInfo)
    {
        var type = _currentLobby is { Joinable: true } ? LOBBY_TYPE.PUBLIC : LOBBY_TYPE.PRIVATE;
        lobbyInfo = new LobbyInformation { host = _host, maxSlots = Slots, lobbyType = type };
        return _currentLobby is not null;
    }

    /// <summary>Opens the platform's list of friends to invite.</summary>
    public bool ShowPlatformLobbyMenu()
    {
        // Without a lobby nothing opens, yet the answer is still true, so it does not prove that a
        // window appeared.
        _currentLobby?.ShowInviteUI(Users.PrimaryUser, Slots);
        return true;
    }

    public virtual bool LobbyKickUser(BaseUserInfo info) => false;
    public virtual bool SendLobbyMessage(PlatformMessageBase message) => false;
    public virtual bool SendLobbyMessage(BaseUserInfo userInfo, PlatformMessageBase message) => false;
    public virtual string? LobbyStatus() => null;
    public virtual BaseUserInfo GetUserDetails(UserInfo user) => BaseUserInfo.Nobody;
    public virtual BaseUserInfo GetUserDetails(LocalID user) => BaseUserInfo.Nobody;
    public virtual void CreateLobby(LOBBY_TYPE lobbyType, uint maxSlots) { }
    public virtual void JoinLobby(ILobbyID id) { }
    public virtual void LeaveLobby() { }
    public virtual void SendRawMessage(UserInfo target, byte[] message, uint size) { }
    public virtual void OnlineUpdate() { }
}
