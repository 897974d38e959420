using Wire;

namespace Skein.Objects;

/// <summary>A connection as a record of the model. It is never sent.</summary>
public sealed class NetConnection : NetObject
{
    readonly List<short> held = [];
    bool authenticated;

    public NetConnection() { }
    public NetConnection(NetworkConnection? value) => Value = value;

    public NetworkConnection? Value { get; }

    /// <summary>Whether the client has been admitted to the session. Setting this runs the requests that were held back.</summary>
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

    /// <summary>Whether the client gets debug texts.</summary>
    public bool Debug { get; set; }

    public bool IsNull => Value is null;

    /// <summary>The requests that came before the authentication, in their order.</summary>
    Action? OnAuthenticated { get; set; }

    /// <summary>Holds a request back until the client is authenticated; false when one of the same message code is waiting.</summary>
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
