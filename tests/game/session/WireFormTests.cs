using KZ.Networking.Messages;
using KZ.Networking.Messaging.Messages;
using KZ.Networking.Objects;
using LV.CorePlatform;
using Skein.Messaging.Messages;
using Skein.Objects;
using Wire;

namespace Tests.game.session;

/// <summary>The bytes of records and messages: other machines rely on them.</summary>
public class WireFormTests : EngineTest
{
    const string Zero = "00000000", One = "0000803F", Half = "0000003F", White = One + One + One + One, NoText = "0000";

    static readonly Dictionary<string, (Func<MessageBase> Make, string Bytes)> Forms = new()
    {
        ["no matchmade ids"] = (() => new NetAuthRequestMessage(false, null, true), "00 0000 01"),
        ["matchmade ids"] = (() => new NetAuthRequestMessage(true, [5, 300], false), "01 0200 05 F13C 00"),
        ["bruiser"] = (
            () => new NetBruiser(3, Costume(), Colour.White, Colour.Black, -1, NetPlayer.PlayerType.AI, true)
            { ConnectionId = 2, Alive = true },
            $"02000000 03000000 00 01 00 | 01 010061 02000000 {NoText} 010063 {NoText}{NoText} 0100 0C03 | " +
            $"{White} {Zero}{Zero}{Zero}{One} FFFFFFFF 01000000 01"),
        ["bruiser by reference"] = (
            () => new NetBruiserRef(new NetBruiser { ConnectionId = 2, ControllerId = 7, playerType = NetPlayer.PlayerType.AI }),
            "02000000 01 07000000"),
        ["no array"] = (() => new NetByteArray(), "FFFFFFFF"),
        ["empty array"] = (() => new NetByteArray([]), Zero),
        ["array"] = (() => new NetByteArray([4, 9]), "02000000 0409"),
        ["used part of a buffer"] = (() => new NetData([1, 2, 3], 2), $"{Zero} 0200 0102"),
        ["chat"] = (Chat, "05000000 0400 00000001"),
        ["crew"] = (() => new NetCrew(2, Colour.White, 3) { CrewPlaylistScore = 4 }, $"02000000 {White} 03000000 04000000"),
        ["platform"] = (Platform, "01000000 FFFFFFFF 010037 01000000 010061 00 01000000 | 02000000 010038 010062"),
        ["platform in a message"] = (
            () => new NetPlatformMessage(), $"{Zero} {Zero} 0700494E56414C4944 {Zero} {NoText} 00 {Zero}"),
        ["empty text"] = (() => new NetServerMessage(), $"{One}{Half} {NoText} {White} {Zero}{Zero}{Zero} 00"),
        ["text on the stage"] = (() => new NetServerMessage("a", Vector3.UnitY, 0.5f), $"{Half}{Half} 010061 {White} {Zero}{One}{Zero} 01"),
        ["achievement"] = (Achievement, "01 0700000000000000 01000000 010061 | 010078"),
        ["voice"] = (() => new NetChatMessage { Controller = 2, Value = true }, "0200 01"),
        ["drop of nothing"] = (() => new NetSpawnObjectMessage(), $"FBFFFFFFFF {Zero}{Zero}{Zero} 00"),
        ["drop"] = (() => new NetSpawnObjectMessage(8, Vector3.UnitX, true), $"08 {One}{Zero}{Zero} 01"),
        ["timer"] = (() => new NetTimerMessage(300), "F13C"),
    };

    public static TheoryData<string> Names => [.. Forms.Keys];

    [Theory, MemberData(nameof(Names))]
    public void A_record_has_its_bytes_and_is_read_back_whole(string name)
    {
        var (make, bytes) = Forms[name];
        var written = Write(make());
        Assert.Equal(string.Concat(bytes.Where(char.IsAsciiHexDigit)), Convert.ToHexString(written));

        var (read, reader) = ((MessageBase)Activator.CreateInstance(make().GetType())!, new NetworkReader(written));
        read.Deserialize(reader);
        Assert.Equal(0, reader.Left);
        Assert.Equal(written, Write(read));
    }

    [Fact]
    public void A_platform_from_the_wire_has_short_clean_names_and_a_bounded_number_of_users()
    {
        var writer = new NetworkWriter();
        writer.Write(0);
        writer.Write(0);
        writer.Write("7");
        writer.Write((int)PlatformKeys.Steam);
        writer.Write("a\n\u0002b" + new string('x', 61) + "😀" + new string('y', 9000));
        writer.Write((byte)0);
        writer.Write(20);
        for (var i = 0; i < 20; i++)
        {
            writer.Write(i / 2);
            writer.Write($"{i}");
            writer.Write($"Guest\u001b {i}");
        }

        var platform = new NetPlatform();
        platform.Deserialize(new NetworkReader(writer.ToArray()));
        Assert.Equal("ab" + new string('x', 61), platform.UserInfo.userName);
        Assert.Equal(Enumerable.Range(0, 8), platform.overrideNames.Keys);
        Assert.Equal(("Guest 2", PlatformKeys.Steam), (platform.overrideNames[1].userName, platform.overrideNames[1].platformKey));
    }

    [Fact]
    public void A_drop_at_no_finite_place_asks_for_nothing()
    {
        var read = new NetSpawnObjectMessage();
        read.Deserialize(new NetworkReader(Write(new NetSpawnObjectMessage(3, new Vector3(0, float.NaN, 0), false))));
        Assert.Equal((-1, Vector3.Zero), (read.objectID, read.worldPos));
    }

    static byte[] Write(MessageBase message)
    {
        var writer = new NetworkWriter();
        message.Serialize(writer);
        return writer.ToArray();
    }

    static NetCostume Costume() => new()
    {
        Name = "a",
        Voice = Voriz.Actor.Voice.GOO,
        CloudData = { code = "c" },
        NetCostumeArticles = [new NetCostumeArticle { ItemId = 12, ColorId = 3 }],
    };

    static NetChat Chat()
    {
        var chat = new NetChat(5);
        foreach (var controller in new[] { 3, -1, 32 }) chat.SetVoice(controller, true);
        return chat;
    }

    static NetPlatform Platform()
    {
        var platform = new NetPlatform { ConnectionId = 1, overrideNames = { [2] = new BaseUserInfo(8, PlatformKeys.Steam, "b") } };
        platform.SetPlatformData("7", PlatformKeys.Steam, "a", -1);
        return platform;
    }

    static NetAchievementMessage Achievement()
    {
        var message = new NetAchievementMessage("x");
        message.AddUser(new BaseUserInfo(7, PlatformKeys.Steam, "a"));
        message.AddUser(new BaseUserInfo(7, PlatformKeys.Steam, "the same user"));
        return message;
    }
}
