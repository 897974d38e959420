using KZ.Core;
using KZ.Core.Loading;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Online;
using KZ.Platform.Lobby;
using Skein;
using Skein.Contexts;

namespace KZ.UI;

/// <summary>Launches a match that this machine hosts, for the match settings and the cups.</summary>
static class HostLaunch
{
    const float RefusalTime = 5;

    public static LoadScreenDisplayHandler? LoadingScreen => Loading.Live()?.LoadingScreen;

    /// <summary>Whether the loading screen is up.</summary>
    public static bool Covered => Loading.Live() is { LoadScreenActive: true };

    static LoadScreenSystem? Loading => Global.HasInstance ? Global.Instance.LevelLoadSystem : null;

    /// <summary>
    /// Whether the countdown to a mode can begin. If not, the players are told why. Ends the attempts to get back into a room, too.
    /// </summary>
    public static bool MayStart(GameModeEnum mode)
    {
        if (!LobbyParts.AnybodyReady)
        {
            Refuse("MENU_START_NOBODY_READY");
            return false;
        }
        // Stops attempts to join a room: a room could admit this machine during the countdown, and then wait for it.
        KZSalaRed.StopRejoining();
        if (KZSalaRed.MayStart(mode, out var reason)) return true;
        KZMenuRed.Aviso(reason);
        return false;
    }

    /// <summary>
    /// Checks the room again after the countdown, since somebody may have joined. Cancels the countdown if the match can't start.
    /// </summary>
    public static bool MayLaunch(GameModeEnum mode, StartGameCountdown? countdown)
    {
        if (KZSalaRed.CloseAdmission(mode, out var reason)) return true;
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

    /// <summary>Shows the loading screen and starts the host behind it.</summary>
    /// <param name="giveRotation">Called once, when the game manager of this match exists.</param>
    /// <param name="countdown">
    /// Cancelled if the host can't start. The UI director then hides the loading screen and shows the error.
    /// </param>
    public static void Begin(Action giveRotation, StartGameCountdown? countdown)
    {
        Loading.Live()?.ShowLoadingScreen(LoadingTimes.BeforeMatch, Launch);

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
