using Voriz;

namespace KZ.Misc;

/// <summary>A cable that can break, once.</summary>
public class BaseCable : Component
{
    public delegate void BruiserAction(Actor? bruiser);

    /// <summary>With the bruiser who is credited, if any.</summary>
    public event BruiserAction? OnBreak;

    public bool IsJointBroken { get; private set; }

    public void TriggerJointBreakEvent(Actor? bruiser)
    {
        if (IsJointBroken) return;
        IsJointBroken = true;
        OnBreak?.Invoke(bruiser);
    }
}
