using System.Text;
using Skein.Messaging.Messages;
using Skein.Messaging;
using Skein.Objects;
using Skein.Utils;
using Wire;

namespace Skein.Model;

/// <summary>
/// The replicated state of a session: records under keys, single ones or lists. The server changes them and the clients follow. Each
/// type of record must be registered first.
/// </summary>
public sealed class NetModel : Component
{
    /// <summary>Asks the subscribers whether a change that arrives while the model is locked is queued or dropped.</summary>
    public sealed class QueueCheck
    {
        /// <summary>False drops the change.</summary>
        public bool Passed { get; set; }

        /// <summary>Set by a subscriber that has decided.</summary>
        public bool IsUsed { get; set; }

        internal void Reset() => (Passed, IsUsed) = (true, false);
    }

    /// <summary>The limit of changes queued until <see cref="Unlock"/>.</summary>
    const int MostWaiting = 4096;

    readonly Dictionary<Type, NetBucket> _ItemBuckets = [], _CollectionBuckets = [];
    readonly Queue<Action> _PropagationQueue = new();
    readonly QueueCheck _queueEventArgs = new();
    readonly HashSet<string> unsendable = [];
    bool _Locked = true;

    public event Action<QueueCheck>? OnMessageLockQueueCheck;

    /// <summary>Registers single records of a type with the code of their messages, or with <see cref="MessageCodes.NO_SYNC"/>.</summary>
    public void RegisterItem<T>(short code) where T : NetObject, new()
    {
        if (Register<T>(_ItemBuckets, new NetItemBucket<T>(code)) && code != MessageCodes.NO_SYNC)
            NetMessenger.RegisterFromServerHandler<NetItemMessage<T>>(code, NetItemMessageHandler);
    }

    /// <summary>Registers lists of a type of record in the same way.</summary>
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
        entry.Notify(item);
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

    /// <summary>Removes the record at an index. Subscribers and clients get the given one.</summary>
    public void Remove<T>(string key, int index, T item) where T : NetObject, new() => Execute(key, index, Operation.REMOVE, item);

    /// <summary>Replaces the first record that equals the given one by it; false when there is none.</summary>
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
        entry.Notify(operation, item);
    }

    /// <summary>Empties a collection on this machine, without notifying clients or subscribers.</summary>
    public void Clear<T>(string key) where T : NetObject, new() => Collections<T>("can't clear", key)?.Find(key)?.Items.Clear();

    /// <summary>The model's own list under a key. For a key that was never used, a new list that the model doesn't keep.</summary>
    public List<T>? GetCollection<T>(string key) where T : NetObject, new() =>
        Collections<T>("can't deliver", key) is { } bucket ? bucket.Find(key)?.Items ?? [] : null;

    /// <summary>The number of records in the collection with a key, whatever their type; -1 when there is none.</summary>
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

    /// <summary>Queues the server's changes until <see cref="Unlock"/>.</summary>
    public void Lock() => _Locked = true;

    /// <summary>Applies the queued changes, and follows the server again.</summary>
    public void Unlock()
    {
        _Locked = false;
        while (_PropagationQueue.TryDequeue(out var change)) change();
    }

    /// <summary>Empties all replicated records.</summary>
    public void ClearSyncables()
    {
        foreach (var bucket in _ItemBuckets.Values.Concat(_CollectionBuckets.Values).ToArray())
            if (bucket.Syncable) bucket.Clear();
    }

    /// <summary>Sends all replicated records to one client. The host's own client needs none, as it uses this very model.</summary>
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
    /// Whether a change is sent to clients. A dedicated server always does so, a host only when a room of machines plays its game.
    /// </summary>
    static bool Propagates(NetBucket bucket) =>
        bucket.Syncable && NetworkServer.active && (NetUtils.IsLocalServerGame || !NetworkClient.active);

    void NetItemMessageHandler<T>(NetItemMessage<T> message, NetworkConnection connection) where T : NetObject, new() =>
        Receive(message, _ItemBuckets[typeof(T)], connection, () => SetItem(message.Key, message.Payload));

    void NetCollectionMessageHandler<T>(NetCollectionMessage<T> message, NetworkConnection connection) where T : NetObject, new() =>
        Receive(message, _CollectionBuckets[typeof(T)], connection,
            () => Execute(message.Key, message.Index, message.Operation, message.Payload));

    void Receive(NetModelMessage message, NetBucket bucket, NetworkConnection server, Action apply)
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
