namespace Skein.StateSync.Triggers;

/// <summary>Syncs the object after a number of frames.</summary>
public sealed class FrameDelaySyncTrigger : BaseSyncTrigger
{
    public int FramesToDelay = 1;

    protected override void OnStarted() => Run(Delay());

    IEnumerator<Wait> Delay()
    {
        while (FramesToDelay-- > 0) yield return Wait.NextFrame;
        TriggerStartSync();
    }
}
