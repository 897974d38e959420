using Wire;

namespace Skein;

/// <summary>The smallest networked component, for tests: clients see the number of the server's frames.</summary>
public sealed class CubeTest : NetworkBehaviour
{
    const uint CounterBit = 1;

    int Counter;

    public int NetworkCounter
    {
        get => Counter;
        set => SetSyncVar(value, ref Counter, CounterBit);
    }

    /// <summary>Does nothing. Marks the class as one that serialises its own variables.</summary>
    public void WireVersion() { }

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        if (!initialState)
        {
            writer.WritePackedUInt32(syncVarDirtyBits);
            if ((syncVarDirtyBits & CounterBit) == 0) return false;
        }
        writer.WritePackedUInt32((uint)Counter);
        return true;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        if (!initialState && (reader.ReadPackedUInt32() & CounterBit) == 0) return;
        Counter = (int)reader.ReadPackedUInt32();
    }

    protected override void OnFrame()
    {
        if (isServer) NetworkCounter++;
    }
}
