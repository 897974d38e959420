namespace KZ.Content;

/// <summary>
/// Break forces of joints, in newtons. A bruiser loads a joint with 2,400 standing, 20,000 after a jump and 27,000 from two metres.
/// </summary>
public static class BreakForce
{
    /// <summary>Carries three bruisers who stand, but gives way to a jump or a pulling hand.</summary>
    public const float Weak = 12_000;

    /// <summary>Holds one jump; breaks under a fall from two metres.</summary>
    public const float Firm = 23_000;

    /// <summary>Breaks only when code says so.</summary>
    public const float Solid = float.PositiveInfinity;
}
