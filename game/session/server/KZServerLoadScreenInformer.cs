using KZ.Networking.Messaging;
using KZ.Networking.Model;
using Skein.Components;
using Skein.Model;
using Skein.Objects;
using NetMessenger = Skein.Messaging.NetMessenger;

namespace KZ.Networking.Components.Server;

/// <summary>Sends the current stage and mode to each new client, for its loading screen.</summary>
public sealed class KZServerLoadScreenInformer : NetComponent
{
    protected override void OnAttached()
    {
        base.OnAttached();
        Model.Subscribe<NetConnection>(NetModelKeys.CLIENT_CONNECTIONS, Inform, null, null);
    }

    protected override void OnDestroyed() => Model.Unsubscribe<NetConnection>(NetModelKeys.CLIENT_CONNECTIONS, Inform, null, null);

    void Inform(NetConnection connection)
    {
        NetMessenger.Send(connection, MessageCodes.NET_NEW_LEVEL_SELECTED, Model.GetItem<NetString>(KZModelKeys.GAME_CONFIG_MAP));
        NetMessenger.Send(connection, MessageCodes.NET_NEW_MODE_SELECTED, Model.GetItem<NetString>(KZModelKeys.GAME_CONFIG_MODE));
    }
}
