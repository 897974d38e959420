/*
 * Finds the delegate for a key in the server or the client table, which are separate, and passes
 * it with its values to SafeCall.
 */
namespace KZ.Networking.Router;

/// <summary>Events by key that carry a value.</summary>
public sealed class EventLogic<T> : TriggerTables<Action<T>>
{
    /// <summary>
    /// A key without an entry gives null here instead of an exception.
    /// </summary>
    public void ServerTrigger(int key, T value) => SafeCall.Raise(OnTriggerServer.GetValueOrDefault(key), value);
    public void ClientTrigger(int key, T value) => SafeCall.Raise(OnTriggerClient.GetValueOrDefault(key), value);
}

/// <summary>Events by key that carry two values.</summary>
public sealed class EventLogic<T1, T2> : TriggerTables<Action<T1, T2>>
{
    public void ServerTrigger(int key, T1 first, T2 second) => SafeCall.Raise(OnTriggerServer.GetValueOrDefault(key), first, second);
    public void ClientTrigger(int key, T1 first, T2 second) => SafeCall.Raise(OnTriggerClient.GetValueOrDefault(key), first, second);
}
