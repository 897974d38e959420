using KZ.Core;
using NetworkManager = Skein.NetworkManager;

namespace KZ.Networking;

/// <summary>
/// Tells an object that outlives sessions when each one starts. It subscribes again after every reset, which removes the network's
/// subscribers.
/// </summary>
/// <param name="clientStarted">Called when a client has started, the host's own included.</param>
public sealed class SessionWatch(Action clientStarted, Action? serverStarted = null)
{
    public void Begin()
    {
        End();
        Global.OnResetNetworkManager += Begin;
        NetworkManager.OnClientStarted += clientStarted;
        NetworkManager.OnLocalClientStarted += clientStarted;
        NetworkManager.OnServerStarted += serverStarted;
    }

    public void End()
    {
        Global.OnResetNetworkManager -= Begin;
        NetworkManager.OnClientStarted -= clientStarted;
        NetworkManager.OnLocalClientStarted -= clientStarted;
        NetworkManager.OnServerStarted -= serverStarted;
    }
}
