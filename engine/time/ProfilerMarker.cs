using System.Diagnostics;

namespace Toybox;

/// <summary>Sums up the real time spent in a named section of code: <c>using var timed = marker.Begin();</c></summary>
public sealed class ProfilerMarker(string name)
{
    public string Name => name;
    public TimeSpan Total { get; private set; }

    public Stretch Begin() => new(this, Stopwatch.GetTimestamp());

    public readonly struct Stretch(ProfilerMarker marker, long began) : IDisposable
    {
        public void Dispose() => marker.Total += Stopwatch.GetElapsedTime(began);
    }
}
