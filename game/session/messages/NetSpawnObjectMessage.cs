using Wire;

namespace KZ.Networking.Messages;

/// <summary>A client's request to drop something onto the stage.</summary>
public sealed class NetSpawnObjectMessage : MessageBase
{
    /// <summary>The index in the list of spawnable things; -1 for none.</summary>
    public int objectID = -1;

    /// <summary>Always finite when it was read from the wire.</summary>
    public Vector3 worldPos;

    public bool randomiseRotation;

    public NetSpawnObjectMessage() { }

    public NetSpawnObjectMessage(int objectId, Vector3 pos, bool randomRot)
    {
        objectID = objectId;
        worldPos = pos;
        randomiseRotation = randomRot;
    }

    public override void Serialize(NetworkWriter writer)
    {
        writer.WritePackedUInt32((uint)objectID);
        writer.Write(worldPos);
        writer.Write(randomiseRotation);
    }

    public override void Deserialize(NetworkReader reader)
    {
        objectID = (int)reader.ReadPackedUInt32();
        worldPos = reader.ReadVector3();
        randomiseRotation = reader.ReadBoolean();
        // A request without a valid place is turned into an empty one.
        if (!Maths.IsFinite(worldPos)) (objectID, worldPos) = (-1, Vector3.Zero);
    }
}
