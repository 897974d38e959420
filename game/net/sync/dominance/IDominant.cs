namespace Skein.StateSync.Dominance;

/// <summary>Where a dominant wants a submissive to be. The nearer the two, the greater the weight.</summary>
public sealed record Demand(Vector3 Position, Quaternion Rotation, float Weight)
{
    public Vector3 WeightAdjustedPosition => Position * Weight;

    public override string ToString() => $"|Pos: {Position} |Weight: {Weight}|WAP: {WeightAdjustedPosition}|";
}

/// <summary>The one body of a group that is streamed; the others follow it.</summary>
public interface IDominant
{
    /// <summary>Its demand on a submissive; none for one that it does not know.</summary>
    Demand? Supplicate(SubmissiveRigidbody sub);
}
