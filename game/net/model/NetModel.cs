using System.Text;
using Skein.Messaging.Messages;
using Skein.Messaging;
using Skein.Objects;
using Skein.Utils;
using Wire;

namespace Skein.Model;

/// <summary>
/// The state that all machines of a session share: records under keys, one by one or in lists. The server changes them,
/// clients follow. Each type of record must be registered before.
/// </summary>
public sealed class NetModel : Component
{
    /// <summary>A change has come while the model is locked: may it wait, or is it to be dropped?</summary>
    public sealed class QueueCheck
    {
        /// <summary>Set to false, the change is dropped.</summary>
        public bool Passed { get; set; }

        /// <summary>Somebody has decided.</summary>
        public bool IsUsed { get; set; }

        internal void Reset() => (Passed, IsUsed) = (true, false);
    }

    /// <summary>How many changes may wait for <see cref="Unlock"/>.</summary>
    const int MostWaiting = 4096;

    readonly Dictionary<Type, NetBucket> _ItemBuckets = [], _CollectionBuckets = [];
    readonly Queue<Action> _PropagationQueue = new();
    readonly QueueCheck _queueEventArgs = new();
    readonly HashSet<string> unsendable = [];
    bool _Locked = true;

    public event Action<QueueCheck>? OnMessageLockQueueCheck;

    /// <summary>
    /// Registers single records of a type that travel under a code, or stay here with <see cref="MessageCodes.NO_SYNC"/>.
    /// </summary>
    public void RegisterItem<T>(short code) where T : NetObject, new()
    {
        if (Register<T>(_ItemBuckets, new NetItemBucket<T>(code)) && code != MessageCodes.NO_SYNC)
            NetMessenger.RegisterFromServerHandler<NetItemMessage<T>>(code, NetItemMessageHandler);
    }

    /// <summary>The same for lists of records.</summary>
    public void RegisterCollection<T>(short code) where T : NetObject, new()
    {
        if (Register<T>(_CollectionBuckets, new NetCollectionBucket<T>(code)) && code != MessageCodes.NO_SYNC)
            NetMessenger.RegisterFromServerHandler<NetCollectionMessage<T>>(code, NetCollectionMessageHandler);
    }

    /// <summary>Stores a record, sends it to the clients and notifies the subscribers.</summary>
    public void SetItem<T>(string key, T? item) where T : NetObject, new()
    {
        if (Items<T>("can't set", key) is not { } bucket) return;
        var entry = bucket.Get(key);
        entry.Set(item);
        if (Propagates(bucket))
        {
            if (item is not null) NetMessenger.SendAsServer(bucket.Code, new NetItemMessage<T>(key, item, force: false), sendToSelf: false);
            else if (unsendable.Add(key)) Log.Warning($"[NetModel] Clients keep the last value of {key}: none cannot be sent");
        }
        entry.Tell(item);
    }

    /// <summary>The record under a key, or null.</summary>
    public T? GetItem<T>(string key) where T : NetObject, new() => Items<T>("can't deliver", key)?.Find(key)?.Item;

    /// <summary>Puts a record at the end of the collection.</summary>
    public void Add<T>(string key, T item) where T : NetObject, new()
    {
        if (Collections<T>("can't on execute", key) is { } bucket) Insert(key, bucket.GetCount(key) ?? 0, item);
    }

    public void Insert<T>(string key, int index, T item) where T : NetObject, new() => Execute(key, index, Operation.INSERT, item);

    /// <summary>Removes the first record that equals the given one.</summary>
    public void Remove<T>(string key, T item) where T : NetObject, new()
    {
        if (Collections<T>("can't on execute", key) is { } bucket) Remove(key, bucket.Find(key)?.Items.IndexOf(item) ?? -1, item);
    }

    /// <summary>Removes the record at an index; the given one is what subscribers and clients get.</summary>
    public void Remove<T>(string key, int index, T item) where T : NetObject, new() => Execute(key, index, Operation.REMOVE, item);

    /// <summary>Puts a record in the place of the first one that equals it. False when there is none.</summary>
    public bool UpdateCollectionItem<T>(string key, T item) where T : NetObject, new()
    {
        if (Collections<T>("can't on execute", key) is not { } bucket) return false;
        var index = bucket.Find(key)?.Items.IndexOf(item) ?? -1;
        if (index < 0)
        {
            Log.Warning($"[NetModel] Can't update {typeof(T)}; not found under key {key}");
            return false;
        }
        Execute(key, index, Operation.UPDATE, item);
        return true;
    }

    /// <summary>Changes a collection, sends the change to the clients and notifies the subscribers, in this order.</summary>
    public void Execute<T>(string key, int index, Operation operation, T item) where T : NetObject, new()
    {
        if (Collections<T>("can't on execute", key) is not { } bucket) return;
        var entry = bucket.Get(key);
        if (!entry.Apply(index, operation, item)) return;
        if (Propagates(bucket))
            NetMessenger.SendAsServer(bucket.Code, new NetCollectionMessage<T>(key, index, operation, item, force: false),
                sendToSelf: false);
        entry.Tell(operation, item);
    }

    /// <summary>Empties a collection here, without telling anybody.</summary>
    public void Clear<T>(string key) where T : NetObject, new() => Collections<T>("can't clear", key)?.Find(key)?.Items.Clear();

    /// <summary>The live list under a key; a new empty one, which nobody keeps, for a key that was never used.</summary>
    public List<T>? GetCollection<T>(string key) where T : NetObject, new() =>
        Collections<T>("can't deliver", key) is { } bucket ? bucket.Find(key)?.Items ?? [] : null;

    /// <summary>How many records lie under a key, whatever their type; -1 when no collection has it.</summary>
    public int GetCollectionSize(string key)
    {
        foreach (var bucket in _CollectionBuckets.Values)
            if (((INetCollection)bucket).GetCount(key) is { } count) return count;
        Log.Error($"[NetModel] Failed to find collection with key {key}");
        return -1;
    }

    /// <summary>Subscribes to the values under a key.</summary>
    public void Subscribe<T>(string key, Action<T?> updated) where T : NetObject, new()
    {
        if (Items<T>("can't subscribe to", key) is { } bucket) bucket.Get(key).OnItemUpdated += updated;
    }

    public void Subscribe<T>(string key, Action<T>? added, Action<T>? updated, Action<T>? removed) where T : NetObject, new()
    {
        if (Collections<T>("can't subscribe to", key) is not { } bucket) return;
        var entry = bucket.Get(key);
        entry.OnItemAdded += added;
        entry.OnItemUpdated += updated;
        entry.OnItemRemoved += removed;
    }

    public void Unsubscribe<T>(string key, Action<T?> updated) where T : NetObject, new()
    {
        if (Items<T>("can't unsubscribe to", key) is not { } bucket) return;
        if (bucket.Find(key) is { } entry) entry.OnItemUpdated -= updated;
        else LogLV.LogFormatI("[NetModel] Unsubscription failed: {0}", key);
    }

    public void Unsubscribe<T>(string key, Action<T>? added, Action<T>? updated, Action<T>? removed) where T : NetObject, new()
    {
        if (Collections<T>("can't unsubscribe to", key)?.Find(key) is not { } entry) return;
        entry.OnItemAdded -= added;
        entry.OnItemUpdated -= updated;
        entry.OnItemRemoved -= removed;
    }

    /// <summary>Holds the server's changes back until <see cref="Unlock"/>.</summary>
    public void Lock() => _Locked = true;

    /// <summary>Follows the server again, after the changes that have waited.</summary>
    public void Unlock()
    {
        _Locked = false;
        while (_PropagationQueue.TryDequeue(out var change)) change();
    }

    /// <summary>Empties everything that the server shares.</summary>
    public void ClearSyncables()
    {
        foreach (var bucket in _ItemBuckets.Values.Concat(_CollectionBuckets.Values).ToArray())
            if (bucket.Syncable) bucket.Clear();
    }

    /// <summary>Sends everything that the server shares to one client. The host's own needs nothing: it has this very model.</summary>
    public void PropagateSyncablesToClient(NetworkConnection? connection)
    {
        if (connection is null || !NetworkServer.active || connection.connectionId == 0) return;
        foreach (var bucket in _ItemBuckets.Values.Concat(_CollectionBuckets.Values))
            if (bucket.Syncable) bucket.PropagateAllToClient(connection);
    }

    public override string ToString()
    {
        const string line = "--------------------------------------------------\n";
        const string thick = "==================================================\n";
        var text = new StringBuilder(thick).Append("====================== NetModel ======================\n").Append(thick).Append('\n');
        text.Append(line).Append("------------------- Item Buckets -------------------\n").Append(line).Append('\n');
        foreach (var (type, bucket) in _ItemBuckets) text.Append($"> {type}\n{bucket}");
        text.Append(line).Append("---------------- Collection Buckets ----------------\n").Append(line).Append('\n');
        foreach (var (type, bucket) in _CollectionBuckets) text.Append($"> {type}\n{bucket}");
        return text.ToString();
    }

    /// <summary>Writes the whole content into the log.</summary>
    public void Print() => LogLV.Log(ToString(), LogLV.LogType.LogInfo, alwaysLog: true);

    protected override void OnAttached() => NetMessenger.Model = this;

    /// <summary>
    /// Whether a change goes out. A game on one machine needs no messages; a host sends them when its game is open to a room.
    /// </summary>
    static bool Propagates(NetBucket bucket) =>
        bucket.Syncable && NetworkServer.active && (NetUtils.IsLocalServerGame || !NetworkClient.active);

    void NetItemMessageHandler<T>(NetItemMessage<T> message, NetworkConnection connection) where T : NetObject, new() =>
        Take(message, _ItemBuckets[typeof(T)], connection, () => SetItem(message.Key, message.Payload));

    void NetCollectionMessageHandler<T>(NetCollectionMessage<T> message, NetworkConnection connection) where T : NetObject, new() =>
        Take(message, _CollectionBuckets[typeof(T)], connection,
            () => Execute(message.Key, message.Index, message.Operation, message.Payload));

    void Take(NetModelMessage message, NetBucket bucket, NetworkConnection server, Action apply)
    {
        if (!bucket.HasRoomFor(message.Key) || _PropagationQueue.Count >= MostWaiting)
        {
            server.Drop(NetworkError.LimitExceeded);
            return;
        }
        if (!_Locked || message.Force)
        {
            apply();
            return;
        }
        _queueEventArgs.Reset();
        SafeCall.Raise(OnMessageLockQueueCheck, _queueEventArgs);
        if (!_queueEventArgs.Passed) return;
        _PropagationQueue.Enqueue(() =>
        {
            if (bucket.HasRoomFor(message.Key)) apply();
            else server.Drop(NetworkError.LimitExceeded);
        });
    }

    static bool Register<T>(Dictionary<Type, NetBucket> buckets, NetBucket bucket)
    {
        if (buckets.TryAdd(typeof(T), bucket)) return true;
        Log.Info($"[NetModel] Type already reigstered {typeof(T)}");
        return false;
    }

    NetItemBucket<T>? Items<T>(string failure, string key) where T : NetObject, new() =>
        Bucket<T>(_ItemBuckets, failure, key) as NetItemBucket<T>;

    NetCollectionBucket<T>? Collections<T>(string failure, string key) where T : NetObject, new() =>
        Bucket<T>(_CollectionBuckets, failure, key) as NetCollectionBucket<T>;

    static NetBucket? Bucket<T>(Dictionary<Type, NetBucket> buckets, string failure, string key)
    {
        if (buckets.TryGetValue(typeof(T), out var bucket)) return bucket;
        Log.Error($"[NetModel] Type {typeof(T)} not registered, {failure} {key}");
        return null;
    }
}
