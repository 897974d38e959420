/*
 * Ties the start of an object's sync to its own start, either directly or after a countdown of
 * frames.
 */
namespace Skein.StateSync.Triggers;

/// <summary>Syncs from the first frame.</summary>
public sealed class ImmediateSyncTrigger : BaseSyncTrigger
{
    protected override void OnStarted() => TriggerStartSync();
}

/// <summary>Syncs after some frames.</summary>
public sealed class FrameDelaySyncTrigger : BaseSyncTrigger
{
    /// <summary>
    /// Counted down in place: 1 waits one frame and ends at -1.
    /// </summary>
    public int FramesToDelay = 1;

    protected override void OnStarted() => Run(Delay());

    IEnumerator<Wait> Delay()
    {
        while (FramesToDelay-- > 0) yield return Wait.NextFrame;
        TriggerStartSync();
    }
}
