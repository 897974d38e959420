using Lumbervane.Platform.Systems.Online;
using Lumbervane.Platform.Systems.User;
using LV.CorePlatform;
using LV.CorePlatform.Server;
using LV.CorePlatform.Utils;
using LV.CorePlatform.Utils.Data;
using Wire;
using PlatformID = Lumbervane.Platform.Systems.PlatformID;

namespace Tests.game.platform;

public class ReceivedBytesTests : EngineTest
{
    sealed class LobbyMessage : PlatformMessageBase
    {
        public byte LobbyType = 2;

        protected override void Serialize(DataWriter writer)
        {
            base.Serialize(writer);
            writer.WriteByte(LobbyType);
        }

        protected override void Deserialize(DataReader reader)
        {
            base.Deserialize(reader);
            LobbyType = reader.ReadByte();
        }
    }

    [Fact]
    public void A_message_has_its_bytes_and_comes_back()
    {
        var message = new LobbyMessage { MessageType = MessageTypes.LOBBY_USER_MESSAGE };
        Assert.Equal("00080D000000010000003000" + "02", Convert.ToHexString(message.CopyMessage()));
        Assert.Equal(13, message.RawMessageSize);
        Assert.Throws<OverflowException>(() => message.MessageType = (MessageTypes)256);

        message.FallbackID = "12345";
        message.LobbyType = 7;
        var reader = new DataReader(message.CopyMessage());
        PlatformMessageBase.SetToAfterFallbackID(reader);
        Assert.Equal((20, 7), (reader.RawBufferPoint, reader.ReadByte()));
    }

    [Fact]
    public void Every_kind_of_field_comes_back_in_both_byte_orders()
    {
        var writer = new DataWriter();
        Assert.Equal(0, writer.DataSize);
        writer.WriteInt16(-2);
        writer.WriteUInt64(0x0102030405060708);
        writer.WriteSingle(1.5f);
        writer.WriteString("Zoë");
        writer.WriteString(null);
        writer.WriteBool(true);
        Check(new DataReader(writer.DataBuffer));

        // The same record from a machine that writes the high byte first.
        Check(new DataReader(Convert.FromHexString("FF0000000023" + "FFFE" + "0102030405060708" + "3FC00000" + "00000003005A006F00EB" + "00000000" + "01")));

        static void Check(DataReader reader)
        {
            Assert.Equal(-2, reader.ReadInt16());
            Assert.Equal(0x0102030405060708u, reader.ReadUInt64());
            Assert.Equal(1.5f, reader.ReadSingle());
            Assert.Equal("Zoë", reader.ReadString());
            Assert.Equal("", reader.ReadString());
            Assert.True(reader.ReadBool());
            Assert.Equal(0, reader.Left);
        }
    }

    /// <summary>Header size, length of the bytes, what is left to read.</summary>
    [Theory]
    [InlineData(0, 20, 0)]
    [InlineData(5, 20, 0)]
    [InlineData(6, 20, 0)]
    [InlineData(100, 20, 14)]
    [InlineData(-1, 20, 14)]
    [InlineData(20, 3, 0)]
    public void A_reader_with_a_wrong_size_header_stays_within_its_buffer(int size, int length, int left)
    {
        Expect("size larger");
        var bytes = new byte[length];
        if (length > 6) BitConverter.TryWriteBytes(bytes.AsSpan(2), size);
        foreach (var copy in new[] { true, false })
        {
            var reader = new DataReader(bytes, copy);
            Assert.Equal(left, reader.Left);
            for (var i = 0; i < 10; i++) Assert.Equal(0u, reader.ReadUInt64() + reader.ReadByte() + reader.ReadUInt16());
            Assert.Equal("", reader.ReadString());
        }
    }

    [Theory]
    [InlineData(5, "ab", 1)]
    [InlineData(int.MaxValue, "ab", 1)]
    [InlineData(-1, "", 0)]
    public void A_text_is_as_long_as_its_bytes(int count, string expected, int errors)
    {
        var writer = new DataWriter();
        writer.WriteInt32(count);
        writer.WriteChar('a');
        writer.WriteChar('b');
        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Equal(expected, new DataReader(writer.DataBuffer).ReadString());
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 100_000);
        Assert.Equal(errors, Complaints.Count(static line => line.Contains("String data starved")));
    }

    [Fact]
    public void A_server_record_comes_back_whole()
    {
        Expect("Int out of range");
        Assert.Equal(43, new ServerInfo().CopyMessage().Length);
        var sent = new ServerInfo { Version = 3, serverIP = "10.0.0.1", serverPort = 5999, Hosts = [new(7, PlatformKeys.Steam, "Ann"), new("x", 7, "Bob")] };
        var read = new ServerInfo();
        for (var i = 0; i < 2; i++) read.ApplyData(new DataReader(sent.CopyMessage()));
        Assert.Equal(sent.CopyMessage(), read.CopyMessage());
        Assert.Equal("Steam:7:Ann None:0:Bob", string.Join(' ', read.Hosts!));
        Assert.Null(read.Players);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(int.MaxValue)]
    [InlineData(2)]
    public void A_server_record_with_more_users_than_bytes_changes_nothing(int count)
    {
        var bytes = new ServerInfo { Version = 9 }.CopyMessage();
        BitConverter.TryWriteBytes(bytes.AsSpan(6 + 8 + 1 + 4 + 4), count);
        var record = new ServerInfo { Version = 1, Hosts = [new(7, PlatformKeys.None, "Ann")] };
        var before = GC.GetAllocatedBytesForCurrentThread();
        record.ApplyData(new DataReader(bytes));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 100_000);
        Assert.Equal((1ul, 1), (record.Version, record.Hosts!.Count));
    }

    [Fact]
    public void A_host_record_gets_one_version_for_each_sending()
    {
        var playing = new GameObject("host").Add<ServerPlayingWith>();
        playing.SupportJoinOn = false;
        Assert.False(playing.NeedsSend);
        playing.XboxPlayers = 8;
        var first = playing.LastInfo.CopyMessage();
        playing.SupportJoinOn = true;
        Assert.Equal(1u, playing.LastInfo.Version);
        Assert.NotEqual(first, playing.LastInfo.CopyMessage());
        playing.MarkWriten();
        playing.XboxPlayers = 4;
        Assert.Equal(2u, playing.LastInfo.Version);
    }

    public static TheoryData<ILobbyID?, string, string> Lobbies => new()
    {
        { null, "00", "Steam:" },
        { new LobbyLongID(5, PlatformID.STEAM), "03050000000000000009", "Steam:3&9&5&" },
        { new LobbyStringID("ab", PlatformID.STEAM), "020200616209", "Steam:2&9&ab&" },
        {
            new LobbyGUID(new Guid("00112233-4455-6677-8899-aabbccddeeff"), PlatformID.NONE),
            "0133221100554477668899AABBCCDDEEFF05", "Steam:1&5&00112233-4455-6677-8899-aabbccddeeff&"
        },
    };

    [Theory]
    [MemberData(nameof(Lobbies))]
    public void A_lobby_id_takes_exactly_its_bytes(ILobbyID? id, string bytes, string party)
    {
        var writer = new NetworkWriter();
        Lobby.Serialize(writer, id);
        Assert.Equal(bytes, Convert.ToHexString(writer.Written));
        writer.Write((byte)99);
        var reader = new NetworkReader(writer.ToArray());
        var read = Lobby.Deserialize(reader);
        Assert.Equal(id, read);
        Assert.Equal(99, reader.ReadByte());

        var info = new PartyInfo(id, PlatformKeys.Steam);
        Assert.Equal(party, info.ToString());
        Assert.Equal(info.GetHashCode(), new PartyInfo(read, PlatformKeys.Steam).GetHashCode());
        Assert.Equal(id is null, info == new PartyInfo(read, PlatformKeys.Steam));
        Assert.False(info == new PartyInfo(id, PlatformKeys.None));
    }

    [Fact]
    public void Users_are_the_same_by_platform_and_number()
    {
        var user = new BaseUserInfo(7, PlatformKeys.Steam, "Ann");
        var renamed = new BaseUserInfo("7", PlatformKeys.Steam, "Bob");
        Assert.True(user == renamed);
        Assert.False(user.RawEquals(renamed));
        Assert.Equal(user.GetHashCode(), renamed.GetHashCode());
        Assert.True(new BaseUserInfo("x", PlatformKeys.None, "") == default);
        renamed.Blank();
        Assert.Equal("None:0:", renamed.ToString());
        Assert.False(new OnlineID(0).IsValid);
        Assert.True(new OnlineID(null).IsValid);
        Assert.Equal(PlatformKeys.None, PlatformKeyUtils.ConvertPlatformIndexToKey(7));
        Assert.Single(Complaints);
    }
}
