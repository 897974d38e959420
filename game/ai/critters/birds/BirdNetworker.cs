using Wire;

namespace KZ.Game.Critters;

/// <summary>
/// Sends each change of a bird's state to remote clients. For a client that joins late, the bird sleeps until the next change.
/// </summary>
public sealed class BirdNetworker : NetworkBehaviour
{
    const uint StateBit = 1;

    public BirdActor? targetBird;

    int birdActorState;
    Action<int>? hook;

    public int BirdActorState
    {
        get => birdActorState;
        set => SetSyncVar(value, ref birdActorState, StateBit, hook ??= UpdateState);
    }

    public void UpdateState(int id)
    {
        if (targetBird != null) targetBird.SetClientState(id);
    }

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        if (!initialState) writer.WritePackedUInt32(syncVarDirtyBits);
        if (!initialState && (syncVarDirtyBits & StateBit) == 0) return false;
        writer.WritePackedUInt32((uint)birdActorState);
        return true;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        if (initialState) birdActorState = (int)reader.ReadPackedUInt32();
        else if ((reader.ReadPackedUInt32() & StateBit) != 0) UpdateState((int)reader.ReadPackedUInt32());
    }

    protected override void OnStarted()
    {
        if (targetBird == null) targetBird = Get<BirdActor>();
    }
}
