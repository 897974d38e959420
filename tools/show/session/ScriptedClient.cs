using KZ.Config;
using KZ.Data;
using KZ.Networking.Objects;
using Skein.Messaging.Messages;
using Skein.Objects;
using Wire;
using static Skein.Messaging.MessageCodes;
using GameCodes = KZ.Networking.Messaging.MessageCodes;

namespace KZ.Show;

/// <summary>
/// Another machine as the server sees it, without a socket or a game behind it: it says exactly what it is told to, as bytes,
/// and keeps all that it hears.
/// </summary>
public sealed class ScriptedClient : NetworkConnection
{
    readonly List<(short Code, byte[] Body)> heard = [];

    /// <summary>Connects to the server of this process.</summary>
    public ScriptedClient(string address = "scripted") : base(NetworkServer.NextConnectionId, address, NetworkServer.Handlers) => NetworkServer.Accept(this);

    /// <summary>The codes of all that it has heard, in order.</summary>
    public short[] Codes => [.. heard.Select(static message => message.Code)];

    /// <summary>The reason that the server gave when it disconnected this client, or null.</summary>
    public string? Reason => Heard<NetExitMessage>(NET_EXIT_REASON).SingleOrDefault()?.Reason;

    /// <summary>Keeps nothing of what it hears, and so allocates nothing.</summary>
    public bool Deaf { get; init; }

    /// <summary>Drops all unreliable packets that arrive.</summary>
    public bool Lossy { get; set; }

    /// <summary>Whether the server still has the connection.</summary>
    public bool Connected => NetworkServer.connections.ElementAtOrDefault(connectionId) == this;

    /// <summary>Answers a request to identify as an honest client does.</summary>
    public static NetAuthMessage Auth(int players = 1, string password = "") =>
        new(true, players, "0", password, KZConfigResourceLoader.ConfigData!.NetworkVersion, false);

    /// <summary>A player in a colour of the table, and in that colour's crew.</summary>
    public static NetBruiser Player(int controller, int colour = 0)
    {
        var pair = ColorCacheHandler.GetColourAtIndex(colour);
        return new NetBruiser(controller, new NetCostume(), pair.PlayerColour, pair.CostumeColour, colour, NetPlayer.PlayerType.Player);
    }

    public List<T> Heard<T>(short code) where T : MessageBase, new() =>
        heard.FindAll(message => message.Code == code).ConvertAll(static message =>
    {
        var read = new T();
        read.Deserialize(new NetworkReader(message.Body));
        return read;
    });

    public ScriptedClient Say(short code, MessageBase? message = null)
    {
        var writer = new NetworkWriter();
        message?.Serialize(writer);
        return Say(code, writer.ToArray());
    }

    public ScriptedClient Say(short code, byte[] body)
    {
        byte[] framed = [.. BitConverter.GetBytes((ushort)body.Length), .. BitConverter.GetBytes(code), .. body];
        if (!Closed) ReceiveMessage(framed, 0, framed.Length, Transport.ReliableChannel);
        return this;
    }

    /// <summary>Sends what an honest client sends as soon as it is connected.</summary>
    public ScriptedClient Knock() =>
        Say(NET_CATCH_UP_REQUEST).Say(GameCodes.NET_PLATFORM_BASE_USER_RECEIVE, new NetPlatform()).Say(MsgType.Ready);

    public ScriptedClient Deliver(params NetBruiser[] players) =>
        Say(NET_MEMBER_PLAYERS, new NetPlayersMessage<NetBruiser>(players)).Say(NET_MEMBER_SETUP_STATE, new NetBoolMessage(true));

    /// <summary>The whole honest way in, up to the stage; its players' colours follow from its connection.</summary>
    public ScriptedClient Enter(int players = 1, string password = "") => Knock().Say(NET_MEMBER_AUTH_REPLY, Auth(players, password))
        .Deliver([.. Enumerable.Range(0, players).Select(controller => Player(controller, (connectionId + controller) % 12))]);

    /// <summary>Says that it has the session's stage and wants to see it.</summary>
    public ScriptedClient Load() => Say(NET_SCENE_CLIENT_LOADED, new NetSceneMessage(NetworkManager.networkSceneName)).Say(MsgType.Ready);

    /// <summary>Disconnects without a goodbye.</summary>
    public void Leave() => NetworkServer.Remove(this);

    /// <summary>Forgets what it has heard so far.</summary>
    public void Forget() => heard.Clear();

    internal override bool SendBytes(ReadOnlySpan<byte> message, int channel)
    {
        if (Lossy && channel == Transport.StateChannel) return !Closed;
        if (!Closed && !Deaf) heard.Add((BitConverter.ToInt16(message[2..]), message[NetworkMessage.HeaderSize..].ToArray()));
        return !Closed;
    }

    internal override void Drop(NetworkError error) => Disconnect();

    // A real transport also reports the end a moment later.
    private protected override void Close() => Engine.Post(Leave);
}
