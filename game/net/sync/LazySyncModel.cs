using Skein.StateSync.Routers;
using Skein.StateSync.Syncs;

namespace Skein.StateSync;

/// <summary>Lends the syncs of things that come and go, a costume's pieces for example, to the routers of an object.</summary>
public sealed class LazySyncModel : Component
{
    const string NextLine = "\r\n                    ";

    bool _ModelLoaded;
    List<BaseSyncRouter> _Routers = [];
    List<BaseSync> _Syncs = [];

    /// <summary>Collects the syncs that are there now.</summary>
    public void Load()
    {
        _Routers = GetAll<BaseSyncRouter>().FindAll(static router => router.Lazy);
        _Syncs = GetAllInChildren<BaseSync>(inactive: true).FindAll(static sync => sync.Lazy);
        _ModelLoaded = true;
        PrintDebugInfo();
    }

    /// <summary>Warns when the numbers of routers and of syncs that are not lent yet differ.</summary>
    public void PrintDebugInfo()
    {
        var (routers, syncs) = (_Routers.Count, _Syncs.Count);
        if (routers < syncs)
            LogLV.LogFormatW("[Skein] {0} does not have enough Routers ({1}) for its number of Syncs ({2})." + NextLine
                + "Consider adding more Routers or reducing the number of Syncs.", Name, routers, syncs);
        else if (syncs < routers)
            LogLV.LogFormatW("[Skein] {0} has more Routers ({1}) than Syncs ({2})." + NextLine
                + "Consider removing some Routers.", Name, routers, syncs);
    }

    /// <summary>The next sync of a kind that nobody has yet, or null.</summary>
    public T? GetNext<T>() where T : BaseSync
    {
        if (!_ModelLoaded) Load();
        var index = _Syncs.FindIndex(static sync => sync is T);
        if (index < 0) return null;
        var next = (T)_Syncs[index];
        _Syncs.RemoveAt(index);
        return next;
    }
}
