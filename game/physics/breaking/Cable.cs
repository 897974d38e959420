using KZ.Environment.Breakable;

namespace KZ.Misc;

/// <summary>A chain of links that is cut when the first of them parts. All machines hear of it; only the server knows by whom.</summary>
public sealed class Cable : BaseCable, IBreakable
{
    /// <summary>From the top down.</summary>
    public CableLink[] Links = [];

    public event Action? OnBroken;

    public bool IsBroken => IsJointBroken;

    /// <summary>Cuts it in the middle, on the server.</summary>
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
