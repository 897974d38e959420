/// <summary>One end of a rope; it names the body that the end is tied to.</summary>
public sealed class RopeAnchor : Component
{
    /// <summary>Where the body is looked for: on the own object, or also above or below it.</summary>
    public enum SearchMethod { THIS, UP, DOWN }

    public SearchMethod RigidbodySearchMethod;

    /// <summary>Null when there is none.</summary>
    public Body? GetRigidbody() => RigidbodySearchMethod switch
    {
        SearchMethod.THIS => Get<Body>(),
        SearchMethod.UP => GetInParents<Body>(inactive: true),
        SearchMethod.DOWN => GetInChildren<Body>(inactive: true),
        _ => null,
    };
}
