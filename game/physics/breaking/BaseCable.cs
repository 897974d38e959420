using Voriz;

namespace KZ.Misc;

/// <summary>The base of cables and ropes that can be cut.</summary>
public class BaseCable : Component
{
    /// <param name="bruiser">The bruiser that has cut the cable, or null.</param>
    public delegate void BruiserAction(Actor? bruiser);

    /// <summary>Raised once, when the cable is cut.</summary>
    public event BruiserAction? OnBreak;

    public bool IsJointBroken { get; private set; }

    /// <summary>Reports the cut. Only the first call has an effect.</summary>
    public void TriggerJointBreakEvent(Actor? bruiser)
    {
        if (IsJointBroken) return;
        IsJointBroken = true;
        OnBreak?.Invoke(bruiser);
    }
}
