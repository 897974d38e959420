namespace Wire;

/// <summary>The message handlers of a server or client, shared by all its connections.</summary>
sealed class HandlerTable
{
    readonly Dictionary<short, NetworkMessageDelegate> handlers = [];

    public IReadOnlyDictionary<short, NetworkMessageDelegate> All => handlers;

    /// <summary>Installs or replaces a handler for code outside the layer, whose own message types are refused.</summary>
    public void Register(short type, NetworkMessageDelegate? handler)
    {
        if (type <= MsgType.LastInternal) WireLog.Error($"RegisterHandler: Cannot replace system message handler {type}");
        else if (handler is null) WireLog.Error($"RegisterHandler id:{type} handler is null");
        else Set(type, handler);
    }

    public void Set(short type, NetworkMessageDelegate handler) => handlers[type] = handler;
    public NetworkMessageDelegate? Find(short type) => handlers.GetValueOrDefault(type);
    public void Clear() => handlers.Clear();
}
