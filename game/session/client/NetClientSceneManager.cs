using Skein.Messaging;
using Skein.Messaging.Messages;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Wire;

namespace Skein.Components.Client;

/// <summary>Tells the server when this client has loaded the scene, and makes the client ready once the server is.</summary>
public class NetClientSceneManager : NetComponent
{
    const string Prefix = "[NetClientSceneManager] ";

    /// <summary>Whether this process has loaded the session's current scene. A joining client receives many messages before that.</summary>
    public static bool StandsInSessionScene => Wire.NetworkManager.LoadSystem is { IsDone: true } && HasSessionSceneName;

    static bool HasSessionSceneName =>
        Wire.NetworkManager.networkSceneName is { Length: > 0 } name && name.Equals(Scenes.Active.Name, StringComparison.OrdinalIgnoreCase);

    /// <summary>Without effect: a client that has lost its server does not reconnect by itself.</summary>
    public virtual void ForceReconnect() { }

    protected override void OnAttached()
    {
        base.OnAttached();
        LogLV.LogFormatI("Registered client scene listener");
        Wire.NetworkManager.OnNetworkSceneLoaded += OnSceneLoaded;
        Model.Subscribe<NetInt>(NetModelKeys.SERVER_READY, OnServerReadyChanged);
    }

    protected override void OnDestroyed()
    {
        Wire.NetworkManager.OnNetworkSceneLoaded -= OnSceneLoaded;
        if (Model != null) Model.Unsubscribe<NetInt>(NetModelKeys.SERVER_READY, OnServerReadyChanged);
    }

    void OnSceneLoaded()
    {
        NetUtils.LogDebugMessageInfo("[NCSM] OnSceneLoaded | Scene: {0} | Client: {1}", Scenes.Active.Name, NetworkClient.active);
        if (ClientScene.KZLimpiarObjetosDestruidos() is > 0 and var gone)
            NetUtils.LogDebugMessageInfo("[NCSM] OnSceneLoaded | Objetos de red destruidos quitados del cliente: {0}", gone);
        if (Wire.NetworkManager.LoadSystem is { IsDone: true }) SendLevelLoaded();
    }

    void SendLevelLoaded()
    {
        if (!HasSessionSceneName)
        {
            LogLV.LogFormatE(Prefix + "Not active scene | Active: {0} | Loaded: {1}",
                Scenes.Active.Name, Wire.NetworkManager.networkSceneName);
            return;
        }
        NetUtils.LogDebugMessageInfo(Prefix + "SendLevelLoaded | Scene: {0}", Scenes.Active.Name);
        NetMessenger.SendAsClient(MessageCodes.NET_SCENE_CLIENT_LOADED, new NetSceneMessage(Scenes.Active.Name));
        CheckReady();
    }

    void OnServerReadyChanged(NetInt? ready) => CheckReady();

    void CheckReady()
    {
        if (Wire.NetworkManager.LoadSystem is not { } loading) return;
        if (!StandsInSessionScene)
        {
            NetUtils.LogDebugMessageInfo(Prefix + "CheckReady: Client still loading??? | {0}", loading.Progression);
        }
        else if (Model.GetItem<NetInt>(NetModelKeys.SERVER_READY) is null or { Value: 0 })
        {
            NetUtils.LogDebugMessageInfo(Prefix + "CheckReady: Server not ready");
        }
        else if (NetMessenger.ServerConnection?.Value is not { } server)
        {
            NetUtils.LogDebugMessageErro(Prefix + "CheckReady: Failed to get server connection");
        }
        else
        {
            NetUtils.LogDebugMessageInfo(Prefix + "CheckReady: Setting ready");
            ClientScene.Ready(server);
        }
    }
}
