using Skein.Utils;

namespace Skein.StateSync.Routers.Mappings;

/// <summary>How one quantity becomes a channel: everything from -range to +range, in 65,535 steps.</summary>
public readonly record struct SyncMapping(float SyncRange)
{
    public short Downcast(float value) => NetworkCompression.Downcast(value, SyncRange);
    public float Upcast(short value) => NetworkCompression.Upcast(value, SyncRange);
}
