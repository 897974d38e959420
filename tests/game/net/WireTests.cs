using Skein.Messaging;
using Skein.Messaging.Messages;
using Skein.Model;
using Skein.Objects;
using Wire;

namespace Tests.game.net;

public sealed class WireTests : EngineTest
{
    [Theory]
    [InlineData(0, "00")]
    [InlineData(240, "F0")]
    [InlineData(241, "F101")]
    [InlineData(300, "F13C")]
    [InlineData(2287, "F8FF")]
    [InlineData(2288, "F90000")]
    [InlineData(67823, "F9FFFF")]
    [InlineData(67824, "FAF00801")]
    [InlineData(16777215, "FAFFFFFF")]
    [InlineData(16777216, "FB00000001")]
    [InlineData(4294967295, "FBFFFFFFFF")]
    [InlineData(4294967296, "FC0000000001")]
    [InlineData(ulong.MaxValue, "FFFFFFFFFFFFFFFFFF")]
    public void Packed_integers_have_the_agreed_bytes_and_round_trip(ulong value, string bytes)
    {
        Assert.Equal(bytes, Written(writer => writer.WritePackedUInt64(value)));
        Assert.Equal(value, new NetworkReader(Convert.FromHexString(bytes)).ReadPackedUInt64());
        if (value > uint.MaxValue) return;
        Assert.Equal(bytes, Written(writer => writer.WritePackedUInt32((uint)value)));
        Assert.Equal(value, new NetworkReader(Convert.FromHexString(bytes)).ReadPackedUInt32());
    }

    [Fact]
    public void Oversized_strings_arrays_and_counts_are_refused()
    {
        Expect("buffer is too large");
        Assert.Equal("0300616263", Written(static writer => writer.Write("abc")));
        Assert.Equal("0000", Written(static writer => writer.Write((string?)null)));
        Assert.Equal("0000", Written(static writer => writer.WriteBytesAndSize(null, 9)));
        Assert.Empty(new NetworkReader([0, 0]).ReadBytesAndSize());
        Assert.False(new NetworkReader([2]).ReadBoolean());

        var writer = new NetworkWriter();
        writer.Write(new string('x', 32_767));
        Assert.Throws<IndexOutOfRangeException>(() => writer.Write(new string('ä', 16_384)));
        Assert.Equal(32_769, writer.Position);
        writer.WriteBytesFull(new byte[65_536]);
        Assert.Equal(32_769, writer.Position);

        // A count from the wire allocates no more than the bytes left.
        Assert.Throws<IndexOutOfRangeException>(static () => new NetworkReader([0xFF, 0xFF, 1]).ReadBytesAndSize());
        Assert.Throws<IndexOutOfRangeException>(static () => new NetPlayersMessage<KZ.Networking.Objects.NetBruiser>()
            .Deserialize(new NetworkReader([0xFF, 0xFF, 0xFF, 0x7F, 1])));
    }

    [Fact]
    public void Messages_serialise_to_the_agreed_bytes()
    {
        Assert.Equal("0E00C8000A0047414D455F53544154450010",
            Framed(MessageCodes.MODEL_ITEM_NET_INT, new NetItemMessage<NetInt>("GAME_STATE", new NetInt(16), false)));
        Assert.Equal("05003201030044616D", Framed(MessageCodes.NET_SCENE_CLIENT_LOADED, new NetSceneMessage("Dam")));
        Assert.Equal("00000000", Written(static writer => writer.Write(new NetAuthRequestMessage(false, null, false))));
        Assert.Equal("FBFFFFFFFF", Written(static writer => writer.Write(new NetInt(-1))));
    }

    [Fact]
    public void A_big_message_is_fragmented_on_the_reliable_channel_and_arrives_whole()
    {
        Expect("buffer limit of 16");
        Expect("Failed to send big message");
        var received = new List<byte[]>();
        var handlers = new HandlerTable();
        handlers.Set(500, message => received.Add(message.reader.ReadBytes(message.reader.Left)));
        var receiver = LocalConnection.Pair(handlers, handlers).Server;
        var packets = new List<byte[]>();
        var busy = false;
        var channel = new ChannelBuffer((bytes, count, _) =>
        {
            if (!busy) packets.Add(bytes[..count]);
            return !busy;
        }, Transport.ReliableChannel, 16);

        var big = Enumerable.Range(0, 4996).Select(static i => (byte)i).ToArray();
        Assert.True(channel.Send(Frame(500, big)));
        Frames(2);
        channel.Flush();
        Assert.Equal("EF03110000EC03", Convert.ToHexString(packets[0].AsSpan(0, 7)));
        Assert.All(packets, static packet => Assert.InRange(packet.Length, 1, 1036));
        Assert.EndsWith("0100110001", Convert.ToHexString(packets[^1]));
        foreach (var packet in packets) receiver.ReceivePacket(packet, 0, packet.Length, 0);
        Assert.Equal(big, Assert.Single(received));

        // A congested transport queues packets in order; when too many are queued, the channel is broken.
        busy = true;
        packets.Clear();
        received.Clear();
        for (byte i = 0; i < 17; i++) Assert.True(channel.Send(Frame(500, [.. Enumerable.Repeat(i, 1000)])));
        busy = false;
        Frames(2);
        channel.Flush();
        foreach (var packet in packets) receiver.ReceivePacket(packet, 0, packet.Length, 0);
        Assert.Equal(Enumerable.Range(0, 17), received.Select(static message => (int)message[0]));
        busy = true;
        while (channel.Send(Frame(500, new byte[1000]))) { }
        Assert.True(channel.Broken);

        var state = new ChannelBuffer(static (_, _, _) => true, Transport.StateChannel, 16);
        Assert.True(state.Send(Frame(500, new byte[1032])));
        Assert.False(state.Send(Frame(500, new byte[1033])));
    }

    [Fact]
    public void Channel_options_change_packet_size_queue_length_and_fragmentation()
    {
        WireLog.Level = LogLevel.Fatal;
        var channel = new ChannelBuffer(static (_, _, _) => false, Transport.ReliableChannel, 16);
        Assert.False(channel.SetOption(ChannelOption.MaxPacketSize, 2000));
        Assert.True(channel.SetOption(ChannelOption.MaxPacketSize, 100));
        Assert.True(channel.SetOption(ChannelOption.AllowFragmentation, 0));
        Assert.True(channel.SetOption(ChannelOption.MaxPendingBuffers, 40));
        Assert.False(channel.Send(Frame(500, new byte[97])));
        var sent = 0;
        while (channel.Send(Frame(500, new byte[96]))) sent++;
        Assert.Equal(41, sent);
    }

    [Fact]
    public void Readable_messages_of_a_damaged_packet_are_delivered_and_faults_are_counted()
    {
        Expect("Unknown message ID 999");
        Expect("packet size larger");
        var heard = new List<int>();
        var handlers = new HandlerTable();
        handlers.Set(500, message => heard.Add(message.reader.ReadByte()));
        handlers.Set(MsgType.Disconnect, _ => heard.Add(99));
        var connection = LocalConnection.Pair(handlers, handlers).Server;
        byte[] packet =
        [
            .. Frame(500, [1]), .. Frame(MsgType.Disconnect, []), .. Frame(999, [9, 9]), .. Frame(500, []), .. Frame(500, [2, 7]),
            200, 0, 244, 1, 3,
        ];
        connection.ReceivePacket(packet, 0, packet.Length, 0);
        Assert.Equal([1, 2], heard);
        Assert.False(connection.Faults.TooMany);
        for (var i = 0; i < 5; i++) connection.ReceivePacket(packet, 0, packet.Length, 0);
        Assert.True(connection.Faults.TooMany);
    }

    [Fact]
    public void Late_and_duplicate_state_packets_are_dropped_across_the_wraparound()
    {
        var link = new TransportLink(null!, 0, 0);
        Assert.Equal([true, true, false, false, true, true, true, false],
            new ushort[] { 1, 3, 2, 3, 32_000, 64_000, 2, 65_535 }.Select(link.IsNewest));
    }

    /// <summary>Fuzzing: no exception escapes, the next good message is delivered, and it costs little time.</summary>
    [Fact]
    public void Mangled_packets_neither_throw_nor_log_nor_stall()
    {
        WireLog.Level = LogLevel.Fatal;
        Log.Filter = static kind => kind == LogKind.Error;
        var handlers = new HandlerTable();
        var heard = 0;
        ClientScene.RegisterHandlers(handlers);
        handlers.Set(MessageCodes.MODEL_ITEM_NET_STRING, message => message.ReadMessage<NetItemMessage<NetString>>());
        handlers.Set(MessageCodes.MODEL_COLLECTION_NET_MEMBER, message => message.ReadMessage<NetCollectionMessage<NetMember>>());
        handlers.Set(MessageCodes.NET_MEMBER_AUTH_REQUEST, message => message.ReadMessage<NetAuthRequestMessage>());
        handlers.Set(MessageCodes.NET_MEMBER_PLAYERS,
            message => message.ReadMessage<NetPlayersMessage<KZ.Networking.Objects.NetBruiser>>());
        handlers.Set(500, _ => heard++);
        var connection = LocalConnection.Pair(handlers, handlers).Server;

        var member = new NetMember { ConnectionId = 3, CurrentScene = "dam" };
        byte[] good =
        [
            .. Bytes(MessageCodes.MODEL_ITEM_NET_STRING,
                new NetItemMessage<NetString>("A_KEY", new NetString("a longer text for the wire"), true)),
            .. Bytes(MessageCodes.MODEL_COLLECTION_NET_MEMBER,
                new NetCollectionMessage<NetMember>("NET_MEMBERS", 0, Operation.INSERT, member, true)),
            .. Bytes(MessageCodes.NET_MEMBER_AUTH_REQUEST, new NetAuthRequestMessage(true, [1, 2, ulong.MaxValue], true)),
            .. Bytes(MessageCodes.NET_MEMBER_PLAYERS, new NetPlayersMessage<KZ.Networking.Objects.NetBruiser>([new(), new(), new()])),
            .. Frame(MsgType.UpdateVars, [5, 2, 2, 0xA3]),
            .. Frame(MsgType.Fragment, [0, 4, 0, 1, 2, 3, 4]),
            .. Frame(MsgType.Fragment, [1]),
        ];
        var packets = new byte[1000][];
        var random = new Random(11);
        for (var i = 0; i < packets.Length; i++)
        {
            var packet = good.ToArray();
            for (var flips = random.Next(1, 6); flips > 0; flips--) packet[random.Next(packet.Length)] = (byte)random.Next(256);
            if (i % 3 == 0) packet = packet[..random.Next(packet.Length)];
            if (i % 5 == 0) random.NextBytes(packet);
            if (i % 7 == 0 && packet.Length > 8) packet.AsSpan(random.Next(packet.Length - 4), 4).Fill(0xFF);
            packets[i] = packet;
        }

        var usual = Time(_ => good);
        var mangled = Time(i => packets[i % packets.Length]);
        heard = 0;
        var last = Frame(500, []);
        connection.ReceivePacket(last, 0, last.Length, 0);
        Assert.Equal(1, heard);
        Assert.True(mangled < 20 * usual, $"{mangled / usual:0.0} times as long");
        Assert.Empty(Complaints);

        double Time(Func<int, byte[]> packet)
        {
            // The quickest round counts: a busy machine slows some of them down.
            var least = double.MaxValue;
            for (var round = 0; round < 20; round++)
            {
                var began = System.Diagnostics.Stopwatch.GetTimestamp();
                for (var i = 0; i < 5000; i++) connection.ReceivePacket(packet(i), 0, packet(i).Length, 0);
                least = Math.Min(least, System.Diagnostics.Stopwatch.GetElapsedTime(began).TotalSeconds);
            }
            return least;
        }
    }

    static string Written(Action<NetworkWriter> write)
    {
        var writer = new NetworkWriter();
        write(writer);
        return Convert.ToHexString(writer.Written);
    }

    static byte[] Frame(short type, byte[] payload)
    {
        var writer = new NetworkWriter();
        writer.StartMessage(type);
        writer.Write(payload, payload.Length);
        writer.FinishMessage();
        return writer.ToArray();
    }

    static byte[] Bytes(short type, MessageBase message)
    {
        var writer = new NetworkWriter();
        writer.StartMessage(type);
        writer.Write(message);
        writer.FinishMessage();
        return writer.ToArray();
    }

    static string Framed(short type, MessageBase message) => Convert.ToHexString(Bytes(type, message));
}
