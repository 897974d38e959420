using KZ.Networking.Objects;

namespace Costumes;

/// <summary>The costume service, as far as a saved costume knows it. Nothing is sent to it from here.</summary>
public static class CostumeCloudSaveLoad
{
    /// <summary>The service's record of a shared costume. Its id is the right to overwrite it, and must not reach a peer.</summary>
    public sealed record CostumeCloudData
    {
        public CostumeCloudData() { }

        public CostumeCloudData(NetCostumeCloudData wire) => (id, code, data, timestamp) = (wire.id, wire.code, wire.data, wire.timestamp);

        public string? id { get; init; } = "";
        public string? code { get; init; } = "";
        public string? data { get; init; } = "";
        public string? timestamp { get; init; } = "";
    }
}
