using Lumbervane.Platform.Systems.Online;
using Lumbervane.Platform.Systems.User;
using LV.CorePlatform.Utils.Data;

namespace LV.CorePlatform.Helpers.Client.Part;

/// <summary>
/// A loopback lobby for development. The local user is its host and only member, and gets each message back in the next frame.
/// </summary>
/// <remarks>Add the component to the platform manager's object: the manager then delegates its lobby operations to it.</remarks>
public sealed class DebugLobby : Component
{
    const int PictureSize = 32;

    /// <summary>The made-up lobbies that a search finds. None can be joined.</summary>
    public readonly List<LobbyInformation> FoundLobbies = [];

    /// <summary>Pretends that there is a local wireless network.</summary>
    public bool Wireless;

    readonly Dictionary<string, string> _LobbyData = [];
    readonly HashSet<BaseUserInfo> muted = [];
    BasePlatformManager _Manager = null!;
    bool _inLobby, _JoiningLobby, _leavingLobby, _WantsNewLobby;

    public ILobbyID? CurrentLobbyID => null;
    public bool IsInLobby => _inLobby;
    public bool IsLobbyHost => _inLobby;
    public bool IsJoiningLobby => false;
    public int TotalInLobby => _inLobby ? 1 : 0;

    /// <summary>Pretends that there is voice chat.</summary>
    public bool VoiceEnabled
    {
        get;
        set
        {
            if (field != value) PlatformEvents.VoiceEnabledStateChanged(field = value);
        }
    }

    BaseUserInfo Me => _Manager.GetUserBaseInfo();

    /// <summary>Enters a new lobby in the next frame; while the user is leaving one, after that.</summary>
    public void CreateLobby()
    {
        _WantsNewLobby |= _leavingLobby;
        if (_leavingLobby || _JoiningLobby || _inLobby) return;
        _JoiningLobby = true;
        PlatformEvents.LobbyCreating();
        _Manager.AddToNextUpdate(Enter);
    }

    public void LeaveLobby()
    {
        if (!_inLobby || _JoiningLobby || _leavingLobby) return;
        _leavingLobby = true;
        PlatformEvents.LobbyLeaving();
        _inLobby = _JoiningLobby = false;
        _Manager.AddToNextUpdate(() =>
        {
            _Manager.AddToNextUpdate(EndDeparture);
            PlatformEvents.LobbyLeft();
        });
    }

    /// <summary>Tries to join one of the <see cref="FoundLobbies"/>, which fails in the next frame.</summary>
    public void JoinLobby()
    {
        PlatformEvents.LobbyJoining();
        _Manager.AddToNextUpdate(static () => PlatformEvents.LobbyJoiningFailed(ErrorCode.LOBBY_JOIN_INVALID));
    }

    /// <summary>Reads a value, or the empty text. The result is false either way.</summary>
    public bool GetLobbyData(string dataKey, out string? dataOut)
    {
        dataOut = _inLobby ? _LobbyData.GetValueOrDefault(dataKey, "") : "";
        return false;
    }

    /// <summary>Stores a value while in the lobby. The result is false either way.</summary>
    public bool SetLobbyData(string dataKey, string dataIn)
    {
        if (_inLobby) _LobbyData[dataKey] = dataIn;
        return false;
    }

    public void SendLobbyData()
    {
        if (_inLobby) PlatformEvents.LobbyDataUpdated();
    }

    /// <summary>Fills in host, slots and type. The result is always false.</summary>
    public bool GetLobbyInfo(ref LobbyInformation lobbyInfo)
    {
        (lobbyInfo.host, lobbyInfo.maxSlots) = _inLobby ? (Me, 1u) : (BaseUserInfo.Nobody, 0u);
        lobbyInfo.lobbyType = LOBBY_TYPE.PRIVATE;
        return false;
    }

    public bool GetLobbyUser(int index, out BaseUserInfo userData)
    {
        userData = index == 0 ? Me : BaseUserInfo.Nobody;
        return index == 0;
    }

    public bool GetLobbyUser(OnlineID id, out BaseUserInfo userData) => GetLobbyUser(id == _Manager.GetUserID ? 0 : -1, out userData);
    public Texture GetLobbyUserImage(BaseUserInfo info) => new(PictureSize, PictureSize, new byte[PictureSize * PictureSize * 4]);
    public bool UserIsInLobby(BaseUserInfo user) => user == Me;
    public bool UserIsLobbyHost(BaseUserInfo user) => user == Me;

    public bool SendLobbyMessage(BaseUserInfo userInfo, PlatformMessageBase message)
    {
        if (userInfo != Me) return false;
        SendLobbyMessage(message);
        return true;
    }

    public bool SendLobbyMessage(PlatformMessageBase message)
    {
        if (!_inLobby) return false;
        // Copied at once, because senders reuse their messages.
        var channel = message.MessageType;
        var data = new DataReader(message.CopyMessage());
        _Manager.AddToNextUpdate(() => Deliver(channel, data));
        return true;
    }

    public bool GetVoiceMuted(BaseUserInfo user) => muted.Contains(user);

    public void SetVoiceMuted(BaseUserInfo user, bool mute)
    {
        if (mute ? muted.Add(user) : muted.Remove(user)) PlatformEvents.VoiceMuteStateChanged(user, mute);
    }

    protected override void OnAttached() => (_Manager = Get<BasePlatformManager>()!).Loopback = this;

    void Enter()
    {
        (_inLobby, _JoiningLobby) = (true, false);
        PlatformEvents.LobbyNewHost(Me);
        PlatformEvents.LobbyUserJoined(Me);
        PlatformEvents.LobbyJoined();
        _LobbyData.Clear();
        PlatformEvents.LobbyHost();
    }

    void EndDeparture()
    {
        if (_WantsNewLobby) _Manager.AddToNextUpdate(CreateLobby);
        _leavingLobby = _WantsNewLobby = false;
    }

    void Deliver(MessageTypes channel, DataReader data)
    {
        if (channel == MessageTypes.LOBBY_CLIENT_MESSAGE) PlatformEvents.ReceivedLobbyClientMessage(Me, data);
        else if (_inLobby && channel == MessageTypes.LOBBY_HOST_MESSAGE) PlatformEvents.ReceivedLobbyHostMessage(data);
        else if (_inLobby) PlatformEvents.ReceivedLobbyUserMessage(Me, data);
    }
}
