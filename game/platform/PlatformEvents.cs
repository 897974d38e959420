using System.Reflection;
using LV.CorePlatform.Utils.Data;

namespace LV.CorePlatform;

public enum TryOnlineResult { PASS, FAIL, CHECKING }

public enum ErrorCode
{
    LOBBY_CONNECTION_FAILED, LOBBY_CREATE_UNSUPPORTED_TYPE, LOBBY_CREATE_INVALID, LOBBY_CREATE_UNKNOWN, LOBBY_JOIN_INVALID, LOBBY_JOIN_FULL,
    LOBBY_JOIN_UNKNOWN, LOBBY_LOCAL_CONNECTION_FAILED, UNKNOWN,
}

/// <summary>
/// Events from the platform for the game. Handlers may be added and removed on any thread. They run on the main thread unless an event says
/// otherwise.
/// </summary>
public static class PlatformEvents
{
    /// <summary>The game has been started.</summary>
    public static event Action? OnGameSetup;
    public static event Action? OnPlatformInitializedEvent;

    /// <summary>The last blocker of the start-up has been removed.</summary>
    public static event Action? OnPlatformLoadUnblockedEvent;

    /// <summary>A dialog has begun or ceased to cover the game.</summary>
    public static event Action<bool>? OnPlatformGamePauseEvent;

    public static event Action? OnSaveLocalStartedEvent;

    /// <summary>The names of the files that have been written; comes just before <see cref="OnSaveLocalCompleteEvent"/>.</summary>
    public static event Action<string[]>? OnSaveLocalFilesCompleteEvent;
    public static event Action? OnSaveLocalCompleteEvent;

    public static event Action? OnLoadLocalStartedEvent;

    /// <summary>The names of the files that were asked for, there or not; comes just before <see cref="OnLoadLocalCompleteEvent"/>.</summary>
    public static event Action<string[]>? OnLoadLocalFilesCompleteEvent;
    public static event Action? OnLoadLocalCompleteEvent;

    /// <summary>A file has been read. Runs on the file worker's thread.</summary>
    public static event Action<string, byte[]>? OnOffMainThreadDataLoaded;

    /// <summary>The player has given up after a failed save (true) or load (false).</summary>
    public static event Action<bool>? OnSaveLoadFailEvent;

    /// <summary>Arguments: controller, result.</summary>
    public static event Action<int, TryOnlineResult>? OnOnlineCheckCompleteEvent;
    public static event Action<BaseUserInfo[]?>? OnFriendsListUpdatedEvent;

    // Only a platform with online services raises these. Lobby, menus and session listen to them all the same.
#pragma warning disable CS0067
    public static event Action? OnOnlineConnectionLost;
    public static event Action? OnSystemWaking;
    public static event Action<bool>? OnPlatformGameSleepEvent;
    public static event Action<int>? OnOnlineCheckStartedEvent;
    public static event Action<bool>? OnMainUserStateEvent;
    public static event Action? OnMainUserClearedEvent;

    /// <summary>Arguments: slot, local user id, whether the user has joined.</summary>
    public static event Action<int, int, bool>? OnLocalUserChanged;

    /// <summary>Arguments: slot, local user id, whether the user may go online.</summary>
    public static event Action<int, int, bool>? OnOnlineAllowedChangeEvent;

    public static event Action? OnLobbyCreatingEvent;
    public static event Action? OnLobbyJoiningEvent;
    public static event Action? OnLobbyJoinedEvent;
    public static event Action? OnLobbyLeavingEvent;
    public static event Action? OnLobbyLeftEvent;
    public static event Action? OnLobbyHostEvent;
    public static event Action? OnLobbyDataUpdatedEvent;
    public static event Action<ErrorCode>? OnLobbyCreationFailedEvent;
    public static event Action<ErrorCode>? OnLobbyJoiningFailedEvent;
    public static event Action<BaseUserInfo>? OnLobbyUserJoinedEvent;
    public static event Action<BaseUserInfo>? OnLobbyUserLeftEvent;
    public static event Action<BaseUserInfo>? OnLobbyNewHostEvent;
    public static event Action<DataReader>? OnReceivedLobbyHostMessageEvent;
    public static event Action<BaseUserInfo, DataReader>? OnReceivedLobbyClientMessageEvent;
    public static event Action<BaseUserInfo, DataReader>? OnReceivedLobbyUserMessageEvent;

    public static event Action<BaseUserInfo>? OnUserPictureLoadedEvent;
    public static event Action<bool>? OnVoiceEnabledStateChangedEvent;
    public static event Action<BaseUserInfo, bool>? OnVoiceActiveStateChangedEvent;
    public static event Action<BaseUserInfo, bool>? OnVoiceMuteStateChangedEvent;

    /// <summary>Arguments: whether a microphone is allowed, controller.</summary>
    public static event Action<bool, int>? OnVoiceMicChangeEvent;

    /// <summary>Arguments: the bytes of a server record, their number.</summary>
    public static event Action<byte[], int>? OnSendServerInfoUpdate;
#pragma warning restore CS0067

    // A handler that throws does not keep the event from the others: settings, costumes and key bindings all wait for the same one.
    public static void GameSetup() => SafeCall.Raise(OnGameSetup);
    public static void PlatformInitialized() => SafeCall.Raise(OnPlatformInitializedEvent);
    public static void PlatformLoadUnblocked() => SafeCall.Raise(OnPlatformLoadUnblockedEvent);
    public static void OnlineConnectionLost() => SafeCall.Raise(OnOnlineConnectionLost);
    public static void PlatformGamePause(bool on) => SafeCall.Raise(OnPlatformGamePauseEvent, on);
    public static void SaveLocalStarted() => SafeCall.Raise(OnSaveLocalStartedEvent);
    public static void SaveLocalFilesCompleteEvent(string[] files) => SafeCall.Raise(OnSaveLocalFilesCompleteEvent, files);
    public static void SaveLocalComplete() => SafeCall.Raise(OnSaveLocalCompleteEvent);
    public static void LoadLocalStarted() => SafeCall.Raise(OnLoadLocalStartedEvent);
    public static void LoadLocalFilesComplete(string[] files) => SafeCall.Raise(OnLoadLocalFilesCompleteEvent, files);
    public static void LoadLocalComplete() => SafeCall.Raise(OnLoadLocalCompleteEvent);
    public static void OffMainThreadDataLoaded(string file, byte[] data) => SafeCall.Raise(OnOffMainThreadDataLoaded, file, data);
    public static void SaveLoadFail(bool save) => SafeCall.Raise(OnSaveLoadFailEvent, save);

    public static void OnlineCheckComplete(int controller, TryOnlineResult result) =>
        SafeCall.Raise(OnOnlineCheckCompleteEvent, controller, result);

    public static void FriendsListUpdated(BaseUserInfo[]? list) => SafeCall.Raise(OnFriendsListUpdatedEvent, list);

    public static void MainUserState(bool signedIn) => SafeCall.Raise(OnMainUserStateEvent, signedIn);
    public static void PlatformGameSleep(bool asleep) => SafeCall.Raise(OnPlatformGameSleepEvent, asleep);
    public static void LobbyCreating() => SafeCall.Raise(OnLobbyCreatingEvent);
    public static void LobbyJoining() => SafeCall.Raise(OnLobbyJoiningEvent);
    public static void LobbyCreationFailed(ErrorCode code) => SafeCall.Raise(OnLobbyCreationFailedEvent, code);
    public static void LobbyJoiningFailed(ErrorCode code) => SafeCall.Raise(OnLobbyJoiningFailedEvent, code);
    public static void LocalUserChanged(int slot, int user, bool joined) => SafeCall.Raise(OnLocalUserChanged, slot, user, joined);
    public static void OnlineAllowedChange(int slot, int user, bool allowed) => SafeCall.Raise(OnOnlineAllowedChangeEvent, slot, user, allowed);
    public static void VoiceEnabledStateChanged(bool enabled) => SafeCall.Raise(OnVoiceEnabledStateChangedEvent, enabled);
    public static void VoiceMuteStateChanged(BaseUserInfo user, bool muted) => SafeCall.Raise(OnVoiceMuteStateChangedEvent, user, muted);
    public static void LobbyJoined() => SafeCall.Raise(OnLobbyJoinedEvent);
    public static void LobbyHost() => SafeCall.Raise(OnLobbyHostEvent);
    public static void LobbyDataUpdated() => SafeCall.Raise(OnLobbyDataUpdatedEvent);
    public static void LobbyUserJoined(BaseUserInfo user) => SafeCall.Raise(OnLobbyUserJoinedEvent, user);
    public static void UserPictureLoaded(BaseUserInfo user) => SafeCall.Raise(OnUserPictureLoadedEvent, user);
    public static void VoiceActiveStateChanged(BaseUserInfo user, bool active) => SafeCall.Raise(OnVoiceActiveStateChangedEvent, user, active);
    public static void VoiceMicChange(bool allowed, int controller) => SafeCall.Raise(OnVoiceMicChangeEvent, allowed, controller);
    public static void LobbyLeaving() => SafeCall.Raise(OnLobbyLeavingEvent);
    public static void LobbyLeft() => SafeCall.Raise(OnLobbyLeftEvent);
    public static void LobbyUserLeft(BaseUserInfo user) => SafeCall.Raise(OnLobbyUserLeftEvent, user);
    public static void LobbyNewHost(BaseUserInfo host) => SafeCall.Raise(OnLobbyNewHostEvent, host);
    public static void ReceivedLobbyHostMessage(DataReader data) => SafeCall.Raise(OnReceivedLobbyHostMessageEvent, data);

    public static void ReceivedLobbyClientMessage(BaseUserInfo sender, DataReader data) =>
        SafeCall.Raise(OnReceivedLobbyClientMessageEvent, sender, data);

    public static void ReceivedLobbyUserMessage(BaseUserInfo sender, DataReader data) =>
        SafeCall.Raise(OnReceivedLobbyUserMessageEvent, sender, data);

    internal static void ResetStatics()
    {
        foreach (var field in typeof(PlatformEvents).GetFields(BindingFlags.Static | BindingFlags.NonPublic)) field.SetValue(null, null);
    }
}
