namespace Wire;

/// <summary>A received message. The instance is reused, so it is valid only inside the handler.</summary>
public sealed class NetworkMessage
{
    /// <summary>Payload length and type, 2 bytes each.</summary>
    internal const int HeaderSize = 4;

    public short msgType;
    public NetworkConnection conn = null!;
    public NetworkReader reader = new();
    public int channelId;

    public T ReadMessage<T>() where T : MessageBase, new()
    {
        var message = new T();
        message.Deserialize(reader);
        return message;
    }
}

public delegate void NetworkMessageDelegate(NetworkMessage netMsg);
