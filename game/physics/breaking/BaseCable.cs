using Voriz;

namespace KZ.Misc;

/// <summary>The base of cables and ropes that can be cut.</summary>
public class BaseCable : Component
{
    /// <param name="bruiser">Who is credited with the cut, or null.</param>
    public delegate void BruiserAction(Actor? bruiser);

    /// <summary>Raised once.</summary>
    public event BruiserAction? OnBreak;

    public bool IsJointBroken { get; private set; }

    /// <summary>Reports the cut; only the first call counts.</summary>
    public void TriggerJointBreakEvent(Actor? bruiser)
    {
        if (IsJointBroken) return;
        IsJointBroken = true;
        OnBreak?.Invoke(bruiser);
    }
}
