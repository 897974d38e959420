using Wire;

namespace Skein.Objects;

/// <summary>A machine in the session, an entry of "NET_MEMBERS". Its players are <see cref="NetPlayer"/>s.</summary>
public sealed class NetMember : NetConnectionAssociation
{
    /// <summary>Whether the machine has loaded the current scene.</summary>
    public bool Loaded;

    /// <summary>Whether its players only watch.</summary>
    public bool Spectating;

    public string CurrentScene = "";
    public bool Paused;

    /// <summary>Whether it has finished its set-up.</summary>
    public bool Setup;

    public NetMember() { }
    public NetMember(NetworkConnection connection) : base(connection.connectionId) { }

    public override void Serialize(NetworkWriter writer)
    {
        base.Serialize(writer);
        writer.Write(Loaded);
        writer.Write(Spectating);
        writer.Write(CurrentScene);
        writer.Write(Paused);
        writer.Write(Setup);
    }

    public override void Deserialize(NetworkReader reader)
    {
        base.Deserialize(reader);
        Loaded = reader.ReadBoolean();
        Spectating = reader.ReadBoolean();
        CurrentScene = reader.ReadString();
        Paused = reader.ReadBoolean();
        Setup = reader.ReadBoolean();
    }

    public override bool Equals(object? other) => other is NetMember member && member.ConnectionId == ConnectionId;
    public override int GetHashCode() => ConnectionId;

    public override string ToString() =>
        $"[{ConnectionId}] NetMember (Spectating: {Spectating} | Paused: {Paused} | Loaded: {Loaded} | Scene: {CurrentScene} | Setup: {Setup})";
}
