using Voriz;
using Wire;

namespace KZ.Show;

/// <summary>A thing that all machines see, as CONTRIBUTING.md shows it: each bruiser who bumps into it turns it by a quarter.</summary>
public sealed class Signpost : NetworkBehaviour
{
    const uint QuartersBit = 1; // one bit for each value that travels: 1, 2, 4 and so on

    int quarters;

    // The server decides, and marks the new value to be sent.
    protected override void OnContactBegan(Contact contact)
    {
        if (isServer && contact.Other.GetInParents<Actor>() != null) SetSyncVar((quarters + 1) % 4, ref quarters, QuartersBit);
    }

    // Every machine shows the value that it knows.
    protected override void OnFrame() => Transform.LocalRotation = Maths.FromEuler(0, 90 * quarters, 0);

    // A late joiner gets all values; the others get the bits, and what those name.
    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        if (!initialState) writer.WritePackedUInt32(syncVarDirtyBits);
        if (!initialState && (syncVarDirtyBits & QuartersBit) == 0) return false;
        writer.WritePackedUInt32((uint)quarters);
        return true;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        if (initialState || (reader.ReadPackedUInt32() & QuartersBit) != 0) quarters = (int)reader.ReadPackedUInt32();
    }
}
