namespace Skein.StateSync.States;

/// <summary>A pose at a time, in the world or in the space of the sync's parent.</summary>
public class TransformState : BaseState
{
    public Vector3 Position, Scale = Vector3.One;
    public Quaternion Rotation = Quaternion.Identity;

    public TransformState() { }
    public TransformState(double timestamp, Vector3 position, Quaternion rotation, Vector3 scale) =>
        Set(timestamp, position, rotation, scale);

    /// <summary>Copies a state. A subclass must copy its own fields too, as the buffer of a sync shifts its states this way.</summary>
    public virtual void Set(TransformState other) => Set(other.Timestamp, other.Position, other.Rotation, other.Scale);

    public void Set(double timestamp, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        Timestamp = timestamp;
        Position = position;
        Rotation = rotation;
        Scale = scale;
    }

    public override string ToString() => $"[{Timestamp}] Position: {Position} Rotation: {Rotation}";
}
