using KZ.Platform.Lobby.Messages;
using KZ.Platform.Lobby.Utils;
using LV.CorePlatform;
using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby;

/// <summary>Dispatches received lobby messages to the handlers of their channel and type.</summary>
/// <remarks>All messages of one channel and type are read into the same instance, so a handler must copy what it keeps.</remarks>
public static class LobbyPostBox
{
    abstract class Carrier
    {
        public abstract Type Type { get; }
        public abstract void Run(BaseUserInfo sender, DataReader data);
    }

    sealed class Carrier<T> : Carrier where T : LobbyMessage, new()
    {
        readonly T reader = new();
        public Action<BaseUserInfo, T>? Action;

        public override Type Type => typeof(T);

        public override void Run(BaseUserInfo sender, DataReader data)
        {
            reader.DeserializeFromLobbyMessage(data);
            SafeCall.Raise(Action, sender, reader);
        }
    }

    static readonly Dictionary<byte, Carrier> _pigeonHolesClient = [], _pigeonHolesHost = [], _pigeonHolesUser = [];
    static bool listening;

    /// <summary>Adds a handler for messages from members to the host.</summary>
    public static void AddClientEvent<T>(byte type, Action<BaseUserInfo, T> handler) where T : LobbyMessage, new() =>
        Add(_pigeonHolesClient, type, handler);

    /// <summary>Adds a handler for messages from the host to the members.</summary>
    public static void AddHostEvent<T>(byte type, Action<BaseUserInfo, T> handler) where T : LobbyMessage, new() =>
        Add(_pigeonHolesHost, type, handler);

    /// <summary>Adds a handler for messages between members.</summary>
    public static void AddUserEvent<T>(byte type, Action<BaseUserInfo, T> handler) where T : LobbyMessage, new() =>
        Add(_pigeonHolesUser, type, handler);

    public static void RemoveClientEvent<T>(byte type, Action<BaseUserInfo, T> handler) where T : LobbyMessage, new() =>
        Remove(_pigeonHolesClient, type, handler);

    public static void RemoveHostEvent<T>(byte type, Action<BaseUserInfo, T> handler) where T : LobbyMessage, new() =>
        Remove(_pigeonHolesHost, type, handler);

    public static void RemoveUserEvent<T>(byte type, Action<BaseUserInfo, T> handler) where T : LobbyMessage, new() =>
        Remove(_pigeonHolesUser, type, handler);

    /// <summary>Starts listening to the platform. Adding the first handler does so too.</summary>
    public static void SetupListeners()
    {
        if (listening) return;
        listening = true;
        PlatformEvents.OnReceivedLobbyClientMessageEvent += static (sender, data) => Receive(_pigeonHolesClient, sender, data);
        PlatformEvents.OnReceivedLobbyHostMessageEvent += static data =>
            Receive(_pigeonHolesHost, BasePlatformManager.Instance.LobbyHost(), data);
        PlatformEvents.OnReceivedLobbyUserMessageEvent += static (sender, data) => Receive(_pigeonHolesUser, sender, data);
    }

    // The first class that is registered for a channel and type stays bound to them.
    static void Add<T>(Dictionary<byte, Carrier> holes, byte type, Action<BaseUserInfo, T> handler) where T : LobbyMessage, new()
    {
        SetupListeners();
        if (!holes.TryGetValue(type, out var carrier)) holes[type] = carrier = new Carrier<T>();
        if (carrier is Carrier<T> matching) matching.Action += handler;
        else Debug.LogError("[LobbyPostBox] AddEvent type missmatch: {0} != {1}", carrier.Type, typeof(T));
    }

    static void Remove<T>(Dictionary<byte, Carrier> holes, byte type, Action<BaseUserInfo, T> handler) where T : LobbyMessage, new()
    {
        if (holes.GetValueOrDefault(type) is Carrier<T> carrier) carrier.Action -= handler;
    }

    static void Receive(Dictionary<byte, Carrier> holes, BaseUserInfo sender, DataReader data)
    {
        PlatformMessageBase.SetToAfterFallbackID(data);
        holes.GetValueOrDefault(data.ReadByte())?.Run(sender, data);
    }

    internal static void ResetStatics()
    {
        _pigeonHolesClient.Clear();
        _pigeonHolesHost.Clear();
        _pigeonHolesUser.Clear();
        listening = false;
    }
}
