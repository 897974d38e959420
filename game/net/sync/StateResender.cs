using Skein.StateSync.Parameters;
using Skein.StateSync.Routers;
using Wire;

namespace Skein.StateSync.Syncs;

/// <summary>
/// States travel on a channel that may lose them. What nobody would correct is sent again: whether a thing is synced at all,
/// and where it has come to rest.
/// </summary>
static class StateResender
{
    const int MostAtOnce = 18;

    static int next;
    static double nextRun;

    public static void Run(List<BaseSyncRouter> routers)
    {
        if (!NetworkServer.active || routers.Count == 0 || Clock.RealNow < nextRun) return;
        // Together with the samples: a message of its own would cost two bytes for every other router of the object.
        nextRun = SyncParams.NextSampleTime(Clock.RealNow);
        var left = MostAtOnce;
        // Goes on where the last run stopped, so that no router starves.
        for (var i = 0; i < routers.Count && left > 0; i++)
        {
            next = (next + 1) % routers.Count;
            if (!routers[next]._Lock && routers[next].ResendIfDue()) left--;
        }
    }

    internal static void ResetStatics() => (next, nextRun) = (0, 0);
}
