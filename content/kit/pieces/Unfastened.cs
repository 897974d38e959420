using KZ.Networking.Sync;

namespace KZ.Content;

/// <summary>Starts to sync a nailed piece whose joint has been destroyed by code, which raises no break event.</summary>
sealed class Unfastened : Component
{
    public Joint? Joint { get; set; }

    /// <summary>Runs on the host, once the joint has gone.</summary>
    public Action? Then { get; set; }

    protected override void OnStep()
    {
        if (Joint != null) return;
        Enabled = false;
        if (!Stage.HasAuthority) return;
        Get<JointBreakSyncTrigger>().Live()?.CheckBreak();
        Then?.Invoke();
    }
}
