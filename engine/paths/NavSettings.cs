namespace Toybox;

/// <summary>The size and abilities of the walkers for whom a navigation mesh is built, and its resolution. Lengths are metres.</summary>
public sealed record NavSettings
{
    /// <summary>The side of a grid cell; null for 0.1, or for 0.2 when the bounds are longer than 40 m.</summary>
    public float? Cell { get; init; }

    /// <summary>The walker's radius: the mesh keeps this far from walls and drops.</summary>
    public float Radius { get; init; } = 0.4f;

    /// <summary>The headroom that a floor needs.</summary>
    public float Height { get; init; } = 1.5f;

    /// <summary>The highest step between two connected floors.</summary>
    public float Climb { get; init; } = 0.35f;

    /// <summary>The steepest walkable slope in degrees.</summary>
    public float Slope { get; init; } = 27;

    /// <summary>Islands of fewer square metres are dropped.</summary>
    public float LeastArea { get; init; } = 0.5f;
}

/// <summary>The kinds of ground that all stages share; a stage may add its own, up to 31.</summary>
public static class NavArea
{
    public const int Floor = 0, Jump = 2, Avoided = 3;
    public const int Count = 32;

    /// <summary>The mask with every area in it.</summary>
    public const int All = -1;
}
