namespace KZ.Networking.Router;

/// <summary>
/// Runs actions by key on the server and on every client, for objects without a network identity. A host runs both kinds.
/// </summary>
public sealed class EventRouter : Router
{
    const int Call = unchecked((int)0xB77C5BD2);

    readonly TriggerTables<Action> tables = new();

    static EventRouter()
    {
        RegisterRpcDelegate<EventRouter>(Call, static (router, reader) => router.Rpc_Trigger((int)reader.ReadPackedUInt32()));
    }

    public void AddServerTrigger(int key, Action action) => tables.AddServerTrigger(key, action);
    public void AddClientTrigger(int key, Action action) => tables.AddClientTrigger(key, action);
    public void RemoveServerTrigger(int key, Action action) => tables.RemoveServerTrigger(key, action);
    public void RemoveClientTrigger(int key, Action action) => tables.RemoveClientTrigger(key, action);

    public void Trigger(int key)
    {
        if (!IsOnServer(nameof(Trigger))) return;
        SafeCall.Raise(tables.OnTriggerServer.GetValueOrDefault(key));
        Send(StartRpc(Call, key), nameof(Rpc_Trigger));
    }

    void Rpc_Trigger(int key) => SafeCall.Raise(tables.OnTriggerClient.GetValueOrDefault(key));
}
