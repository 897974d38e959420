namespace Skein.StateSync.States;

/// <summary>A received state of a synced object, with its time of arrival by the local clock.</summary>
public class BaseState
{
    /// <summary>The time in real seconds. A float would grow too coarse after some hours.</summary>
    public double Timestamp;

    public BaseState() { }
    public BaseState(double timestamp) => Timestamp = timestamp;

    public void Set(double timestamp) => Timestamp = timestamp;
    public void Set(BaseState other) => Timestamp = other.Timestamp;

    public override string ToString() => $"[{Timestamp}]";
}
