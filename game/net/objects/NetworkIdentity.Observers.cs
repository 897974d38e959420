namespace Wire;

// Observers: the clients to which the server shows the object.
partial class NetworkIdentity
{
    internal readonly List<NetworkConnection> Observers = [];

    /// <summary>The ready connections that get the object, its variables and its client calls.</summary>
    public IReadOnlyList<NetworkConnection> observers => Observers;

    /// <summary>Asks the components who may see the object, and shows or hides it accordingly. Its owner always sees it.</summary>
    public void RebuildObservers(bool initialize)
    {
        if (!isServer || serverOnly) return;
        var chosen = new HashSet<NetworkConnection>();
        var choosy = false;
        foreach (var behaviour in behaviours) choosy |= behaviour.OnRebuildObservers(chosen, initialize);
        foreach (var connection in NetworkServer.Present)
        {
            if (!connection.isReady) continue;
            if (choosy ? chosen.Contains(connection) || connection == connectionToClient : MayBeSeenBy(connection)) Show(connection);
            else Hide(connection, initialize);
        }
    }

    /// <summary>Shows the object to a connection that has just become ready, if it may see it.</summary>
    internal void Offer(NetworkConnection connection)
    {
        if (serverOnly) return;
        if (MayBeSeenBy(connection)) Show(connection);
        else Hide(connection, initialize: true);
    }

    internal void SendToObservers(ReadOnlySpan<byte> message, int channel)
    {
        foreach (var connection in Observers) connection.SendBytes(message, channel);
    }

    internal void ClearObservers()
    {
        foreach (var connection in Observers) connection.Visible.Remove(this);
        Observers.Clear();
    }

    bool MayBeSeenBy(NetworkConnection connection) =>
        connection == connectionToClient || Array.TrueForAll(behaviours, behaviour => behaviour.OnCheckObserver(connection));

    void Show(NetworkConnection connection)
    {
        if (!connection.Visible.Add(this)) return;
        Observers.Add(connection);
        ObjectMessages.SendSpawn(connection, this);
        if (connectionToClient == connection) ObjectMessages.SendOwnership(connection, this);
    }

    void Hide(NetworkConnection connection, bool initialize)
    {
        if (connection.Visible.Remove(this))
        {
            Observers.Remove(connection);
            ObjectMessages.SendId(connection, MsgType.ObjectHide, this);
        }
        else if (initialize && connection is LocalConnection)
        {
            TellLocalVisibility(false);
        }
    }
}
