namespace Skein.StateSync.States;

/// <summary>Something that was so at a time of the local clock.</summary>
public class BaseState
{
    /// <summary>In real seconds; a shorter number grows too coarse after some hours.</summary>
    public double Timestamp;

    public BaseState() { }
    public BaseState(double timestamp) => Timestamp = timestamp;

    public void Set(double timestamp) => Timestamp = timestamp;
    public void Set(BaseState other) => Timestamp = other.Timestamp;

    public override string ToString() => $"[{Timestamp}]";
}

/// <summary>A pose at a time, in the world or below the sync's parent.</summary>
public sealed class TransformState : BaseState
{
    public Vector3 Position, Scale = Vector3.One;
    public Quaternion Rotation = Quaternion.Identity;

    public TransformState() { }
    public TransformState(double timestamp, Vector3 position, Quaternion rotation, Vector3 scale) => Set(timestamp, position, rotation, scale);

    public void Set(TransformState other) => Set(other.Timestamp, other.Position, other.Rotation, other.Scale);

    public void Set(double timestamp, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        Timestamp = timestamp;
        Position = position;
        Rotation = rotation;
        Scale = scale;
    }

    public override string ToString() => $"[{Timestamp}] Position: {Position} Rotation: {Rotation}";
}
