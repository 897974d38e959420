/*
 * Covers the stage change after a game with the loading screen. When a server or client starts,
 * the current round organiser is hooked; its post-game event arms a handler for the next level
 * load, which shows the loading screen and hides the coin screen. The component's static
 * subscriptions and loader registration also begin and end here.
 */
using KZ.Setup;
using KZ.View;
using Skein.Components;
using Wire;

namespace KZ.Core.Loading;

// Shows the loading screen when a session changes to the next stage after a game.
partial class LoadScreenSystem
{
    protected override void OnCreated()
    {
        if (VRUtils.IsVR) OnLoadingScreenShown += RepositionImage;
        Scenes.Loaded += WarmNewScene;
        GlobalSceneLoader.RegisterAsyncResourceLoader(this);
    }

    protected override void OnStarted()
    {
        Global.OnResetNetworkManager += PrepareEventResponses;
        PrepareEventResponses();
        // The start events may already have been raised by now, so the organiser is also hooked
        // directly.
        if (NetworkServer.active) RegisterEventResponsesServer();
        else RegisterEventResponsesClient();
    }

    protected override void OnDestroyed()
    {
        Global.OnResetNetworkManager -= PrepareEventResponses;
        Scenes.Loaded -= WarmNewScene;
        // Needs no VR check: removing a handler that was never added does nothing.
        OnLoadingScreenShown -= RepositionImage;
        Skein.NetworkManager.OnServerStarted -= RegisterEventResponsesServer;
        Skein.NetworkManager.OnClientStarted -= RegisterEventResponsesClient;
        GlobalSceneLoader.UnregisterAsyncResourceLoader(this);
    }

    void PrepareEventResponses()
    {
        Skein.NetworkManager.OnServerStarted += RegisterEventResponsesServer;
        Skein.NetworkManager.OnClientStarted += RegisterEventResponsesClient;
    }

    // Each session has a new round organiser.
    void RegisterEventResponsesServer()
    {
        var organiser = NetRoundOrganiser.Instance;
        // A dedicated server has no client that would hide the screen again.
        if (organiser != null && !Bootstrappers.NetworkBootstrapper.IsDedicatedServer) organiser.OnPostGameEnded += PrepareLoadScreen;
    }

    void RegisterEventResponsesClient()
    {
        RegisterEventResponsesServer();
        var organiser = NetRoundOrganiser.Instance;
        if (organiser != null) organiser.OnClientJoined += HideCoinScreen;
    }

    void PrepareLoadScreen()
    {
        // Removing first keeps a single subscription: after two calls, OnNewLevelLoad is still
        // attached once.
        NetRoundOrganiser.Instance!.OnPreLevelLoad -= OnNewLevelLoad;
        NetRoundOrganiser.Instance.OnPreLevelLoad += OnNewLevelLoad;
    }

    void OnNewLevelLoad()
    {
        // Detaches itself, so a later level load shows nothing until PrepareLoadScreen has run
        // again.
        NetRoundOrganiser.Instance!.OnPreLevelLoad -= OnNewLevelLoad;
        ShowLoadingScreen(LoadingTimes.SuddenStage);
        HideCoinScreen();
    }

    static void HideCoinScreen() => Global.Instance.CoinScreenHandler.Live()?.Hide();
}
