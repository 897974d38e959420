/*
 * Runs a signal through a two-pole recursion, one sample per call and in order, so each signal
 * needs its own instance.
 */
namespace Toybox.Synthesis;

/// <summary>A resonant filter, which rings at one frequency.</summary>
public struct Resonance
{
    float last, before;

    public float Through(float source, float frequency, float width, int rate)
    {
        // Below 1 while the width is positive, so the ringing decays, and faster for a greater
        // width.
        var radius = MathF.Exp(-MathF.PI * width / rate);
        var turn = 2 * radius * MathF.Cos(MathF.Tau * Math.Min(frequency, rate * 0.45f) / rate);
        var next = source * (1 - radius) + turn * last - radius * radius * before;
        before = last;
        last = next;
        return next;
    }
}
