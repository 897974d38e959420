using Skein.StateSync.Routers;
using Wire;

namespace Skein.StateSync.Syncs;

/// <summary>
/// States travel on a channel that may lose them. What nobody would correct is sent again: whether a thing is synced at all,
/// and where it has come to rest.
/// </summary>
static class StateResender
{
    const int MostPerFrame = 6;

    static int next;

    public static void Run(List<BaseSyncRouter> routers)
    {
        if (!NetworkServer.active || routers.Count == 0) return;
        var left = MostPerFrame;
        // Goes on where the last frame stopped, so that nobody waits for ever.
        for (var i = 0; i < routers.Count && left > 0; i++)
        {
            next = (next + 1) % routers.Count;
            if (!routers[next]._Lock && routers[next].ResendIfDue()) left--;
        }
    }

    internal static void ResetStatics() => next = 0;
}
