using System.Reflection;
using LV.CorePlatform.Utils.Data;

namespace LV.CorePlatform;

public enum TryOnlineResult { PASS, FAIL, CHECKING }

public enum ErrorCode
{
    LOBBY_CONNECTION_FAILED, LOBBY_CREATE_UNSUPPORTED_TYPE, LOBBY_CREATE_INVALID, LOBBY_CREATE_UNKNOWN, LOBBY_JOIN_INVALID, LOBBY_JOIN_FULL,
    LOBBY_JOIN_UNKNOWN, LOBBY_LOCAL_CONNECTION_FAILED, UNKNOWN,
}

/// <summary>What the platform tells the game. Handlers may come and go from any thread; they run on the main one if nothing else is said.</summary>
public static class PlatformEvents
{
    /// <summary>The game has been started.</summary>
    public static event Action? OnGameSetup;
    public static event Action? OnPlatformInitializedEvent;

    /// <summary>The last blocker of the start-up is gone.</summary>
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

    /// <summary>Controller and result.</summary>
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

    /// <summary>Slot, local user id, whether it has joined.</summary>
    public static event Action<int, int, bool>? OnLocalUserChanged;

    /// <summary>Slot, local user id, whether it may go online.</summary>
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

    /// <summary>Whether a microphone is allowed, and the controller.</summary>
    public static event Action<bool, int>? OnVoiceMicChangeEvent;

    /// <summary>The bytes of a server record and their number.</summary>
    public static event Action<byte[], int>? OnSendServerInfoUpdate;
#pragma warning restore CS0067

    internal static void GameSetup() => Raise(OnGameSetup, static handler => handler());
    internal static void PlatformInitialized() => Raise(OnPlatformInitializedEvent, static handler => handler());
    internal static void PlatformLoadUnblocked() => Raise(OnPlatformLoadUnblockedEvent, static handler => handler());
    internal static void PlatformGamePause(bool on) => Raise(OnPlatformGamePauseEvent, handler => handler(on));
    internal static void SaveLocalStarted() => Raise(OnSaveLocalStartedEvent, static handler => handler());
    internal static void SaveLocalFilesCompleteEvent(string[] files) => Raise(OnSaveLocalFilesCompleteEvent, handler => handler(files));
    internal static void SaveLocalComplete() => Raise(OnSaveLocalCompleteEvent, static handler => handler());
    internal static void LoadLocalStarted() => Raise(OnLoadLocalStartedEvent, static handler => handler());
    internal static void LoadLocalFilesComplete(string[] files) => Raise(OnLoadLocalFilesCompleteEvent, handler => handler(files));
    internal static void LoadLocalComplete() => Raise(OnLoadLocalCompleteEvent, static handler => handler());
    internal static void OffMainThreadDataLoaded(string file, byte[] data) => Raise(OnOffMainThreadDataLoaded, handler => handler(file, data));
    internal static void SaveLoadFail(bool save) => Raise(OnSaveLoadFailEvent, handler => handler(save));

    internal static void OnlineCheckComplete(int controller, TryOnlineResult result) =>
        Raise(OnOnlineCheckCompleteEvent, handler => handler(controller, result));

    internal static void FriendsListUpdated(BaseUserInfo[]? list) => Raise(OnFriendsListUpdatedEvent, handler => handler(list));

    // Each handler by itself: settings, costumes and key bindings all wait for the same event.
    static void Raise<T>(T? handlers, Action<T> call) where T : Delegate
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                call(handler);
            }
            catch (Exception error)
            {
                Log.Exception(error, handler.Target as EngineObject);
            }
        }
    }

    internal static void ResetStatics()
    {
        foreach (var field in typeof(PlatformEvents).GetFields(BindingFlags.Static | BindingFlags.NonPublic)) field.SetValue(null, null);
    }
}
