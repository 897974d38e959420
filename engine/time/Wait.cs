namespace Toybox;

/// <summary>
/// The value that a routine yields to say what it waits for. A number of scaled seconds converts by itself: <c>yield return
/// 0.5f</c>.
/// </summary>
public readonly struct Wait
{
    internal enum Kind : byte { NextFrame, Seconds, RealSeconds, Condition, Routine, Request, Step, EndOfFrame }

    internal readonly Kind What;
    internal readonly float Seconds;
    internal readonly object? Target;

    Wait(Kind kind, float seconds = 0, object? target = null)
    {
        What = kind;
        Seconds = seconds;
        Target = target;
    }

    public static Wait NextFrame => default;

    /// <summary>Waits until the next physics step has been taken.</summary>
    public static Wait Step => new(Kind.Step);

    /// <summary>Waits until this frame has been drawn.</summary>
    public static Wait EndOfFrame => new(Kind.EndOfFrame);

    /// <summary>Waits for seconds of real time, whatever the time scale.</summary>
    public static Wait RealSeconds(float seconds) => new(Kind.RealSeconds, seconds);

    /// <summary>Waits until a condition holds; it is checked once a frame.</summary>
    public static Wait Until(Func<bool> condition) => new(Kind.Condition, target: condition);

    /// <summary>Starts another routine and waits for its end.</summary>
    public static Wait For(IEnumerator<Wait>? steps) => new(Kind.Routine, target: steps);

    /// <summary>Waits for the end of a started routine; a missing one counts as ended.</summary>
    public static Wait For(Routine? routine) => new(Kind.Routine, target: routine);

    /// <summary>Waits for an asset or a scene.</summary>
    public static Wait For(IRequest? request) => new(Kind.Request, target: request);

    public static implicit operator Wait(float seconds) => new(Kind.Seconds, seconds);
    public static implicit operator Wait(Routine? routine) => For(routine);
}

/// <summary>An operation in progress that a routine can wait for.</summary>
public interface IRequest
{
    /// <summary>Whether the operation has ended, successfully or not.</summary>
    bool Done { get; }
}
