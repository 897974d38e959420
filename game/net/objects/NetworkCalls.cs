namespace Wire;

/// <summary>The invokers of the commands and client calls of all networked components, by hash.</summary>
static class NetworkCalls
{
    public enum Kind { Command, ClientRpc }

    [KeptOnReset("entered by static constructors, which run once")]
    static readonly Dictionary<int, Call> Calls = [];

    public static void Register<T>(int hash, Kind kind, CallInvoker<T> invoker) where T : NetworkBehaviour =>
        Calls.TryAdd(hash, new Call(kind, static target => target is T, (target, reader) => invoker((T)target, reader)));

    /// <summary>Hands a received call to the object's first component of the class that registered it.</summary>
    public static void Dispatch(int hash, Kind kind, NetworkIdentity identity, NetworkReader reader)
    {
        if (Find(hash, kind) is { } call)
        {
            foreach (var behaviour in identity.Behaviours)
            {
                if (!call.Accepts(behaviour)) continue;
                if (kind == Kind.Command) behaviour.InvokeCommand(hash, reader);
                else behaviour.InvokeRPC(hash, reader);
                return;
            }
        }
        WireLog.Error($"Found no receiver for the {kind} with the hash {hash} [netId={identity.netId}]");
    }

    /// <summary>Runs a call on a component; false when its class has none of this hash and kind.</summary>
    public static bool Invoke(int hash, Kind kind, NetworkBehaviour target, NetworkReader reader)
    {
        if (Find(hash, kind) is not { } call || !call.Accepts(target)) return false;
        call.Run(target, reader);
        return true;
    }

    static Call? Find(int hash, Kind kind) => Calls.TryGetValue(hash, out var call) && call.Kind == kind ? call : null;

    sealed record Call(Kind Kind, Predicate<NetworkBehaviour> Accepts, CallInvoker<NetworkBehaviour> Run);
}
