using Wire;

namespace Skein.Messaging.Messages;

/// <summary>Tells the server that a client has loaded a scene.</summary>
public sealed class NetSceneMessage : MessageBase
{
    public string SceneName = "";

    public NetSceneMessage() { }
    public NetSceneMessage(string sceneName) => SceneName = sceneName;

    public override void Serialize(NetworkWriter writer) => writer.Write(SceneName);
    public override void Deserialize(NetworkReader reader) => SceneName = reader.ReadString();
}
