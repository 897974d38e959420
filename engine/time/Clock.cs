using System.Diagnostics;

namespace Toybox;

/// <summary>The one clock of game and physics. All its times but <see cref="SinceStart"/> stay the same during a frame.</summary>
public static class Clock
{
    /// <summary>The length of a physics step in seconds.</summary>
    public const float Step = 0.02f;

    const double StepLength = 0.02;

    static readonly long start = Stopwatch.GetTimestamp();

    static float scale = 1;
    static long steps;
    static double sceneLoaded;

    /// <summary>The scaled time since start.</summary>
    public static double Now { get; private set; }

    /// <summary>The real time since start at the beginning of this frame; never capped or scaled.</summary>
    public static double RealNow { get; private set; }

    /// <summary>The scaled length of this frame.</summary>
    public static float Delta { get; private set; }

    /// <summary>The real length of this frame.</summary>
    public static float RealDelta { get; private set; }

    /// <summary>The scaled time that the physics steps have reached.</summary>
    public static double StepNow { get; private set; }

    /// <summary>The real time at which the current physics step happens.</summary>
    public static double StepRealNow => Scale == 0 ? RealNow : Math.Min(RealNow, RealNow - (Now - StepNow) / Scale);

    /// <summary>The interpolation factor for drawing: how far this frame lies between the last physics step (0) and the next (1).</summary>
    public static float StepFraction => (float)Math.Clamp((Now - StepNow) / StepLength, 0, 1);

    /// <summary>The number of this frame.</summary>
    public static long Frame { get; private set; }

    /// <summary>Scaled time since the last single scene load.</summary>
    public static double SinceSceneLoaded => Now - sceneLoaded;

    /// <summary>The longest frame in game time, before scaling: after a hitch the game slows down instead of jumping.</summary>
    public static float LongestDelta { get; set; } = 0.1f;

    /// <summary>The time scale, from 0 (no steps, no scaled waits) to 25.</summary>
    public static float Scale
    {
        get => scale;
        set => scale = float.IsNaN(value) ? scale : Math.Clamp(value, 0, 25);
    }

    /// <summary>Real seconds since the process started, read live; callable from any thread.</summary>
    public static double SinceStart => Stopwatch.GetElapsedTime(start).TotalSeconds;

    internal static void BeginFrame(double realSeconds)
    {
        Frame++;
        RealDelta = (float)realSeconds;
        RealNow += realSeconds;
        var delta = Math.Min(realSeconds, LongestDelta) * scale;
        Delta = (float)delta;
        Now += delta;
    }

    /// <summary>Advances to the next physics step, if one is due.</summary>
    internal static bool NextStep()
    {
        // Multiplied instead of summed up, so that rounding errors do not grow over hours.
        var next = (steps + 1) * StepLength;
        if (scale == 0 || next > Now + 1e-9) return false;
        steps++;
        StepNow = next;
        return true;
    }

    internal static void SceneLoaded() => sceneLoaded = Now;

    internal static void Reset()
    {
        scale = 1;
        steps = 0;
        Frame = 0;
        Now = RealNow = StepNow = sceneLoaded = 0;
        Delta = RealDelta = 0;
        LongestDelta = 0.1f;
    }
}
