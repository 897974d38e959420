using Wire;

namespace Skein.Objects;

/// <summary>The model's handle on a connection. It never travels.</summary>
public sealed class NetConnection : NetObject
{
    readonly List<short> held = [];
    bool authenticated;

    public NetConnection() { }
    public NetConnection(NetworkConnection? value) => Value = value;

    public NetworkConnection? Value { get; }

    /// <summary>The connection's player may be here.</summary>
    public bool Authenticated
    {
        get => authenticated;
        set
        {
            authenticated = value;
            if (!value || OnAuthenticated is not { } waiting) return;
            OnAuthenticated = null;
            held.Clear();
            waiting();
        }
    }

    /// <summary>The connection gets debug texts.</summary>
    public bool Debug { get; set; }

    public bool IsNull => Value is null;

    /// <summary>What the connection has asked for too early, in the order of asking.</summary>
    Action? OnAuthenticated { get; set; }

    /// <summary>Keeps a request until the connection is authenticated; false when one of its code waits already.</summary>
    internal bool Hold(short code, Action request)
    {
        if (held.Contains(code)) return false;
        held.Add(code);
        OnAuthenticated += request;
        return true;
    }

    public override bool Equals(object? other) => other is NetConnection connection && connection.Value?.connectionId == Value?.connectionId;
    public override int GetHashCode() => Value?.connectionId ?? -1;
    public override string ToString() => $"[{Value?.connectionId}] NetConnection";
}
