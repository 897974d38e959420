using KZ.Networking.Components.Client;
using KZ.Networking.Model;
using Skein.Components;
using Skein.Components.Client;
using Skein.Objects;

namespace KZ.Networking.Components.Server;

/// <summary>Shows and hides this client's loading screen as the server says, but never hides it before the stage has loaded.</summary>
public sealed class KZClientLoadScreen : NetComponent
{
    /// <summary>Set when the server has hidden the loading screen while this client was still loading.</summary>
    bool hideWaits;

    protected override void OnAttached()
    {
        base.OnAttached();
        Model.Subscribe<NetInt>(KZModelKeys.GAME_SHOW_LOADING, OnShowLoading);
        Wire.NetworkManager.OnNetworkSceneLoaded += HideIfDue;
    }

    protected override void OnDestroyed()
    {
        Model.Unsubscribe<NetInt>(KZModelKeys.GAME_SHOW_LOADING, OnShowLoading);
        Wire.NetworkManager.OnNetworkSceneLoaded -= HideIfDue;
    }

    void OnShowLoading(NetInt? show)
    {
        if (show is null) return;
        hideWaits = show.Value == 0;
        if (hideWaits) HideIfDue();
        else SessionInterface.ShowLoadingScreen();
    }

    void HideIfDue()
    {
        if (!hideWaits || !NetClientSceneManager.StandsInSessionScene) return;
        hideWaits = false;
        SessionInterface.LoadingScreen.Live()?.HideLoadingScreen(null, -1, false);
    }
}
