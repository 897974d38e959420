using Wire;

namespace KZ.Networking.Messaging.Messages;

/// <summary>A text that clients are to show, or the key of a sound that they are to play.</summary>
public sealed class NetServerMessage : MessageBase
{
    public float lifeTime = 1, fadeTime = 0.5f;
    public string message = "";
    public Colour colour = Colour.White;

    /// <summary>An offset on the screen, or with <see cref="world"/> a place on the stage.</summary>
    public Vector3 offSet;

    public bool world;

    public NetServerMessage() { }

    public NetServerMessage(string text, float messageLifeTime)
    {
        message = text;
        lifeTime = messageLifeTime;
    }

    public NetServerMessage(string text, Vector3 worldSpace, float messageLifeTime) : this(text, messageLifeTime)
    {
        offSet = worldSpace;
        world = true;
    }

    public override void Serialize(NetworkWriter writer)
    {
        writer.Write(lifeTime);
        writer.Write(fadeTime);
        writer.Write(message);
        writer.Write(colour);
        writer.Write(offSet);
        writer.Write(world);
    }

    public override void Deserialize(NetworkReader reader)
    {
        lifeTime = reader.ReadSingle();
        fadeTime = reader.ReadSingle();
        message = reader.ReadString();
        colour = reader.ReadColor();
        offSet = reader.ReadVector3();
        world = reader.ReadBoolean();
    }
}
