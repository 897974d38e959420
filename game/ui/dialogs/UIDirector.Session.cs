/*
 * Turns session events into dialogs, floating messages and sounds. A lost or failed connection
 * normally reaches DisplayDisconnectModal, which leaves the session and then shows the reason,
 * goes to the menu without a dialog, or stores the reason while a loading screen is in the way.
 * DeliverWaitingReason sends a stored reason through the same path again. Confirming the dialog
 * runs CheckMenuForce, which decides whether the main menu has to be loaded.
 */
using Audio;
using KZ.Core.Loading;
using KZ.Data;
using KZ.Data.Audio;
using KZ.Networking.Components.Client;
using KZ.Networking.Messaging.Messages;
using KZ.Networking.Model;
using KZ.Networking.Utils;
using KZ.Online;
using KZ.Platform;
using KZ.UI.Menu;
using Skein.Components.Client;
using Skein.Objects;
using Wire;

namespace KZ.Core.UI;

// Messages from the server, and the dialogs for a lost or failed connection.
public sealed partial class UIDirector
{
    public const string ImageModalKey = "Modal/ImageModal", ConfirmDenyKey = "ModalConfirmDeny";
    public const string OrientationModalKey = "ModalVROrientationCorrecter", FloatingMessageKey = "DegradingTextMessage";

    // Another machine provides these texts, so their length and number are limited.
    const int LongestReason = 200, MostMissingSounds = 256;

    /// <summary>The number of server messages that are shown at a time. A new one replaces the oldest.</summary>
    const int MostFloating = 8;

    static readonly HashSet<string> _missingTriggeredAudio = [];

    readonly List<DegradingTextMessage> floating = [];

    /// <summary>
    /// DisplayDisconnectModal fills at most one of the first two, and only while both are null.
    /// </summary>
    string? _onLoadscreenHidden_disconnectReason, _sceneChanged_disconnectReason, shownReason;

    /// <summary>Raised when the dialog about a lost connection has been confirmed.</summary>
    public event Action? OnDisconnectUIClosed;

    /// <summary>Replaces the dialog about a lost connection. Subscribers get the reason.</summary>
    public event Action<string>? OnDisconnectUIOverride;

    static LoadScreenSystem? LoadScreen => Global.HasInstance ? Global.Instance.LevelLoadSystem : null;

    bool ShowingDisconnect => _currentModals.Exists(static modal => modal.TypeFlag == ModalType.Disconnect);

    /// <summary>Subscribes to the session's events, which lose their subscribers whenever the networking object is replaced.</summary>
    public void RegisterWithNetworkManager()
    {
        // Removing first keeps one subscription per event when this runs repeatedly; otherwise one
        // server message would show twice. Removing a handler that isn't subscribed does nothing.
        UnregisterFromSession();
        Skein.NetworkManager.OnConnectFailed += HandleFailedConnection;
        NetClientExit.OnClientDisconnected += DisplayDisconnectModal;
        KZClientTextMessage.OnMessageReceived += ShowFloatingMessage;
        KZClientAudioTrigger.OnMessageReceived += PlayTriggeredAudio;
    }

    /// <summary>Leaves the session and shows the reason, once the loading screen is hidden.</summary>
    public void DisplayDisconnectModal(string reason)
    {
        KZSalaRed.AlTerminarPartidaRed(reason);
        LeaveSession();
        // While a reason waits, later ones are dropped, so the player sees the first cause and not
        // its consequences. The session is left in either case.
        if (_onLoadscreenHidden_disconnectReason is not null || _sceneChanged_disconnectReason is not null) return;

        // A loading screen that is just fading in would cover the dialog.
        var loading = LoadScreen;
        if (loading == null || !loading.LoadScreenActive && !loading.ShowFadeActive)
        {
            if (reason == "DISCONNECT_GAME_COMPLETE") LeaveSilently();
            else CreateDisconnectModal(reason);
        }
        else if (IsSceneComing())
        {
            // The loading screen stays up here, because the load behind it is still going to
            // replace the scene.
            _sceneChanged_disconnectReason = reason;
        }
        else
        {
            // Stored before hiding starts, so that the reason is in place however soon the screen
            // is gone.
            _onLoadscreenHidden_disconnectReason = reason;
            loading.HideLoadingScreen(forceOverride: true);
        }
    }

    /// <summary>Returns to the menu when the dialog about a lost connection is confirmed.</summary>
    public void CheckMenuForce()
    {
        shownReason = null;
        SafeCall.Raise(OnDisconnectUIClosed);
        if (!Global.HasInstance || Global.Instance.SceneLoader.Live() is not { CurrentKey.Length: > 0 } scenes) return;
        var atMenu = scenes.CurrentKey.Equals(Global.MENU_SCENE_NAME, StringComparison.OrdinalIgnoreCase);
        var loading = LoadScreen;
        // Counted before the screen is hidden below, so the decision doesn't depend on what hiding
        // does to the tasks. No loading screen counts as 0.
        var tasks = loading.Live()?.LoadingScreen.Live()?.LoadTasks.Count ?? 0;
        if (atMenu)
        {
            if (loading != null && loading.LoadScreenActive)
            {
                loading.HideLoadingScreen(forceOverride: true);
                Log.Info($"[UIDIRECTOR] CheckMenuForce: Hide loading screen | Menu: {atMenu} | Active: {loading.LoadScreenActive}");
            }
            // At the menu with 0 tasks the player simply stays there. At the menu with 2 tasks, or
            // in any other scene, the menu is loaded anew.
            if (tasks == 0) return;
        }
        Log.Info($"[UIDIRECTOR] CheckMenuForce: Trigger scene reload | Menu: {atMenu} | Loading: {tasks}");
        scenes.LoadMainMenuWithLoadingScreen();
    }

    /// <summary>
    /// Asks a yes-or-no question. The four texts are keys. Cancel means no or, with <paramref name="cancelDismisses"/>, gives no answer.
    /// </summary>
    public void CreateYesNoModal(string title, string body, string yes, string no, Action? yesAct, Action? noAct = null,
        bool overrideLoad = false, bool cancelDismisses = false) =>
        CreateNewModal(overrideLoad, new ModalSpawnParameters(Text(title), Text(body), Text(yes), [Text(no), noAct], [yesAct])
        {
            ModalPrefab = TemplateOf(ConfirmDenyKey),
            cancelDismisses = cancelDismisses,
        });

    /// <summary>
    /// The null title and body keep the template's texts. The request has the default type General,
    /// so it is dropped while a dialog of that type is open.
    /// </summary>
    public void ShowVROrientationModal() =>
        CreateNewModal(false, new ModalSpawnParameters(null, null, Text("CONFIRM"), null, static () => Scenes.Load(Global.MENU_SCENE_NAME))
        {
            ModalPrefab = TemplateOf(OrientationModalKey),
        });

    /// <summary>Plays a sound whose key the server has sent. An unknown key is logged once.</summary>
    public void PlayTriggeredAudio(NetServerMessage? message)
    {
        var key = message?.message ?? "null";
        // A missing message is looked up under the key "null". The size of the set is tested
        // before adding, so after 256 different keys further unknown ones are neither stored nor
        // logged.
        if (AudioLoader.LoadAudio(key) is { } item && item.clip != null && AudioController.HasInstance)
            InterfaceSounds.Play(item.clip, item.volume, item.mixerGroup);
        else if (_missingTriggeredAudio.Count < MostMissingSounds && _missingTriggeredAudio.Add(key))
            Log.Warning("[UI] PlayTriggeredAudio: audio no encontrado: " + key);
    }

    /// <summary>
    /// A key without an entry is returned as it is, so a reason may be either a key or finished
    /// text.
    /// </summary>
    static string Text(string key) => StringLoader.LoadString(key) ?? key;

    static void LeaveSession()
    {
        KZPlatformUtils.ClearOnlineState();
        if (Global.HasInstance) Global.Instance.CoinScreenHandler.Live()?.Hide();
        // A machine that is also running the server keeps its networking up.
        if (!NetworkServer.active) NetworkClient.ShutdownAll();
    }

    /// <summary>Whether a load is in progress that will replace the active scene with the session's stage.</summary>
    static bool IsSceneComing()
    {
        // Global.Instance needs no check: the caller gets here only with a loading screen, which
        // LoadScreen returns only if Global exists. Without a configured stage, or with that stage
        // already active, the answer is false.
        var stage = Global.Instance.Model.Live()?.GetItem<NetString>(KZModelKeys.GAME_CONFIG_MAP)?.Value;
        return stage is not null && !stage.Equals(Scenes.Active.Name, StringComparison.OrdinalIgnoreCase) && Scenes.Loading;
    }

    static void LeaveSilently()
    {
        Log.Info("HANDLING SERVER DISCONNECT -> LOADING MENU");
        var loading = LoadScreen;
        if (loading == null) return;
        loading.LoadingScreen.Live()?.SetupForMenu();
        loading.ShowLoadingScreen(LoadingTimes.Leaving, static () =>
        {
            // The menu can be loaded only once the start-up sequence is complete and a scene
            // loader is alive; otherwise the connection is just dropped.
            if (Global.StartupSequenceComplete && Global.Instance.SceneLoader.Live() is { } scenes) scenes.LoadMainMenuWithLoadingScreen();
            else KZNetUtils.DisconnectSelf(true);
        });
    }

    void UnregisterFromSession()
    {
        Skein.NetworkManager.OnConnectFailed -= HandleFailedConnection;
        NetClientExit.OnClientDisconnected -= DisplayDisconnectModal;
        KZClientTextMessage.OnMessageReceived -= ShowFloatingMessage;
        KZClientAudioTrigger.OnMessageReceived -= PlayTriggeredAudio;
    }

    void HandleFailedConnection()
    {
        if (NetClientExit.OnDisconnectOverride is not { } instead)
        {
            DisplayDisconnectModal("MENU_ONLINE_CONNECTION_FAILED");
            return;
        }
        // Cleared before the call, so the replacement serves one failure only, and one that it
        // sets itself for the next failure isn't wiped.
        NetClientExit.OnDisconnectOverride = null;
        instead();
    }

    void DeliverWaitingReason(ref string? waiting)
    {
        if (waiting is not { } reason) return;
        // Must be cleared first, since DisplayDisconnectModal returns early while a reason is
        // waiting.
        waiting = null;
        DisplayDisconnectModal(reason);
    }

    void CreateDisconnectModal(string reason)
    {
        LogLV.Log("[UIDIRECTOR] CreateDisconnectModal: Setup spawn params | Reason: " + reason, LogLV.LogType.LogInfo, alwaysLog: true);
        // With subscribers no dialog opens, so CheckMenuForce isn't run from here and returning to
        // the menu is up to them.
        if (OnDisconnectUIOverride is not null)
        {
            SafeCall.Raise(OnDisconnectUIOverride, reason);
            return;
        }
        // A second request is dropped while such a dialog is open, so the stored reason stays that
        // of the visible one.
        if (!ShowingDisconnect) shownReason = reason;
        var body = Text(Markup.Escape(reason, LongestReason));
        var confirm = StringLoader.LoadString("MODAL_PRESS_ANY_KEY") ?? "CONFIRM";
        var title = Text(reason == Skein.NetworkManager.StageFailed ? "LOAD_STAGE_FAILED_TITLE" : "DISCONNECTED_TITLE");
        // The reason also serves as the picture key that ModalImageText reads, here without
        // escaping. One with no picture of its own gets a default.
        CreateNewModal(false, new ModalSpawnParameters(ModalType.Disconnect, title, body, confirm, [reason], CheckMenuForce)
        {
            ModalPrefab = TemplateOf(ImageModalKey),
            allowAnyKeyDismiss = true,
            showBlur = true,
        });
    }

    void ShowFloatingMessage(NetServerMessage message)
    {
        // Without a loading screen neither pattern matches, so isMessageAllowed alone decides, as
        // it does during a pause.
        var allowed = isMessageAllowed
            || !PauseManager.IsPaused && LoadScreen.Live() is { Ocultandose: true } or { LoadScreenActive: false };
        Log.Info($"[UI] Mensaje '{message.message}' permitido={allowed} (por carga={isMessageAllowed})");
        if (!allowed || TemplateOf(FloatingMessageKey).Live()?.Instantiate()?.Get<DegradingTextMessage>() is not { } text) return;
        text.StartLife(message);
        // Messages that have ended by themselves are swept out first, so only living ones count.
        // With eight alive, the new one makes nine and the first, the oldest, is destroyed; its
        // entry goes in a later sweep.
        floating.RemoveAll(static one => one == null);
        floating.Add(text);
        if (floating.Count > MostFloating) floating[0].GameObject.Destroy();
    }

    /// <summary>
    /// The set is static and outlives the director; after clearing, an unknown key is logged again.
    /// </summary>
    internal static void ResetStatics() => _missingTriggeredAudio.Clear();
}
