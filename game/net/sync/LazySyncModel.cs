using Skein.StateSync.Routers;
using Skein.StateSync.Syncs;

namespace Skein.StateSync;

/// <summary>Pairs the lazy routers of an object with the syncs of things that come and go, such as the pieces of a costume.</summary>
public sealed class LazySyncModel : Component
{
    const string NextLine = "\r\n                    ";

    bool _ModelLoaded;
    List<BaseSyncRouter> _Routers = [];
    List<BaseSync> _Syncs = [];

    /// <summary>Collects the lazy routers, and the lazy syncs below the object.</summary>
    public void Load()
    {
        _Routers = GetAll<BaseSyncRouter>().FindAll(static router => router.Lazy);
        _Syncs = GetAllInChildren<BaseSync>(inactive: true).FindAll(static sync => sync.Lazy);
        _ModelLoaded = true;
        PrintDebugInfo();
    }

    /// <summary>Warns when the numbers of routers and of unpaired syncs differ.</summary>
    public void PrintDebugInfo()
    {
        var routers = _Routers.Count;
        var syncs = _Syncs.Count;
        if (routers < syncs)
            LogLV.LogFormatW("[Skein] {0} does not have enough Routers ({1}) for its number of Syncs ({2})." + NextLine
                + "Consider adding more Routers or reducing the number of Syncs.", Name, routers, syncs);
        else if (syncs < routers)
            LogLV.LogFormatW("[Skein] {0} has more Routers ({1}) than Syncs ({2})." + NextLine
                + "Consider removing some Routers.", Name, routers, syncs);
    }

    /// <summary>Takes the next unpaired sync of a type, or null.</summary>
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
