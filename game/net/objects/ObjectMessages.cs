namespace Wire;

/// <summary>Writes the server's messages about spawned objects; <see cref="ClientScene"/> reads them.</summary>
static class ObjectMessages
{
    [KeptOnReset("empty between two sends")] static readonly NetworkWriter Writer = new();
    [KeptOnReset("empty between two sends")] static readonly NetworkWriter State = new();

    public static void SendSpawn(NetworkConnection to, NetworkIdentity identity)
    {
        State.SeekZero();
        identity.WriteAll(State);
        var placed = identity.sceneId != 0;
        Start(placed ? MsgType.ObjectSpawnScene : MsgType.ObjectSpawn, identity);
        if (placed) Writer.WritePackedUInt32(identity.sceneId);
        else Writer.Write(identity.assetId);
        Writer.Write(identity.Transform.Position);
        Writer.WriteBytesAndSize(State.Written);
        if (!placed) Writer.Write(identity.Transform.Rotation);
        Send(to);
    }

    /// <summary>Tells a client if an object is one of its players, and if it has authority over it.</summary>
    public static void SendOwnership(NetworkConnection to, NetworkIdentity identity)
    {
        if (identity.playerControllerId >= 0)
        {
            Start(MsgType.Owner, identity);
            Writer.WritePackedUInt32((uint)identity.playerControllerId);
            Send(to);
        }
        if (to.clientOwnedObjects.Contains(identity.netId)) SendAuthority(to, identity, true);
    }

    public static void SendAuthority(NetworkConnection to, NetworkIdentity identity, bool authority)
    {
        Start(MsgType.LocalClientAuthority, identity);
        Writer.Write(authority);
        Send(to);
    }

    /// <summary>Sends a message that contains only an object's network id.</summary>
    public static void SendId(NetworkConnection to, short type, NetworkIdentity identity)
    {
        Start(type, identity);
        Send(to);
    }

    /// <summary>Marks the start or the end of the spawn messages that a client gets when it becomes ready.</summary>
    public static void SendSpawnBurst(NetworkConnection to, bool finished)
    {
        Writer.StartMessage(MsgType.SpawnFinished);
        Writer.WritePackedUInt32(finished ? 1u : 0);
        Send(to);
    }

    static void Start(short type, NetworkIdentity identity)
    {
        Writer.StartMessage(type);
        Writer.Write(identity.netId);
    }

    static void Send(NetworkConnection to)
    {
        Writer.FinishMessage();
        to.SendBytes(Writer.Written, Transport.ReliableChannel);
    }
}
