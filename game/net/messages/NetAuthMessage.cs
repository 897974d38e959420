using Wire;

namespace Skein.Messaging.Messages;

/// <summary>A client's answer to <see cref="NetAuthRequestMessage"/>.</summary>
public sealed class NetAuthMessage : MessageBase
{
    /// <summary>Whether the client's own checks have passed.</summary>
    public bool ClientAuthPassed;

    /// <summary>The number of players on the client's machine.</summary>
    public int Players;

    public string PlatformID = "", Password = "";

    /// <summary>The game's network version.</summary>
    public double Version;

    /// <summary>Whether the client wants debug texts.</summary>
    public bool Debug;

    public NetAuthMessage() { }

    public NetAuthMessage(bool clientAuthPassed, int players, string platformID, string password, double version, bool debug)
    {
        ClientAuthPassed = clientAuthPassed;
        Players = players;
        PlatformID = platformID;
        Password = password;
        Version = version;
        Debug = debug;
    }

    public override void Serialize(NetworkWriter writer)
    {
        writer.Write(ClientAuthPassed);
        writer.WritePackedUInt32((uint)Players);
        writer.Write(PlatformID);
        writer.Write(Password);
        writer.Write(Version);
        writer.Write(Debug);
    }

    public override void Deserialize(NetworkReader reader)
    {
        ClientAuthPassed = reader.ReadBoolean();
        Players = (int)reader.ReadPackedUInt32();
        PlatformID = reader.ReadString();
        Password = reader.ReadString();
        Version = reader.ReadDouble();
        Debug = reader.ReadBoolean();
    }
}
