using Voriz;

/// <summary>An object that the camera frames, with its weight and radius in the target groups.</summary>
public sealed class CMTrackedObject(Transform target, bool isHuman, float weight, float radius, Actor? bruiser)
{
    public readonly Transform Target = target;
    public readonly bool IsHuman = isHuman;

    /// <summary>The values for the next refill of the groups. A fade writes its current values here.</summary>
    public float Weight = weight, Radius = radius;

    public readonly Actor? bruiser = bruiser;

    /// <summary>Whether the object is still framed. Cleared when it has faded out of every group.</summary>
    public bool track = true;
}
