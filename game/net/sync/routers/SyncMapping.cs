using Skein.Utils;

namespace Skein.StateSync.Routers.Mappings;

/// <summary>Quantises a quantity into a 16-bit channel, and restores it.</summary>
public sealed record SyncMapping(float SyncRange, Func<float, float, short> Downcaster, Func<short, float, float> Upcaster)
{
    /// <summary>Maps the values from -range to +range to 65,535 even steps.</summary>
    public SyncMapping(float range) : this(range, NetworkCompression.Downcast, NetworkCompression.Upcast) { }

    public short Downcast(float value) => Downcaster(value, SyncRange);
    public float Upcast(short value) => Upcaster(value, SyncRange);
}
