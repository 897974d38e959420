using Skein.Contexts;
using Skein.Messaging.Messages;
using Skein.Messaging;
using Skein.Model;
using Skein.Objects;
using Wire;

namespace Skein.Components.Client;

/// <summary>Handles being sent away: receives the server's reason, tells the game, and closes the connection.</summary>
public sealed class NetClientExit : NetComponent
{
    NetworkConnection? _ServerConnection;

    /// <summary>Replaces the usual handling of a disconnection, once.</summary>
    public static Action? OnDisconnectOverride { get; set; }

    /// <summary>Raised when this client has left the session; the reason is a text key.</summary>
    public static event Action<string>? OnClientDisconnected;

    /// <summary>Reports the disconnection of a client that has already been shut down.</summary>
    public static void ForceClientDisconnectedEvent(string reason)
    {
        if (!RunOverride()) SafeCall.Raise(OnClientDisconnected, reason);
    }

    public void OnExit(NetExitMessage message, NetworkConnection? connection)
    {
        Log.Info($"[NetExit] Asked to leave because: {message.Reason}");
        NetMemberContext.Clear();
        if (OnDisconnectOverride is not null)
        {
            Log.Info("[NetExit] Disconnect callback was overridden.");
            RunOverride();
        }
        else
        {
            SafeCall.Raise(OnClientDisconnected, message.Reason);
            _ServerConnection?.Disconnect();
            _ServerConnection?.Dispose();
        }
        NetMemberContext.UserAwareOfDisconnection = true;
    }

    protected override void OnAttached()
    {
        base.OnAttached();
        NetMessenger.RegisterFromServerHandler<NetExitMessage>(MessageCodes.NET_EXIT_REASON, OnExit);
        Model.Subscribe<NetConnection>(NetModelKeys.SERVER_CONNECTION, OnServerConnection);
    }

    protected override void OnDestroyed() => Model.Unsubscribe<NetConnection>(NetModelKeys.SERVER_CONNECTION, OnServerConnection);

    void OnServerConnection(NetConnection? connection) => _ServerConnection = connection?.Value;

    static bool RunOverride()
    {
        if (OnDisconnectOverride is not { } instead) return false;
        OnDisconnectOverride = null;
        SafeCall.Run(null, instead);
        return true;
    }

    internal static void ResetStatics()
    {
        OnDisconnectOverride = null;
        OnClientDisconnected = null;
    }
}
