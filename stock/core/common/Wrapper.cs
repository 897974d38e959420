/*
 * Holds one value in a heap object, so that code with the same reference sees each new val; Around
 * infers T.
 */
namespace Lumbervane.Common;

/// <summary>A box around one value, to share it.</summary>
public sealed class Wrapper<T>(T valIn)
{
    public T val = valIn;

    public static explicit operator T(Wrapper<T> wrapper) => wrapper.val;
    public override string ToString() => val?.ToString() ?? "null";
}

public static class Wrapper
{
    public static Wrapper<T> Around<T>(T valIn) => new(valIn);
    public static Wrapper<T?> AroundA<T>() => new(default);
}
