using KZ.Core;
using KZ.Core.Loading;
using KZ.Game;
using KZ.Online;
using KZ.Platform.Lobby;
using Skein;
using Skein.Contexts;

namespace KZ.UI;

/// <summary>The way from a menu into a match of this machine, which the set-up and the cups share.</summary>
static class HostLaunch
{
    const float LeastLoadingTime = 3, RefusalTime = 5;

    public static LoadScreenDisplayHandler? LoadingScreen => Loading.Live()?.LoadingScreen;

    /// <summary>The loading screen is up.</summary>
    public static bool Covered => Loading.Live() is { LoadScreenActive: true };

    static LoadScreenSystem? Loading => Global.HasInstance ? Global.Instance.LevelLoadSystem : null;

    /// <summary>Whether a countdown may begin; if not, the players are told why.</summary>
    public static bool MayStart()
    {
        if (!LobbyParts.AnybodyReady)
        {
            Refuse("MENU_START_NOBODY_READY");
            return false;
        }
        // Or the room would let this machine in during the countdown, and wait for it in its own match.
        KZSalaRed.StopKnocking();
        if (KZSalaRed.PuedeEmpezar(out var reason)) return true;
        KZMenuRed.Aviso(reason);
        return false;
    }

    /// <summary>Asks the room again when the countdown is over, for somebody may have come meanwhile. A no calls the start off.</summary>
    public static bool MayLaunch(StartGameCountdown? countdown)
    {
        if (KZSalaRed.CloseDoors(out var reason)) return true;
        KZMenuRed.Aviso(reason);
        countdown.Live()?.TerminateTimer();
        return false;
    }

    public static void Refuse(string key) => NotificationTicker.Instance.Live()?.ShowMessage(key, true, RefusalTime, broadcastToLobby: false);

    public static void ShowStage(string? stage)
    {
        LoadingScreen.Live()?.SetSubTitle(stage);
        LoadingScreen.Live()?.SetSceneLoading(stage);
    }

    /// <summary>Shows the loading screen and launches the host behind it.</summary>
    /// <param name="giveRotation">Runs once, when this launch has its game manager.</param>
    /// <param name="countdown">Is called off if the host fails; the director then takes the loading screen away and says so.</param>
    public static void Begin(Action giveRotation, StartGameCountdown? countdown)
    {
        Loading.Live()?.ShowLoadingScreen(LeastLoadingTime, Launch);

        void Launch()
        {
            Log.Info("Launching Host...");
            NetMemberContext.LocalHostedGame = true;
            KZConexionDirecta.PrepararAnfitrion();
            GameManagerNew.OnGameManagerCreated += Created;
            NetworkManager.OnConnectFailed += Failed;
            Global.Instance.WireManager!.LaunchHost();
        }

        void Created()
        {
            Forget();
            giveRotation();
        }

        void Failed()
        {
            Forget();
            NetMemberContext.Clear();
            LobbyParts.Announce(LobbyState.SetStates.LobbyIdle);
            countdown.Live()?.TerminateTimer();
        }

        void Forget()
        {
            GameManagerNew.OnGameManagerCreated -= Created;
            NetworkManager.OnConnectFailed -= Failed;
        }
    }
}
