using Skein.Messaging.Messages;
using Skein.Messaging.Permissions;
using Skein.Messaging;
using Skein.Model;
using Skein.Objects;
using Wire;

namespace Skein.Components.Client;

/// <summary>
/// Requests a copy of the model from the server. Changes that arrive before it are dropped, because the copy contains them.
/// </summary>
public sealed class NetClientCatchUp : NetComponent
{
    /// <summary>Raised when the model is up to date and follows the server.</summary>
    public static event Action? OnModelCatchupComplete;

    /// <summary>True while the copy is on its way.</summary>
    public bool CatchingUp { get; private set; }

    protected override void OnAttached()
    {
        base.OnAttached();
        Model.OnMessageLockQueueCheck += OnQueueCheck;
        Model.Subscribe<NetConnection>(NetModelKeys.SERVER_CONNECTION, OnServerConnection);
        NetMessenger.RegisterFromServerHandler<NetNullMessage, Blacklist>(MessageCodes.NET_CATCH_UP_COMPLETE, OnComplete, NetMessenger.ShowCost);
    }

    protected override void OnDestroyed()
    {
        Model.OnMessageLockQueueCheck -= OnQueueCheck;
        Model.Unsubscribe<NetConnection>(NetModelKeys.SERVER_CONNECTION, OnServerConnection);
    }

    void OnServerConnection(NetConnection? connection)
    {
        if (connection is null or { IsNull: true }) return;
        Model.Lock();
        CatchingUp = true;
        // A host's model is the server's own.
        if (!NetworkServer.active) Model.ClearSyncables();
        NetMessenger.SendAsClient(MessageCodes.NET_CATCH_UP_REQUEST, new NetNullMessage());
    }

    void OnQueueCheck(NetModel.QueueCheck check)
    {
        if (!CatchingUp) return;
        check.Passed = false;
        check.IsUsed = true;
    }

    void OnComplete(NetNullMessage message, NetworkConnection connection)
    {
        Model.Unlock();
        CatchingUp = false;
        SafeCall.Raise(OnModelCatchupComplete);
    }

    internal static void ResetStatics() => OnModelCatchupComplete = null;
}
