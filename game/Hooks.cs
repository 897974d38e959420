namespace KZ.Core;

/// <summary>What one subsystem asks the engine to call. Each folder keeps its own, and <see cref="GameHooks"/> joins them.</summary>
sealed record Hooks
{
    /// <summary>Put static state back to its first value, at the start and at the end.</summary>
    public Action[] StaticResets { get; init; } = [];

    /// <summary>Run once the content is registered, before the first scene loads.</summary>
    public Action[] BeforeFirstScene { get; init; } = [];

    /// <summary>Run when the objects of the first scene exist.</summary>
    public Action[] AfterFirstScene { get; init; } = [];
}
