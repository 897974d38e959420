using KZ.Core;
using NetworkManager = Skein.NetworkManager;

namespace KZ.Networking;

/// <summary>Tells something that outlives sessions of the start of each, although every reset drops the network's subscribers.</summary>
/// <param name="clientStarted">A client has started, the host's own included.</param>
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
