using Skein.Model;
using Skein.Objects;

namespace Skein.TDD;

/// <summary>
/// A manual test of the replicated model on the same object: a server writes numbers, and clients log the changes that arrive.
/// </summary>
public sealed class NetModelTest : Component
{
    public const string INT_KEY_1 = "INT_KEY_1", INT_KEY_2 = "INT_KEY_2", NET_COLLECTION_INT = "NET_COLLECTION_INT";

    float _LastUpdate;
    bool _Flip;

    /// <summary>The tested model, which is destroyed with its session.</summary>
    public NetModel _Model { get; private set; } = null!;

    /// <summary>Whether the server's test is running.</summary>
    public bool _Server { get; private set; }

    List<NetInt> Numbers => _Model.GetCollection<NetInt>(NET_COLLECTION_INT) ?? [];

    public void StartClientTest()
    {
        LogLV.LogFormatI("start client test");
        _Model.Subscribe<NetInt>(INT_KEY_1, OnInt1Changed);
        _Model.Subscribe<NetInt>(INT_KEY_2, OnInt2Changed);
        _Model.Subscribe<NetInt>(NET_COLLECTION_INT, OnIntCollectionAdd, OnIntCollectionUpdate, OnIntCollectionRemove);
    }

    public void StartServerTest()
    {
        LogLV.LogFormatI("start server test");
        InitServerTest();
        _Server = true;
    }

    public void InitServerTest()
    {
        _Model.SetItem(INT_KEY_1, new NetInt(0));
        _Model.SetItem(INT_KEY_2, new NetInt(0));
    }

    /// <summary>
    /// Call this in every frame. Each second the second number increases and the list grows, and every other second the first number
    /// increases.
    /// </summary>
    public void RunServerItemTest()
    {
        if (Clock.RealNow - _LastUpdate <= 1) return;
        if (_Flip) Increment(INT_KEY_1);
        Increment(INT_KEY_2);
        Append();
        _Flip = !_Flip;
        _LastUpdate = (float)Clock.RealNow;
    }

    /// <summary>Call this in every frame. A adds a number to the list, R removes the last one, U increases the first one.</summary>
    public void RunServerCollectionTest()
    {
        if (InputDevices.Keyboard is not { } keys) return;
        if (keys[Key.A].Pressed)
        {
            LogLV.LogFormatI("add");
            Append();
        }
        else if (keys[Key.R].Pressed && Numbers is [.., var last] numbers)
        {
            LogLV.LogFormatI("remove");
            _Model.Remove(NET_COLLECTION_INT, numbers.Count - 1, last);
        }
        else if (keys[Key.U].Pressed && Numbers is [var first, ..])
        {
            LogLV.LogFormatI("update");
            first.Value += 100;
            _Model.UpdateCollectionItem(NET_COLLECTION_INT, first);
        }
    }

    public void RunServerUpdates() { }

    /// <summary>The two numbers and the list on this machine.</summary>
    public string Describe() => $"{_Model.GetItem<NetInt>(INT_KEY_1)?.Value} {_Model.GetItem<NetInt>(INT_KEY_2)?.Value} "
        + $"[{string.Join(' ', Numbers.Select(static number => number.Value))}]";

    protected override void OnCreated() => _Model = Get<NetModel>()!;

    void Append() => _Model.Add(NET_COLLECTION_INT, new NetInt(Numbers.Count));

    void Increment(string key)
    {
        if (_Model.GetItem<NetInt>(key) is { } number) _Model.SetItem(key, new NetInt(number.Value + 1));
    }

    void OnInt1Changed(NetInt? item) => Tell("OnInt1Changed {0}", item);
    void OnInt2Changed(NetInt? item) => Tell("OnInt2Changed {0}", item);
    void OnIntCollectionAdd(NetInt? item) => Tell("added {0}", item);
    void OnIntCollectionUpdate(NetInt? item) => Tell("updated {0}", item);
    void OnIntCollectionRemove(NetInt? item) => Tell("removed {0}", item);

    static void Tell(string format, NetInt? item)
    {
        if (item is not null) LogLV.LogFormatI(format, item.Value);
    }
}
