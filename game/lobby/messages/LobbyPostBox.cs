using KZ.Platform.Lobby.Messages;
using KZ.Platform.Lobby.Utils;
using LV.CorePlatform;
using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby;

/// <summary>Hands each received lobby message to the handlers of its channel and type.</summary>
/// <remarks>All messages of one channel and type are read into the same instance: a handler copies what it keeps.</remarks>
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

    /// <summary>For what members send to the host.</summary>
    public static void AddClientEvent<T>(byte type, Action<BaseUserInfo, T> handler) where T : LobbyMessage, new() =>
        Add(_pigeonHolesClient, type, handler);

    /// <summary>For what the host sends to the members.</summary>
    public static void AddHostEvent<T>(byte type, Action<BaseUserInfo, T> handler) where T : LobbyMessage, new() =>
        Add(_pigeonHolesHost, type, handler);

    /// <summary>For what members send to each other.</summary>
    public static void AddUserEvent<T>(byte type, Action<BaseUserInfo, T> handler) where T : LobbyMessage, new() =>
        Add(_pigeonHolesUser, type, handler);

    public static void RemoveClientEvent<T>(byte type, Action<BaseUserInfo, T> handler) where T : LobbyMessage, new() =>
        Remove(_pigeonHolesClient, type, handler);

    public static void RemoveHostEvent<T>(byte type, Action<BaseUserInfo, T> handler) where T : LobbyMessage, new() =>
        Remove(_pigeonHolesHost, type, handler);

    public static void RemoveUserEvent<T>(byte type, Action<BaseUserInfo, T> handler) where T : LobbyMessage, new() =>
        Remove(_pigeonHolesUser, type, handler);

    /// <summary>Begins to listen to the platform; the first handler does that too.</summary>
    public static void SetupListeners()
    {
        if (listening) return;
        listening = true;
        PlatformEvents.OnReceivedLobbyClientMessageEvent += static (sender, data) => Receive(_pigeonHolesClient, sender, data);
        PlatformEvents.OnReceivedLobbyHostMessageEvent += static data =>
            Receive(_pigeonHolesHost, BasePlatformManager.Instance.LobbyHost(), data);
        PlatformEvents.OnReceivedLobbyUserMessageEvent += static (sender, data) => Receive(_pigeonHolesUser, sender, data);
    }

    // A channel and type stay bound to the first class that was registered for them.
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
