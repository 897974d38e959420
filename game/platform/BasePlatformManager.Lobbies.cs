/*
 * Answers the game's lobby calls by forwarding them to the DebugLobby in Loopback, or with a
 * neutral result (false, 0, null or nothing done) while that is null. No lobby state is kept here,
 * and Loopback is looked up afresh on each call, so setting or clearing it takes effect at once.
 * Invites, join codes, kicking and LAN have fixed answers that don't consult it. Members are
 * virtual, so a platform can replace them one by one.
 */
using Lumbervane.Platform.Systems.Online;
using Lumbervane.Platform.Systems.User;
using LV.CorePlatform.Helpers.Client.Part;

namespace LV.CorePlatform;

// Lobbies. There are none, unless a developer has put a DebugLobby beside the manager.
public abstract partial class BasePlatformManager
{
    internal DebugLobby? Loopback { get; set; }

    /// <summary>Whether lobbies are supported. The menu has pages for them only then.</summary>
    public virtual bool HasLobbies => Loopback != null;

    public virtual ILobbyID? CurrentLobbyID => Loopback.Live()?.CurrentLobbyID;
    public virtual bool IsInLobby => Loopback != null && Loopback.IsInLobby;
    public virtual bool IsLobbyHost => Loopback != null && Loopback.IsLobbyHost;
    public virtual bool IsJoiningLobby => Loopback != null && Loopback.IsJoiningLobby;
    /// <summary>
    /// The setter discards its value, so this reads false even just after being set to true.
    /// </summary>
    public virtual bool IsJoinable { get => false; set { } }
    public virtual bool IsLAN { get => false; set { } }
    public virtual int TotalInLobby => Loopback.Live()?.TotalInLobby ?? 0;
    public virtual bool HasLobbyInvite => false;
    public virtual string LobbyInviteHostName => "";
    /// <summary>
    /// Both arguments are dropped, so the requested type and slot limit have no effect on the
    /// loopback lobby.
    /// </summary>
    public virtual void CreateLobby(LOBBY_TYPE lobbyType, uint maxSlots) => Loopback.Live()?.CreateLobby();
    public virtual void LeaveLobby() => Loopback.Live()?.LeaveLobby();
    /// <summary>
    /// The id is ignored: whichever lobby is chosen, the same call is made.
    /// </summary>
    public virtual void JoinLobby(ILobbyID id) => Loopback.Live()?.JoinLobby();
    public virtual void JoinLobbyViaCode(string joinCode) { }
    /// <summary>
    /// Appends without clearing, so passing the same list twice with one lobby found leaves two
    /// entries.
    /// </summary>
    public virtual void GatherLobbies(List<LobbyInformation> info) => info.AddRange(Loopback.Live()?.FoundLobbies ?? []);
    public virtual void SendLobbyData() => Loopback.Live()?.SendLobbyData();
    public virtual bool SetLobbyData(string dataKey, string dataIn) => Loopback != null && Loopback.SetLobbyData(dataKey, dataIn);

    public virtual bool GetLobbyData(string dataKey, out string? dataOut)
    {
        // Assigned first because && skips the call when Loopback is null, and an out parameter
        // must be set on every path.
        dataOut = null;
        return Loopback != null && Loopback.GetLobbyData(dataKey, out dataOut);
    }

    /// <summary>
    /// Inside a lobby the local user is reported as host, without asking IsLobbyHost.
    /// </summary>
    public virtual BaseUserInfo LobbyHost() => Loopback != null && Loopback.IsInLobby ? GetUserBaseInfo() : default;

    public virtual bool GetLobbyInfo(out LobbyInformation lobbyInfo)
    {
        // Passed by ref, so these values are what the loopback starts from, and what the caller
        // gets with false when there is none.
        lobbyInfo = new LobbyInformation { host = BaseUserInfo.Nobody, lobbyType = LOBBY_TYPE.PRIVATE };
        return Loopback != null && Loopback.GetLobbyInfo(ref lobbyInfo);
    }

    public virtual bool GetLobbyUser(OnlineID userID, out BaseUserInfo userData)
    {
        userData = default;
        return Loopback != null && Loopback.GetLobbyUser(userID, out userData);
    }

    /// <summary>
    /// The index is not range-checked here but handed on as it is.
    /// </summary>
    public virtual bool GetLobbyUser(int index, out BaseUserInfo userData)
    {
        userData = default;
        return Loopback != null && Loopback.GetLobbyUser(index, out userData);
    }

    public virtual bool LobbyKickUser(BaseUserInfo info) => false;
    public virtual bool UserIsInLobby(BaseUserInfo user) => Loopback != null && Loopback.UserIsInLobby(user);
    public virtual bool UserIsLobbyHost(BaseUserInfo user) => Loopback != null && Loopback.UserIsLobbyHost(user);
    public virtual bool InviteUserToLobby(BaseUserInfo user) => false;
    public virtual bool JoinInviteLobby() => false;
    public virtual bool ShowPlatformLobbyMenu() => false;
    public virtual bool SendLobbyMessage(PlatformMessageBase message) => Loopback != null && Loopback.SendLobbyMessage(message);

    public virtual bool SendLobbyMessage(BaseUserInfo userInfo, PlatformMessageBase message) =>
        Loopback != null && Loopback.SendLobbyMessage(userInfo, message);
}
