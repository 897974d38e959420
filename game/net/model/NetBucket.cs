using System.Text;
using Skein.Messaging.Messages;
using Skein.Messaging;
using Skein.Objects;
using Wire;

namespace Skein.Model;

/// <summary>The model's records of one type, with the message code that replicates them.</summary>
abstract class NetBucket(short code)
{
    /// <summary>Limits against a hostile server. A real game has some twenty keys, and lists of eight.</summary>
    protected const int MostKeys = 256, MostElements = 2048;

    public short Code { get; } = code;

    public bool Syncable => Code != MessageCodes.NO_SYNC;

    /// <summary>Empties every entry; the entries and their subscribers stay.</summary>
    public abstract void Clear();

    /// <summary>Whether a remote server may add something under a key.</summary>
    public abstract bool HasRoomFor(string key);

    /// <summary>Sends the whole content to one client.</summary>
    public abstract void PropagateAllToClient(NetworkConnection connection);
}

/// <summary>The single values of a record type by key.</summary>
sealed class NetItemBucket<T>(short code) : NetBucket(code) where T : NetObject, new()
{
    readonly Dictionary<string, NetModelItem<T>> _Items = [];

    public NetModelItem<T>? Find(string key) => _Items.GetValueOrDefault(key);

    public NetModelItem<T> Get(string key) => _Items.TryGetValue(key, out var item) ? item : _Items[key] = new NetModelItem<T>();

    public override bool HasRoomFor(string key) => _Items.Count < MostKeys || _Items.ContainsKey(key);

    public override void Clear()
    {
        foreach (var item in _Items.Values.ToArray())
        {
            item.Set(null);
            item.Notify(null);
        }
    }

    public override void PropagateAllToClient(NetworkConnection connection)
    {
        foreach (var (key, item) in _Items)
        {
            if (item.Item is { } value) NetMessenger.Send(connection, Code, new NetItemMessage<T>(key, value, force: true));
            else Log.Warning($"[NetModel] Failed to propagate key {key}: null item");
        }
    }

    public override string ToString()
    {
        var text = new StringBuilder("\n");
        foreach (var (key, item) in _Items) text.Append($"    Key:   {key}\n    Item:  {item}\n\n");
        return text.ToString();
    }
}

/// <summary>Tells the size of a collection without knowing its element type.</summary>
interface INetCollection
{
    /// <summary>The number of elements, or null when the key was never used.</summary>
    int? GetCount(string key);
}

/// <summary>The collections of a record type by key.</summary>
sealed class NetCollectionBucket<T>(short code) : NetBucket(code), INetCollection where T : NetObject, new()
{
    readonly Dictionary<string, NetModelCollection<T>> _Collections = [];

    public NetModelCollection<T>? Find(string key) => _Collections.GetValueOrDefault(key);

    public NetModelCollection<T> Get(string key) =>
        _Collections.TryGetValue(key, out var collection) ? collection : _Collections[key] = new NetModelCollection<T>();

    public int? GetCount(string key) => Find(key)?.Items.Count;

    public override bool HasRoomFor(string key)
    {
        var elements = 0;
        foreach (var collection in _Collections.Values) elements += collection.Items.Count;
        return elements < MostElements && (_Collections.Count < MostKeys || _Collections.ContainsKey(key));
    }

    public override void Clear()
    {
        foreach (var collection in _Collections.Values) collection.Items.Clear();
    }

    public override void PropagateAllToClient(NetworkConnection connection)
    {
        foreach (var (key, collection) in _Collections)
            for (var i = 0; i < collection.Items.Count; i++)
                NetMessenger.Send(connection, Code,
                    new NetCollectionMessage<T>(key, i, Operation.INSERT, collection.Items[i], force: true));
    }

    public override string ToString()
    {
        var text = new StringBuilder("\n");
        foreach (var (key, collection) in _Collections) text.Append($"    Key:   {key}\n    Items: {collection}\n\n");
        return text.ToString();
    }
}
