using KZ.Networking.Sync;

namespace KZ.Content;

/// <summary>For a hanging piece whose joint is destroyed by code, which gives no notice of a break: the host begins to sync it.</summary>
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
