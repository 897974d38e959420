using Voriz;

/// <summary>Something that wants to be in the picture, with the weight and radius it has there.</summary>
public sealed class CMTrackedObject(Transform target, bool isHuman, float weight, float radius, Actor? bruiser)
{
    public readonly Transform Target = target;
    public readonly bool IsHuman = isHuman;

    /// <summary>What it comes back with; a fade writes its present values here.</summary>
    public float Weight = weight, Radius = radius;

    public readonly Actor? bruiser = bruiser;

    /// <summary>Cleared when it has faded out of every group.</summary>
    public bool track = true;
}
