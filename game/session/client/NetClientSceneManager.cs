using Skein.Model;
using Skein.Objects;
using Wire;

namespace Skein.Components.Client;

/// <summary>Makes this client ready when it stands in the server's scene.</summary>
public sealed class NetClientSceneManager : NetComponent
{
    protected override void OnAttached()
    {
        base.OnAttached();
        Wire.NetworkManager.OnNetworkSceneLoaded += OnSceneLoaded;
    }

    protected override void OnDestroyed() => Wire.NetworkManager.OnNetworkSceneLoaded -= OnSceneLoaded;

    void OnSceneLoaded()
    {
        ClientScene.KZLimpiarObjetosDestruidos();
        if (!NetworkServer.active) ClientScene.KZPrepararObjetosEscena();
        ClientScene.Ready(Model.GetItem<NetConnection>(NetModelKeys.SERVER_CONNECTION)?.Value);
    }
}
