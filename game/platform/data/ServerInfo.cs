using LV.CorePlatform.Utils.Data;

namespace LV.CorePlatform.Server;

/// <summary>A host's description of its game server: the address, the hosts and the players.</summary>
public sealed class ServerInfo : PlatformDataWrapper
{
    // The least bytes of a serialised user: three fields of four bytes each.
    const int SmallestUser = 12;

    ulong _version;

    public bool supportJoinOn;
    public string? serverIP;
    public int serverPort;
    public XboxInfo xboxInfo;

    public ulong Version
    {
        get => _version;
        set
        {
            _version = value;
            Dirty = true;
        }
    }

    /// <summary>The users who host; null when there is no list.</summary>
    public List<BaseUserInfo>? Hosts { get; set; }

    /// <summary>The users who play; null when there is no list.</summary>
    public List<BaseUserInfo>? Players { get; set; }

    /// <summary>Resets the record to one without a server.</summary>
    public void Clear()
    {
        Version = 0;
        supportJoinOn = false;
        serverIP = null;
        serverPort = 0;
        Hosts = null;
        Players = null;
        xboxInfo = default;
    }

    protected override void Serialize(DataWriter writer)
    {
        writer.WriteUInt64(_version);
        writer.WriteBool(supportJoinOn);
        writer.WriteString(serverIP);
        writer.WriteInt32(serverPort);
        Write(writer, Hosts);
        Write(writer, Players);
        xboxInfo.WriteData(writer);
    }

    /// <summary>Reads the whole record, or nothing when a list claims more users than the remaining bytes can hold.</summary>
    protected override void Deserialize(DataReader reader)
    {
        var version = reader.ReadUInt64();
        var joinOn = reader.ReadBool();
        var address = reader.ReadString();
        var port = reader.ReadInt32();
        var reported = false;
        if (!TryRead(reader, out var hosts, ref reported) || !TryRead(reader, out var players, ref reported)) return;

        Version = version;
        supportJoinOn = joinOn;
        serverIP = address;
        serverPort = port;
        Hosts = hosts;
        Players = players;
        xboxInfo.ReadData(reader);
    }

    static void Write(DataWriter writer, List<BaseUserInfo>? users)
    {
        writer.WriteInt32(users?.Count ?? 0);
        foreach (var user in users ?? [])
        {
            writer.WriteString(user.OnlineID);
            writer.WriteInt32((int)user.platformKey);
            writer.WriteString(user.userName);
        }
    }

    static bool TryRead(DataReader reader, out List<BaseUserInfo>? users, ref bool reported)
    {
        users = null;
        var count = reader.ReadInt32();
        if (count < 0 || count > reader.Left / SmallestUser)
        {
            Utils.Debug.LogWarning("A server record with {0} users in {1} bytes was refused.", count, reader.Left);
            return false;
        }
        if (count == 0) return true;
        users = new List<BaseUserInfo>(count);
        for (var i = 0; i < count; i++)
        {
            var id = reader.ReadString();
            var platform = reader.ReadInt32();
            var name = reader.ReadString();
            // An unknown platform causes an error line. A record may hold thousands of them, so only the first is reported.
            var unknown = platform is < 0 or >= (int)PlatformKeys.Max;
            users.Add(new BaseUserInfo(id, unknown && reported ? (int)PlatformKeys.None : platform, name));
            reported |= unknown;
        }
        return true;
    }
}

/// <summary>The session details for one console platform.</summary>
public record struct XboxInfo(uint version, uint maxPlayers, string? sessionSearchHandle)
{
    public readonly void WriteData(DataWriter writer)
    {
        writer.WriteUInt32(version);
        writer.WriteUInt32(maxPlayers);
        writer.WriteString(sessionSearchHandle);
    }

    public override readonly int GetHashCode() =>
        unchecked((sessionSearchHandle?.GetHashCode() ?? 0) - 2087829359 * (int)version - 1521134295 * (int)maxPlayers + 1425942741);

    public void ReadData(DataReader reader) => this = new XboxInfo(reader.ReadUInt32(), reader.ReadUInt32(), reader.ReadString());
}
