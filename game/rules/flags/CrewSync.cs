using KZ.Networking.Utils;
using Wire;

namespace KZ.Gamemodes.CTF;

/// <summary>Writes and reads the crew of a flag or base, which is their only synced value.</summary>
static class CrewSync
{
    public const uint Bit = 1;

    public static bool Write(NetworkWriter writer, bool initialState, uint dirtyBits, int crewId)
    {
        if (!initialState) writer.WritePackedUInt32(dirtyBits);
        var changed = initialState || (dirtyBits & Bit) != 0;
        if (changed) writer.WritePackedUInt32((uint)crewId);
        return changed;
    }

    /// <summary>Reads the crew id; null when it has not changed.</summary>
    public static int? Read(NetworkReader reader, bool initialState) =>
        initialState || (reader.ReadPackedUInt32() & Bit) != 0 ? (int)reader.ReadPackedUInt32() : null;

    /// <summary>The colour of a crew. The lookup creates no crew, because a client may receive a flag before the flag's crew.</summary>
    public static Colour ColourOf(int crewId) => KZNetUtils.GetCrewByID(crewId)?.CrewColor ?? KZNetUtils.GetCrewColour(crewId);
}
