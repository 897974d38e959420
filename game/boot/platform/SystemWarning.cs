using KZ.Core;
using KZ.Core.Loading;
using KZ.Data;
using KZ.Networking.Utils;
using KZ.Platform.Lobby;
using KZ.UI;
using KZ.Utils;
using LV.CorePlatform;
using LV.CorePlatform.Utils;
using Wire;

namespace KZ.Platform.Utils;

/// <summary>
/// Returns to the menu when the main user has signed out or the device has slept, and translates the captions of the platform's dialogs.
/// </summary>
public sealed class SystemWarning : Component
{
    const string _codeMainUserLost = "MENU_LOGOUT_WARNING";

    string _mainUserLostMessage = "A sign-in status change has occurred";

    /// <summary>The main user at the time of the warning.</summary>
    int mainLocalID;

    /// <summary>Whether a return to the menu is in progress. Further ones are ignored then.</summary>
    bool _forced;

    public BasePlatformManager Manager => BasePlatformManager.Instance;

    static LoadScreenSystem? Loading => Global.HasInstance ? Global.Instance.LevelLoadSystem : null;
    static bool IsCovered => Loading.Live() is { LoadScreenActive: true };
    bool UserHasChanged => Manager != null && (mainLocalID != Manager.MainUserID || !Manager.MainUserSignedIn);

    /// <summary>Translates the captions. One that the language lacks stays as it is.</summary>
    public void LoadLanguage()
    {
        Translate(ref PlatformSystemMessenger.SYSTEM_MESSAGE_OK, "OK");
        Translate(ref PlatformSystemMessenger.SYSTEM_MESSAGE_YES, "YES");
        Translate(ref PlatformSystemMessenger.SYSTEM_MESSAGE_NO, "NO");
        Translate(ref _mainUserLostMessage, _codeMainUserLost);

        static void Translate(ref string text, string key) => text = StringLoader.LoadString(key) ?? text;
    }

    /// <summary>Continues after the player has confirmed the warning, but not before the loading screen is hidden.</summary>
    public void SignoutOkButton()
    {
        LoadScreenSystem.OnLoadingScreenHidden -= OnPrimUserLost;
        if (IsCovered) LoadScreenSystem.OnLoadingScreenHidden += OnPrimUserLost;
        else OnPrimUserLost();
    }

    public void OnPrimUserLost()
    {
        LoadScreenSystem.OnLoadingScreenHidden -= OnPrimUserLost;
        if (_forced) return;
        _forced = true;
        if (UserHasChanged) ForceMenu();
        else if (KZUIInputHandler.Current.Live() is { AllowedInputPlayerID: [] } input) input.ResetActivePlayersToDefault();
    }

    /// <summary>
    /// Ends the session, closes all dialogs, signs a changed user out, and loads the menu unless the current scene works without a user.
    /// </summary>
    public void ForceMenu()
    {
        if (KZUtils.NoUserSafeScenes.Contains(Scenes.Active.Name)) StayInScene();
        else LeaveStage();
    }

    protected override void OnCreated()
    {
        StringLoader.OnLanguageLoaded += LoadLanguage;
        PlatformEvents.OnMainUserStateEvent += OnMainUserState;
        PlatformEvents.OnPlatformGameSleepEvent += OnSleep;
        Scenes.ActiveChanged += OnSceneChanged;
        LoadLanguage();
    }

    protected override void OnDestroyed()
    {
        StringLoader.OnLanguageLoaded -= LoadLanguage;
        PlatformEvents.OnMainUserStateEvent -= OnMainUserState;
        PlatformEvents.OnPlatformGameSleepEvent -= OnSleep;
        Scenes.ActiveChanged -= OnSceneChanged;
        LoadScreenSystem.OnLoadingScreenHidden -= OnPrimUserLost;
    }

    void OnSceneChanged(Scene from, Scene to)
    {
        if (to.Name == Global.MENU_SCENE_NAME) _forced = false;
    }

    // A game that another machine hosts has gone on without this one.
    void OnSleep(bool asleep)
    {
        if (!asleep || !NetworkClient.active || NetworkServer.active) return;
        _forced = true;
        ForceMenu();
    }

    void OnMainUserState(bool signedIn)
    {
        if (signedIn || Manager.MainUserID < 0) return;
        mainLocalID = Manager.MainUserID;
        Manager.ShowSystemMessageOK(_mainUserLostMessage, SignoutOkButton);
    }

    void StayInScene()
    {
        KZPlatformUtils.ClearOnlineState();
        KZNetUtils.DisconnectSelf(loadMenuScene: false);
        FlushModals();
        SignOutChangedUser();
        NetworkClient.ShutdownAll();
        if (IsCovered) Loading!.HideLoadingScreen(forceOverride: true);
        _forced = false;
    }

    void LeaveStage()
    {
        if (LobbyManager.Instance.Live()?.LobbyStates.Live() is { } lobby) lobby.SelfState = LobbyState.Game.Menu;
        if (Loading.Live()?.LoadingScreen.Live() is { } screen)
        {
            screen.SetupForMenu();
            screen.ShowImage();
        }
        FlushModals();
        KZPlatformUtils.ClearOnlineState();
        SignOutChangedUser();
        KZNetUtils.DisconnectSelf();
        Scenes.Load(Global.MENU_SCENE_NAME);
    }

    static void FlushModals() => Global.Instance.UIDirector.Live()?.FlushModals();

    void SignOutChangedUser()
    {
        if (!UserHasChanged) return;
        Manager.ClearMainUser();
        KZPlatformUtils.SignoutAll();
    }
}
