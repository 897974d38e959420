namespace Wire;

/// <summary>A connection between host and client, as either end sees it.</summary>
public abstract class NetworkConnection
{
    readonly HandlerTable handlers;
    readonly NetworkWriter writer = new();
    readonly NetworkMessage message = new();
    readonly FragmentBuffer fragments = new();
    FaultCount errorLines = new(500, span: 60);

    internal NetworkConnection(int id, string address, HandlerTable handlers)
    {
        connectionId = id;
        this.address = address;
        this.handlers = handlers;
    }

    /// <summary>
    /// The connection's number, the same on both ends: 0 for the host's own client. Remote ones count up from 1 and are never reused in a
    /// server run.
    /// </summary>
    public int connectionId { get; }

    /// <summary>The local port of the socket under the connection; -1 inside a process.</summary>
    public virtual int hostId => -1;

    public string address { get; private set; }

    /// <summary>Whether the client has loaded the scene and gets the spawned objects.</summary>
    public bool isReady { get; internal set; }

    /// <summary>The player objects of this connection by controller id.</summary>
    public Dictionary<short, NetworkIdentity> playerControllers { get; } = [];

    /// <summary>The objects over which this client has been given authority.</summary>
    public HashSet<NetworkInstanceId> clientOwnedObjects { get; } = [];

    /// <summary>When the last message arrived, in real seconds.</summary>
    public double lastMessageTime { get; private set; }

    public NetworkError lastError { get; internal set; }

    /// <summary>Whether messages can still be sent.</summary>
    public virtual bool IsOpen => !Closed;

    /// <summary>On the server: the objects that this connection observes.</summary>
    internal HashSet<NetworkIdentity> Visible { get; } = [];

    internal bool Closed { get; private set; }

    /// <summary>When the client was last made ready.</summary>
    internal double ReadySince { get; set; } = double.NegativeInfinity;

    /// <summary>Whether the client has sent <see cref="MsgType.Ready"/> and the server has put it off.</summary>
    internal bool ReadyWaits { get; set; }

    /// <summary>The invalid messages of the peer; see <see cref="CountFault"/>.</summary>
    internal FaultCount Faults = new(10, span: 10);

    /// <summary>Writes a message with its header and sends it; false when the channel refuses.</summary>
    public bool SendByChannel(short type, MessageBase message, int channel)
    {
        writer.StartMessage(type);
        message.Serialize(writer);
        writer.FinishMessage();
        return SendBytes(writer.Written, channel);
    }

    /// <summary>Sends a message that has its header already.</summary>
    internal abstract bool SendBytes(ReadOnlySpan<byte> message, int channel);

    /// <summary>Sets an option of a channel's buffer; false for an invalid value, and in-process, where there is no buffer.</summary>
    public virtual bool SetChannelOption(int channelId, ChannelOption option, int value) => false;

    /// <summary>Counts a message that no honest peer sends. A remote peer is dropped at the tenth within ten seconds.</summary>
    public void CountFault()
    {
        Faults.Add();
        if (Faults.TooMany) Drop(NetworkError.BadMessage);
    }

    /// <summary>Whether a handler for a message type is installed.</summary>
    public bool CheckHandler(short type) => handlers.Find(type) is not null;

    /// <summary>Closes the connection. The peer is notified at once, this side's handlers in a later update.</summary>
    public void Disconnect()
    {
        if (Closed) return;
        Closed = true;
        address = "";
        isReady = ReadyWaits = false;
        ClientScene.Forget(this);
        StopObserving();
        Close();
    }

    /// <summary>Releases what the connection holds, after <see cref="Disconnect"/>.</summary>
    public void Dispose()
    {
        playerControllers.Clear();
        clientOwnedObjects.Clear();
    }

    /// <summary>Leaves the observers of every object, without a message.</summary>
    internal void StopObserving()
    {
        foreach (var identity in Visible) identity.Observers.Remove(this);
        Visible.Clear();
    }

    /// <summary>Ends the connection to a remote peer at once; nothing more of it is read. A host never drops its own client.</summary>
    internal virtual void Drop(NetworkError error) { }

    /// <summary>Charges work to the peer's budget; false when that has ended the connection.</summary>
    internal virtual bool Spend(int cost) => true;

    /// <summary>Raises the events of a connection that has ended.</summary>
    internal void RaiseEnd()
    {
        if (lastError != NetworkError.Ok) Raise(MsgType.Error);
        Raise(MsgType.Disconnect);
    }

    private protected virtual bool Admit(short type, int bytes) => true;

    private protected abstract void Close();

    /// <summary>Raises a local event such as <see cref="MsgType.Connect"/> in the handler table.</summary>
    internal void Raise(short type)
    {
        message.reader.Replace([], 0, 0);
        Handle(type, Transport.ReliableChannel);
    }

    /// <summary>Splits a packet into its messages and handles each. Never throws, whatever the peer sends.</summary>
    internal void ReceivePacket(byte[] bytes, int start, int count, int channel)
    {
        var end = start + count;
        while (start < end && !Closed)
        {
            if (end - start < NetworkMessage.HeaderSize || end - start - NetworkMessage.HeaderSize < BitConverter.ToUInt16(bytes, start))
            {
                WireLog.Error("Declared packet size larger than recieved size, possible corruption or attack");
                CountFault();
                return;
            }
            var length = BitConverter.ToUInt16(bytes, start);
            ReceiveMessage(bytes, start, NetworkMessage.HeaderSize + length, channel);
            start += NetworkMessage.HeaderSize + length;
        }
    }

    /// <summary>Handles one message with its header. The caller gives the length, as the header can't hold that of a big one.</summary>
    internal void ReceiveMessage(byte[] bytes, int start, int count, int channel)
    {
        var type = BitConverter.ToInt16(bytes, start + 2);
        message.reader.Replace(bytes, start + NetworkMessage.HeaderSize, count - NetworkMessage.HeaderSize);
        lastMessageTime = Clock.RealNow;
        if (type != MsgType.Fragment) Receive(type, channel);
        else if (Admit(type, count)) ReceiveFragment(channel);
    }

    void ReceiveFragment(int channel)
    {
        if (!fragments.Take(message.reader, out var whole))
        {
            CountFault();
            return;
        }
        if (whole.Count == 0) return;
        var type = BitConverter.ToInt16(whole.Array!, 2);
        message.reader.Replace(whole.Array!, NetworkMessage.HeaderSize, whole.Count - NetworkMessage.HeaderSize);
        Receive(type, channel);
    }

    void Receive(short type, int channel)
    {
        // A peer can't raise local events.
        if (!Admit(type, message.reader.Length) || type is MsgType.Connect or MsgType.Disconnect or MsgType.Error) return;
        var before = Log.ErrorCount;
        Handle(type, channel);
        if (Log.ErrorCount > before) errorLines.Add(Log.ErrorCount - before);
        if (errorLines.TooMany) Drop(NetworkError.LimitExceeded);
    }

    void Handle(short type, int channel)
    {
        if (handlers.Find(type) is not { } handler)
        {
            WireLog.Error($"Unknown message ID {type} connId:{connectionId}");
            return;
        }
        message.msgType = type;
        message.conn = this;
        message.channelId = channel;
        try
        {
            handler(message);
        }
        catch (Exception error)
        {
            if (message.reader.Overrun) CountFault();
            else Log.Exception(error);
        }
    }
}
