using System.Runtime.CompilerServices;
using KZ.Utils;

namespace Wire;

/// <summary>
/// Lists the networked component classes and their channels, so that a client can check that its server has the same ones.
/// </summary>
public static class NetworkCRC
{
    [KeptOnReset("facts about types")]
    static readonly Dictionary<string, int> Scripts = [];

    /// <summary>A client that joins has not used the stages' classes yet, so all are registered at once.</summary>
    static NetworkCRC()
    {
        foreach (var type in OwnCode.Types.Where(static type => type.IsSubclassOf(typeof(NetworkBehaviour)) && !type.IsAbstract))
            RegisterBehaviour(type.Name, ((NetworkBehaviour)RuntimeHelpers.GetUninitializedObject(type)).GetNetworkChannel());
    }

    public static IReadOnlyDictionary<string, int> scripts => Scripts;

    /// <summary>Registers a class, or replaces its channel.</summary>
    public static void RegisterBehaviour(string name, int channel) => Scripts[name] = channel;

    internal static void SendTo(NetworkConnection connection)
    {
        var writer = new NetworkWriter();
        writer.StartMessage(MsgType.CRC);
        writer.Write((ushort)Scripts.Count);
        foreach (var (name, channel) in Scripts)
        {
            writer.Write(name);
            writer.Write((byte)channel);
        }
        writer.FinishMessage();
        connection.SendBytes(writer.Written, Transport.ReliableChannel);
    }

    /// <summary>Logs each class of the server that is missing here or uses another channel.</summary>
    internal static void Validate(NetworkMessage message)
    {
        for (var left = message.reader.ReadUInt16(); left > 0; left--)
        {
            var name = message.reader.ReadString();
            var channel = message.reader.ReadByte();
            if (!Scripts.TryGetValue(name, out var own)) WireLog.Error($"Script check: the server's {name} is unknown here");
            else if (own != channel) WireLog.Error($"Script check: {name} uses channel {channel} on the server and {own} here");
        }
    }
}
