using Wire;

/// <summary>A bulb fitting held by joints. When the last joint breaks on the server, the fitting's bulbs break on every machine.</summary>
public sealed class BulbBreakerStopOnJointBreak : Component
{
    /// <summary>Index in the list of the <see cref="BulbBreakManager"/>; -1 for none.</summary>
    public int _id = -1;

    int _totalJoints, _brokenJoints;

    public bool _broken { get; private set; }

    /// <summary>Breaks the bulbs of this fitting, on this machine. Only the first call has an effect.</summary>
    public void Break()
    {
        if (_broken) return;
        _broken = true;
        foreach (var bulb in GetAllInChildren<BulbBreaker>()) bulb.BreakBulb();
    }

    protected override void OnStarted() => _totalJoints = GetAll<Joint>().Count;

    protected override void OnJointBroke(Joint joint, float force)
    {
        if (!_broken && NetworkServer.active && ++_brokenJoints >= _totalJoints) BulbBreakManager.Break(_id);
    }
}
