using KZ.Environment.Breakable;

namespace KZ.Misc;

/// <summary>
/// A chain of links that breaks at the first link to part. All machines learn of that, but only the server knows who has done it.
/// </summary>
public sealed class Cable : BaseCable, IBreakable
{
    /// <summary>The links, from the top down.</summary>
    public CableLink[] Links = [];

    public event Action? OnBroken;

    public bool IsBroken => IsJointBroken;

    /// <summary>Cuts the cable in the middle. Works on the server only.</summary>
    public void Break()
    {
        if (!IsBroken) Links[Links.Length / 2].Break();
    }

    protected override void OnAttached()
    {
        foreach (var link in Links) link.OnBroken += () => TriggerJointBreakEvent(link.LastHitBy);
        OnBreak += _ => SafeCall.Raise(OnBroken);
    }
}
