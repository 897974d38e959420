using Kind = Wire.NetworkCalls.Kind;

namespace Wire;

/// <summary>Runs a command or call on the component it was sent for; the reader is at the first argument.</summary>
public delegate void CallInvoker<in T>(T target, NetworkReader reader);

/// <summary>
/// The base of networked components: with variables that the server synchronises to all clients (SyncVars), commands from a client to
/// the server, and remote procedure calls from the server to all clients (RPCs, or client calls).
/// </summary>
[Needs(typeof(NetworkIdentity))]
public abstract class NetworkBehaviour : Component
{
    [KeptOnReset("empty between two calls")]
    static readonly NetworkWriter callWriter = new();

    NetworkIdentity? identity;
    bool syncVarHookGuard;

    /// <summary>The dirty bits of the variables that have changed since they were last sent.</summary>
    protected internal uint syncVarDirtyBits { get; internal set; }

    internal double LastSend { get; set; } = double.NegativeInfinity;

    /// <summary>The identity beside this component. It can still be read after both are destroyed.</summary>
    public NetworkIdentity netIdentity => identity != null ? identity : identity = Get<NetworkIdentity>() ?? identity!;

    public bool isServer => netIdentity.isServer;
    public bool isClient => netIdentity.isClient;
    public bool isLocalPlayer => netIdentity.isLocalPlayer;
    public bool hasAuthority => netIdentity.hasAuthority;
    public NetworkInstanceId netId => netIdentity.netId;
    public NetworkConnection? connectionToServer => netIdentity.connectionToServer;
    public NetworkConnection? connectionToClient => netIdentity.connectionToClient;
    public short playerControllerId => netIdentity.playerControllerId;

    /// <summary>Runs the command with a hash; false when this class has none.</summary>
    public virtual bool InvokeCommand(int cmdHash, NetworkReader reader) => NetworkCalls.Invoke(cmdHash, Kind.Command, this, reader);

    /// <summary>Runs the client call with a hash; false when this class has none.</summary>
    public virtual bool InvokeRPC(int cmdHash, NetworkReader reader) => NetworkCalls.Invoke(cmdHash, Kind.ClientRpc, this, reader);

    /// <summary>For subclasses with synchronised events of their own; the layer has none and answers false.</summary>
    public virtual bool InvokeSyncEvent(int cmdHash, NetworkReader reader) => false;

    /// <summary>For subclasses with synchronised lists of their own; the layer has none and answers false.</summary>
    public virtual bool InvokeSyncList(int cmdHash, NetworkReader reader) => false;

    /// <summary>
    /// Writes all variables for the initial state; otherwise the dirty bits as a packed number and then what they name.
    /// Returns whether a variable was written. <see cref="OnDeserialize"/> must read exactly the same bytes.
    /// </summary>
    public virtual bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        if (!initialState) writer.WritePackedUInt32(0);
        return false;
    }

    public virtual void OnDeserialize(NetworkReader reader, bool initialState)
    {
        if (!initialState) reader.ReadPackedUInt32();
    }

    /// <summary>Called on a client before it reads the initial state.</summary>
    public virtual void PreStartClient() { }

    /// <summary>Called on the server when the object is spawned, before any client knows of it.</summary>
    public virtual void OnStartServer() { }

    /// <summary>Called on a client when the object is spawned and has its initial state. Runs once, also on a host.</summary>
    public virtual void OnStartClient() { }

    /// <summary>Called when the object becomes a player of this process.</summary>
    public virtual void OnStartLocalPlayer() { }

    /// <summary>Called before the server destroys the object.</summary>
    public virtual void OnNetworkDestroy() { }

    /// <summary>Called when this process gains authority over the object.</summary>
    public virtual void OnStartAuthority() { }

    public virtual void OnStopAuthority() { }

    /// <summary>
    /// Adds the connections that may see the object, and returns true. If all components return false, everybody sees it.
    /// </summary>
    public virtual bool OnRebuildObservers(HashSet<NetworkConnection> observers, bool initialize) => false;

    /// <summary>Called on a host to show or hide the object for its own client, which shares the server's object.</summary>
    public virtual void OnSetLocalVisibility(bool visible) { }

    /// <summary>Whether a connection that has just become ready may see the object.</summary>
    public virtual bool OnCheckObserver(NetworkConnection conn) => true;

    /// <summary>
    /// The channel of the variables: reliable, or <see cref="Transport.StateChannel"/> for states of which only the newest counts.
    /// </summary>
    public virtual int GetNetworkChannel() => Transport.ReliableChannel;

    /// <summary>The least seconds between two sends of the variables.</summary>
    public virtual float GetNetworkSendInterval() => 0.1f;

    /// <summary>Marks variables to be sent again.</summary>
    public void SetDirtyBit(uint dirtyBit) => syncVarDirtyBits |= dirtyBit;

    /// <summary>Stores a synchronised variable and marks it, if the value is a new one.</summary>
    protected void SetSyncVar<T>(T value, ref T field, uint dirtyBit)
    {
        if (EqualityComparer<T>.Default.Equals(value, field)) return;
        SetDirtyBit(dirtyBit);
        field = value;
    }

    /// <summary>
    /// Stores a synchronised variable that has a change hook. Clients run the hook when the value arrives; on a host it runs here, before
    /// the value is stored. A hook may assign through the same setter.
    /// </summary>
    protected void SetSyncVar<T>(T value, ref T field, uint dirtyBit, Action<T> hook)
    {
        if (NetworkServer.localClientActive && !syncVarHookGuard)
        {
            syncVarHookGuard = true;
            try
            {
                hook(value);
            }
            finally
            {
                syncVarHookGuard = false;
            }
        }
        SetSyncVar(value, ref field, dirtyBit);
    }

    /// <summary>Registers the invoker of a command. Call it in the class's static constructor.</summary>
    protected static void RegisterCommandDelegate<T>(int hash, CallInvoker<T> invoker) where T : NetworkBehaviour =>
        NetworkCalls.Register(hash, Kind.Command, invoker);

    /// <summary>Registers the invoker of a client call. Call it in the class's static constructor.</summary>
    protected static void RegisterRpcDelegate<T>(int hash, CallInvoker<T> invoker) where T : NetworkBehaviour =>
        NetworkCalls.Register(hash, Kind.ClientRpc, invoker);

    /// <summary>Whether a client call can be sent. Without a server it logs an error.</summary>
    protected bool CanSendRpc(string name)
    {
        if (NetworkServer.active) return true;
        Log.Error($"RPC Function {name} called on client.", this);
        return false;
    }

    /// <summary>Whether a received client call can be run. Without a client it logs an error.</summary>
    protected bool CanRunRpc(string name)
    {
        if (NetworkClient.active) return true;
        Log.Error($"RPC {name} called on server.", this);
        return false;
    }

    /// <summary>Begins a command; write the arguments, then send it. The writer is shared: send before anything else is written.</summary>
    protected NetworkWriter StartCommand(int hash) => StartCall(MsgType.Command, hash);

    /// <summary>Begins a client call; write the arguments, then send it.</summary>
    protected NetworkWriter StartRpc(int hash) => StartCall(MsgType.Rpc, hash);

    /// <summary>Sends a command to the server. Only the owner of the object may.</summary>
    protected void SendCommandInternal(NetworkWriter writer, int channel, string name)
    {
        if (!isLocalPlayer && !hasAuthority)
        {
            WireLog.Warn($"Trying to send command for object without authority. ({name})");
            return;
        }
        if (ClientScene.readyConnection is not { } server)
        {
            WireLog.Error($"Send command attempted with no client running [client={connectionToServer}].");
            return;
        }
        writer.FinishMessage();
        server.SendBytes(writer.Written, channel);
    }

    /// <summary>Sends a call to every observer of the object, the host's own included.</summary>
    protected void SendRPCInternal(NetworkWriter writer, int channel, string name)
    {
        if (!isServer)
        {
            WireLog.Warn($"ClientRpc call on un-spawned object ({name})");
            return;
        }
        writer.FinishMessage();
        netIdentity.SendToObservers(writer.Written, channel);
    }

    NetworkWriter StartCall(short type, int hash)
    {
        callWriter.StartMessage(type);
        callWriter.WritePackedUInt32((uint)hash);
        callWriter.Write(netId);
        return callWriter;
    }
}
