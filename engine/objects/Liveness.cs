namespace Toybox;

/// <summary>Makes <c>?.</c>, <c>??</c> and null patterns safe on engine objects.</summary>
public static class Liveness
{
    /// <summary>The object, or a real null once it is destroyed: <c>target.Live()?.Name</c>, <c>target.Live() is { } found</c>.</summary>
    public static T? Live<T>(this T? thing) where T : EngineObject => thing is { Destroyed: false } ? thing : null;
}
