using Wire;

namespace Skein.Objects;

/// <summary>One connected machine: an entry of "NET_MEMBERS".</summary>
public sealed class NetMember : NetConnectionAssociation
{
    /// <summary>Has loaded the current scene.</summary>
    public bool Loaded;

    /// <summary>Watches instead of playing.</summary>
    public bool Spectating;

    public string CurrentScene = "";
    public bool Paused;

    /// <summary>Has finished its set-up.</summary>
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
