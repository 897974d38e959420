namespace Wire;

/// <summary>How the commands and client calls of all networked components are run.</summary>
static class NetworkCalls
{
    [KeptOnReset("entered by static constructors, which run once")]
    static readonly Dictionary<int, Call> Calls = [];

    public static void Register<T>(int hash, bool isCommand, CallInvoker<T> invoker) where T : NetworkBehaviour =>
        Calls.TryAdd(hash, new Call(isCommand, (identity, reader) =>
        {
            foreach (var behaviour in identity.Behaviours)
            {
                if (behaviour is not T target) continue;
                invoker(target, reader);
                return;
            }
        }));

    /// <summary>Runs a call on the object's first component of the class that entered it.</summary>
    public static void Run(int hash, bool isCommand, NetworkIdentity identity, NetworkReader reader)
    {
        if (Calls.TryGetValue(hash, out var call) && call.IsCommand == isCommand) call.Run(identity, reader);
        else WireLog.Error($"There is no {(isCommand ? "command" : "client call")} with the hash {hash} [netId={identity.netId}]");
    }

    sealed record Call(bool IsCommand, Action<NetworkIdentity, NetworkReader> Run);
}
