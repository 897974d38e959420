namespace Skein.StateSync.States;

/// <summary>A state with the time of the local clock at which it was received.</summary>
public class BaseState
{
    /// <summary>In real seconds; a float grows too coarse after some hours.</summary>
    public double Timestamp;

    public BaseState() { }
    public BaseState(double timestamp) => Timestamp = timestamp;

    public void Set(double timestamp) => Timestamp = timestamp;
    public void Set(BaseState other) => Timestamp = other.Timestamp;

    public override string ToString() => $"[{Timestamp}]";
}
