using Wire;

namespace KZ.Game;

/// <summary>Base of the hill and the flag: an objective that is replaced when it falls into a kill volume.</summary>
public abstract class ModeObjective : NetworkBehaviour, IKillTriggered
{
    const float LingerSeconds = 5;

    /// <summary>Whether the objective can still be lost in a kill volume.</summary>
    protected abstract bool InPlay { get; }

    public void Kill(KillVolumeEvent report)
    {
        if (!NetworkServer.active || !InPlay || report.Checker == null) return;
        report.Checker.Enabled = false;
        Lose();
        if (report.IsDespawn) NetworkServer.Destroy(GameObject);
        else Later(Vanish, LingerSeconds);
    }

    /// <summary>Takes the objective out of play and tells the mode.</summary>
    protected abstract void Lose();

    void Vanish() => NetworkServer.Destroy(GameObject);
}
