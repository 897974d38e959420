namespace Skein.StateSync.Dominance;

/// <summary>The pose that a dominant body wants for a submissive one. The weight grows as they come nearer.</summary>
public sealed record Demand(Vector3 Position, Quaternion Rotation, float Weight)
{
    public Vector3 WeightAdjustedPosition => Position * Weight;

    public override string ToString() => $"|Pos: {Position} |Weight: {Weight}|WAP: {WeightAdjustedPosition}|";
}

/// <summary>The one synced body of a group, which the submissive others follow.</summary>
public interface IDominant
{
    /// <summary>The wanted pose of a submissive body; null for an unknown one.</summary>
    Demand? Supplicate(SubmissiveRigidbody sub);
}
