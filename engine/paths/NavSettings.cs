namespace Toybox;

/// <summary>Who is to walk on a navigation mesh, and how finely it is built. Lengths are metres.</summary>
public sealed record NavSettings
{
    /// <summary>The side of a grid cell. Null is 0.1, or 0.2 for bounds of more than 40 m.</summary>
    public float? Cell { get; init; }

    /// <summary>The mesh keeps this far from walls and drops.</summary>
    public float Radius { get; init; } = 0.4f;

    /// <summary>The head room that a floor needs.</summary>
    public float Height { get; init; } = 1.5f;

    /// <summary>The highest step between two floors that are one.</summary>
    public float Climb { get; init; } = 0.35f;

    /// <summary>The steepest floor, in degrees.</summary>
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
