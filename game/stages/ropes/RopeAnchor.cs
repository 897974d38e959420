/// <summary>One end of a rope, which finds the body that the end is tied to.</summary>
public sealed class RopeAnchor : Component
{
    /// <summary>Where to look for the body: on this object, or also among its parents or its children.</summary>
    public enum SearchMethod { THIS, UP, DOWN }

    public SearchMethod RigidbodySearchMethod;

    public Body? GetRigidbody() => RigidbodySearchMethod switch
    {
        SearchMethod.THIS => Get<Body>(),
        SearchMethod.UP => GetInParents<Body>(inactive: true),
        SearchMethod.DOWN => GetInChildren<Body>(inactive: true),
        _ => null,
    };
}
