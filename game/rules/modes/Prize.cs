using Wire;

namespace KZ.Game;

/// <summary>A hill or a flag: what a mode is played for, and what is replaced when it goes over the edge.</summary>
public abstract class Prize : NetworkBehaviour, IKillTriggered
{
    const float LingerSeconds = 5;

    /// <summary>Whether a kill volume still matters to it.</summary>
    protected abstract bool InPlay { get; }

    public void Kill(KillVolumeEvent report)
    {
        if (!NetworkServer.active || !InPlay || report.Checker == null) return;
        report.Checker.Enabled = false;
        Lose();
        if (report.IsDespawn) NetworkServer.Destroy(GameObject);
        else Later(Vanish, LingerSeconds);
    }

    /// <summary>Takes it out of play and tells the mode.</summary>
    protected abstract void Lose();

    void Vanish() => NetworkServer.Destroy(GameObject);
}
