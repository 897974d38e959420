namespace Wire;

/// <summary>One end of a connection between host and client.</summary>
public abstract class NetworkConnection
{
    readonly HandlerTable handlers;
    readonly NetworkWriter writer = new();
    readonly NetworkMessage message = new();
    readonly FragmentBuffer fragments = new();

    internal NetworkConnection(int id, string address, HandlerTable handlers)
    {
        connectionId = id;
        this.address = address;
        this.handlers = handlers;
    }

    /// <summary>
    /// The same on both ends: 0 for the host's own client, remote ones count up from 1 and are never used twice in a server run.
    /// </summary>
    public int connectionId { get; }

    public string address { get; private set; }

    /// <summary>Whether the client has loaded the scene and gets the spawned objects.</summary>
    public bool isReady { get; internal set; }

    /// <summary>The player objects of this connection by controller id.</summary>
    public Dictionary<short, NetworkIdentity> playerControllers { get; } = [];

    internal bool Closed { get; private set; }

    /// <summary>When the client was last heard to be ready.</summary>
    internal double ReadySince { get; set; } = double.NegativeInfinity;

    /// <summary>The client has said it again too soon, and will be heard later.</summary>
    internal bool ReadyWaits { get; set; }

    /// <summary>Messages that could not be read, and when counting them began.</summary>
    internal FaultCount Faults;

    /// <summary>Frames a message and sends it; false when the channel refuses.</summary>
    public bool SendByChannel(short type, MessageBase message, int channel)
    {
        writer.StartMessage(type);
        message.Serialize(writer);
        writer.FinishMessage();
        return SendBytes(writer.Written, channel);
    }

    /// <summary>Sends one framed message.</summary>
    internal abstract bool SendBytes(ReadOnlySpan<byte> message, int channel);

    /// <summary>Whether a handler for a message type is installed.</summary>
    public bool CheckHandler(short type) => handlers.Find(type) is not null;

    /// <summary>Closes the connection. The other side is told, this side's session is not.</summary>
    public void Disconnect()
    {
        if (Closed) return;
        Closed = true;
        address = "";
        isReady = ReadyWaits = false;
        ClientScene.Forget(this);
        Close();
    }

    /// <summary>Lets go of what the connection holds, after <see cref="Disconnect"/>.</summary>
    public void Dispose() => playerControllers.Clear();

    private protected abstract void Close();

    /// <summary>Raises a local event such as <see cref="MsgType.Connect"/> in the handler table.</summary>
    internal void Raise(short type)
    {
        message.reader.Replace([], 0, 0);
        Handle(type, Transport.ReliableChannel);
    }

    /// <summary>Splits a packet into its messages and handles each. Nothing that a stranger sends gets out of here.</summary>
    internal void ReceivePacket(byte[] bytes, int start, int count, int channel)
    {
        var end = start + count;
        while (start < end && !Closed)
        {
            if (end - start < NetworkMessage.HeaderSize || end - start - NetworkMessage.HeaderSize < BitConverter.ToUInt16(bytes, start))
            {
                WireLog.Error("Declared packet size larger than recieved size, possible corruption or attack");
                Faults.Add();
                return;
            }
            var length = BitConverter.ToUInt16(bytes, start);
            ReceiveMessage(bytes, start, NetworkMessage.HeaderSize + length, channel);
            start += NetworkMessage.HeaderSize + length;
        }
    }

    /// <summary>Handles one framed message. Its length is the caller's: the field in the header may be too small for it.</summary>
    internal void ReceiveMessage(byte[] bytes, int start, int count, int channel)
    {
        var type = BitConverter.ToInt16(bytes, start + 2);
        message.reader.Replace(bytes, start + NetworkMessage.HeaderSize, count - NetworkMessage.HeaderSize);
        if (type == MsgType.Fragment) ReceiveFragment(channel);
        else Receive(type, channel);
    }

    void ReceiveFragment(int channel)
    {
        if (!fragments.Take(message.reader, out var whole))
        {
            Faults.Add();
            return;
        }
        if (whole.Count == 0) return;
        var type = BitConverter.ToInt16(whole.Array!, 2);
        message.reader.Replace(whole.Array!, NetworkMessage.HeaderSize, whole.Count - NetworkMessage.HeaderSize);
        Receive(type, channel);
    }

    // Nobody else can say that a connection stands or has ended.
    void Receive(short type, int channel)
    {
        if (type is not (MsgType.Connect or MsgType.Disconnect)) Handle(type, channel);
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
            if (message.reader.Overrun) Faults.Add();
            else Log.Exception(error);
        }
    }
}
