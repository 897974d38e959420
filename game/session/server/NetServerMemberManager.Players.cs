using Skein.Messaging;
using Skein.Messaging.Messages;
using Skein.Messaging.Permissions;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Wire;

namespace Skein.Components.Server;

// The players of a member: added when it joins, removed when it leaves.
partial class NetServerMemberManager
{
    /// <summary>Accepts each member's players, once. Players from other machines pass through <paramref name="correct"/> first.</summary>
    protected void RegisterPlayersHandler<T>(Action<T> correct) where T : NetPlayer, new()
    {
        // Subscribing creates the collection, so that it exists while it is empty.
        Model.Subscribe<T>(NetModelKeys.NET_PLAYERS, null, null, null);
        NetMessenger.RegisterFromClientHandler<NetPlayersMessage<T>, Guestlist>(
            MessageCodes.NET_MEMBER_PLAYERS, (message, connection) => OnPlayers(message.Players, connection, correct));
    }

    protected void RemovePlayersFromMember<T>(NetMember member) where T : NetPlayer, new()
    {
        foreach (var player in NetUtils.GetPlayers<T>(member)) Model.Remove(NetModelKeys.NET_PLAYERS, player);
    }

    void OnPlayers<T>(T[] players, NetworkConnection connection, Action<T> correct) where T : NetPlayer, new()
    {
        var id = connection.connectionId;
        if (reservePlayerSlots.Remove(id, out var reserved))
            LogLV.LogFormatI("[NetServerMemberManager] Found Reserved Slot Count for Connection ID: {0}, Count: {1}", id, reserved);
        else
            LogLV.LogFormatE("[NetServerMemberManager] ERROR! No Reserved Slot Count for Connection ID: {0}, Count: {1}", id, reserved);

        var foreign = !IsTrusted(connection);
        if (foreign && (players.Length > reserved || !HaveOwnControllers(players)))
        {
            Refuse(connection, NetJSONKeys.Disconnect_Authentication_Failed);
            return;
        }
        foreach (var player in players)
        {
            player.ConnectionId = id;
            if (foreign)
            {
                player.IdentityId = default;
                player.Alive = false;
                player.GameOver = false;
                player.playerType = NetPlayer.PlayerType.Player;
                correct(player);
            }
            Model.Add(NetModelKeys.NET_PLAYERS, player);
        }
    }

    // Controllers must differ and fit into a short, as which a figure stores its own. -1 stands for a computer bruiser.
    static bool HaveOwnControllers(NetPlayer[] players) =>
        players.All(static player => player.ControllerId is >= 0 and <= short.MaxValue)
        && players.DistinctBy(static player => player.ControllerId).Count() == players.Length;
}
