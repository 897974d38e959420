/*
 * Keeps the actions of each key combined in one delegate, in separate tables for server and
 * client, so that EventRouter can run them with a single lookup.
 */
namespace KZ.Networking.Router;

/// <summary>Actions by key, for the server and for clients.</summary>
public class TriggerTables<TAction> where TAction : Delegate
{
    public readonly Dictionary<int, TAction?> OnTriggerServer = [], OnTriggerClient = [];

    public void AddServerTrigger(int key, TAction action) => Add(OnTriggerServer, key, action);
    public void AddClientTrigger(int key, TAction action) => Add(OnTriggerClient, key, action);
    public void RemoveServerTrigger(int key, TAction action) => Remove(OnTriggerServer, key, action);
    public void RemoveClientTrigger(int key, TAction action) => Remove(OnTriggerClient, key, action);

    static void Add(Dictionary<int, TAction?> table, int key, TAction action) =>
        table[key] = (TAction)Delegate.Combine(table.GetValueOrDefault(key), action);

    static void Remove(Dictionary<int, TAction?> table, int key, TAction action)
    {
        // Delegate.Remove takes off one occurrence only, and removing the last action leaves the
        // key with null, so a reader must allow for both a missing key and a null value.
        if (table.TryGetValue(key, out var actions)) table[key] = (TAction?)Delegate.Remove(actions, action);
    }
}
