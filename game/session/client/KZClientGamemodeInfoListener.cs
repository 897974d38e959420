using Skein.Components;
using Skein.Messaging;
using Wire;

namespace KZ.Networking.Components.Client;

/// <summary>
/// Lets several displays of a stage receive the same message of a game mode; the messenger allows only one handler for each code.
/// </summary>
public sealed class KZClientGamemodeInfoListener : NetComponent
{
    static readonly Dictionary<short, carrierBase> _REGISTERED_NEEDS = [];

    /// <summary>Adds a handler for a code, also for later sessions. A handler for another message type removes the earlier ones.</summary>
    public static void AddEvent<T>(short code, MessageCallback<T> handler) where T : MessageBase, new()
    {
        var known = _REGISTERED_NEEDS.GetValueOrDefault(code);
        if (known is not carrierUser<T> carrier)
        {
            if (known is not null)
                LogLV.LogFormatE("[KZClientGamemodeInfoListener] AddEvent type missmatch: {0} != {1} | Overriding", known.Type, typeof(T));
            _REGISTERED_NEEDS[code] = carrier = new carrierUser<T>(code);
            carrier.Register();
        }
        carrier.Action += handler;
    }

    public static void RemoveEvent<T>(short code, MessageCallback<T> handler) where T : MessageBase, new()
    {
        if (_REGISTERED_NEEDS.GetValueOrDefault(code) is not carrierUser<T> carrier) return;
        carrier.Action -= handler;
        if (carrier.Empty) _REGISTERED_NEEDS.Remove(code);
    }

    /// <summary>Removes all handlers.</summary>
    public static void Flush() => _REGISTERED_NEEDS.Clear();

    protected override void OnStarted()
    {
        foreach (var carrier in _REGISTERED_NEEDS.Values) carrier.Register();
    }

    abstract class carrierBase(Type type)
    {
        public Type Type => type;
        public abstract bool Empty { get; }
        public abstract void Register();
    }

    sealed class carrierUser<T>(short code) : carrierBase(typeof(T)) where T : MessageBase, new()
    {
        public MessageCallback<T>? Action;

        public override bool Empty => Action is null;
        public override void Register() => NetMessenger.RegisterFromServerHandler<T>(code, Handler);

        void Handler(T message, NetworkConnection connection) => Action?.Invoke(message, connection);
    }
}
