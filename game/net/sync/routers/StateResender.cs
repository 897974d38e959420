using Skein.StateSync.Parameters;

namespace Skein.StateSync.Routers;

/// <summary>
/// On every server: lets all routers send their state again when their <see cref="ResendSchedule"/> says so, a few in a frame.
/// </summary>
static class StateResender
{
    static double nextSample;
    static int lastRouter;
    static bool backlog;

    /// <summary>Does one frame's resends, at most <paramref name="limit"/>, and returns their number.</summary>
    public static int Resend(List<BaseSyncRouter> routers, int limit)
    {
        var now = Clock.RealNow;
        var sampling = now >= nextSample;
        if (sampling) nextSample = SyncParams.NextSampleTime(now);
        if (!sampling && !backlog) return 0;

        var sent = 0;
        // Round robin, so that no router starves.
        for (var i = 0; i < routers.Count && sent < limit; i++)
        {
            var router = routers[lastRouter = (lastRouter + 1) % routers.Count];
            // A bruiser's resends share the message of its samples: one of their own would cost two bytes for each of its other routers.
            if (router._Lock || !(sampling || router is TransformSyncRouter pose && pose.KZEsDelMapa())) continue;
            if (router.ResendIfDue()) sent++;
        }
        backlog = sent == limit;
        return sent;
    }

    internal static void ResetStatics()
    {
        nextSample = 0;
        lastRouter = 0;
        backlog = false;
    }
}
