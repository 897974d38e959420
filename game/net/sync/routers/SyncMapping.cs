using Skein.Utils;

namespace Skein.StateSync.Routers.Mappings;

/// <summary>How one quantity is quantised into a 16-bit channel, and restored.</summary>
public sealed record SyncMapping(float SyncRange, Func<float, float, short> Downcaster, Func<short, float, float> Upcaster)
{
    /// <summary>Everything from -range to +range, in 65,535 even steps.</summary>
    public SyncMapping(float range) : this(range, NetworkCompression.Downcast, NetworkCompression.Upcast) { }

    public short Downcast(float value) => Downcaster(value, SyncRange);
    public float Upcast(short value) => Upcaster(value, SyncRange);
}
