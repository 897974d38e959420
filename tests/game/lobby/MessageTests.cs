/*
 * Pins down the bytes of the lobby messages and how the lobby takes bytes that are wrong. Samples
 * pairs filled messages with the channel and body expected of them; one test writes and reads each
 * pair, another cuts and damages the same messages and delivers them to a host and to a plain
 * member. The remaining tests cover an oversized count and the rule by which the post box picks
 * its listeners.
 */
using KZ.Gamemodes;
using KZ.Platform.Lobby;
using KZ.Platform.Lobby.Messages;
using LV.CorePlatform;

namespace Tests.game.lobby;

public sealed class MessageTests : LobbyTest
{
    // The user "7" of platform 3, called "A".
    const string User = "01000000 3700 03000000 01000000 4100";
    static readonly BaseUserInfo Seven = new(7, PlatformKeys.W10, "A");

    /// <summary>Each message with its channel, and with its bytes from the type on.</summary>
    static (LobbyMessage Message, int Channel, string Body)[] Samples()
    {
        var slots = new JoinUpdate { MessageType = MessageTypes.LOBBY_USER_MESSAGE, Type = 1, UserInfo = Seven };
        // Two entries are written even though only entry 1 is filled: entry 0 goes out as false
        // with two strings of length zero.
        slots.MakeLists(2);
        slots.SetAllowed(1, true);
        slots.SetName(1, "B");
        slots.SetID(1, 8);
        var voices = new BoolListMessage { MessageType = MessageTypes.LOBBY_USER_MESSAGE, Type = 3 };
        // Setting point 2 makes room for three entries. Setting point 5 to false adds none, so the
        // count in the expected bytes stays 3.
        voices.SetPoint(2, true);
        voices.SetPoint(5, false);
        // The first lock stays free and is written as FFFF with no user behind it; the second is
        // written as its colour 4 followed by the user.
        LobbyColourLocker.ColourLock[] locks = [new(), new()];
        locks[1].Lock(Seven, 4);
        var colours = new ColourUpdateMessage();
        colours.UpdateColourLocks(locks);
        var join = new JoinRequest { UserInfo = Seven, ControllerID = 5, Allowed = true, Name = "B", Info = "C", ID = 9 };
        join.MessageType = MessageTypes.LOBBY_CLIENT_MESSAGE;
        return
        [
            (new LobbyMessage(MessageTypes.LOBBY_HOST_MESSAGE, 17), 6, "11"),
            (join, 7, $"01 {User} 05000000 01 01000000 4200 01000000 4300 01000000 3900"),
            (slots, 8, $"01 {User} 0200 00 00000000 00000000 01 01000000 4200 01000000 3800"),
            (new JoinUpdate { UserInfo = Seven }, 0, $"02 {User} 0000"),
            (voices, 8, "03 0300 00 00 01"),
            (new LobbyInfo { State = LobbyState.SetStates.LobbyCountdown, MaxTeam = 2, Mode = GameModeEnum.Rumble, Private = true },
                6, "08 1D 02 80 01"),
            (new LobbyInfo { Mode = GameModeEnum.BigFight }, 6, "08 00 00 00 00"),
            (new StringMessage { Value = "A" }, 0, "00 01000000 4100"),
            (new NotificationMessage { Info = "A", Error = true }, 8, "0E 01000000 4100 01 0000803F"),
            (new ColourChangeRequestMsg { UserInfo = Seven, ColourID = -2, ColourEffect = ColourChange.Move },
                7, $"0F {User} FFFFFFFF FEFFFFFF 02"),
            (colours, 6, $"10 02 FFFF 0400 {User}"),
            (new AudioMessage { ClipName = "A" }, 8, "12 01000000 4100"),
            (new ClientReadyToJoinMessage { ClientReady = true }, 7, "14 01"),
        ];
    }

    [Fact]
    public void Messages_are_written_and_read_as_the_bytes_that_peers_expect()
    {
        foreach (var (message, channel, text) in Samples())
        {
            var body = text.Replace(" ", "");
            // Twelve bytes precede the body, and the third of them holds the length of the whole
            // message. A body of one byte, such as "11", gives 13, written 0D.
            var expected = $"00{channel:X2}{12 + body.Length / 2:X2}000000010000003000{body}";
            Assert.Equal(expected, Convert.ToHexString(message.CopyMessage()));

            // A receiver's instance has been sent before: what it reads must replace those bytes.
            var received = (LobbyMessage)Activator.CreateInstance(message.GetType())!;
            received.Flag = (byte)channel;
            received.RefreshMessage();
            received.ApplyData(new(Convert.FromHexString(expected)));
            Assert.Equal(expected, Convert.ToHexString(received.CopyMessage()));
        }
        // This event is written as six bytes alone; neither the address nor the port appears in
        // them.
        Assert.Equal("000606000000", Convert.ToHexString(new JoinGameEvent { IP = "1", Port = 2 }.CopyMessage()));
    }

    [Fact]
    public void A_count_from_the_wire_makes_no_more_room_than_the_bytes_can_fill()
    {
        // A fresh update ends with its two-byte count. FF 7F, low byte first, claims 32767 entries
        // with no bytes behind them, and the reader must then make no list at all.
        var bytes = new JoinUpdate().CopyMessage();
        (bytes[^2], bytes[^1]) = (0xFF, 0x7F);
        Assert.Null(Read<JoinUpdate>(bytes).Allowed);
    }

    [Fact]
    public void The_post_box_serves_one_class_for_each_channel_and_type()
    {
        var heard = new List<string>();
        LobbyPostBox.AddHostEvent<StringMessage>(40, First);
        // The first listener binds channel and type 40 to StringMessage, so this one for another
        // class is never called.
        LobbyPostBox.AddHostEvent<IntMessage>(40, (_, _) => heard.Add("other class"));
        LobbyPostBox.AddHostEvent<StringMessage>(40, (_, message) => heard.Add($"second {message.Value}"));
        Send(MessageTypes.LOBBY_HOST_MESSAGE, "a");
        Send(MessageTypes.LOBBY_USER_MESSAGE, "b");
        LobbyPostBox.RemoveHostEvent<StringMessage>(40, First);
        Send(MessageTypes.LOBBY_HOST_MESSAGE, "c");
        Assert.Equal(["Hal a", "second a", "second c"], heard);

        // A named function, because removal has to find the same delegate that was added. The
        // platform passes no sender along with a host message, so Hal is named although Ann's name
        // was on the post.
        void First(BaseUserInfo sender, StringMessage message) => heard.Add($"{sender.userName} {message.Value}");
        void Send(MessageTypes channel, string text) =>
            Platform.Receive(Ann, new StringMessage { MessageType = channel, Type = 40, Value = text });
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Cut_or_damaged_messages_throw_nothing(bool asHost)
    {
        Expect("String data starved");
        Expect("failed to parse platformIndex");
        // As a plain member the platform drops what is on the client channel, so this run
        // exercises the other readers.
        if (!asHost) Become(Seven);
        var dice = new Dice(5);
        foreach (var (message, _, _) in Samples())
        {
            var whole = message.CopyMessage();
            for (var round = 0; round < 400; round++)
            {
                // The range copies the array, so damage does not carry over to the next round. A
                // message of 13 bytes is cut to 6 up to 13 bytes in rounds 0 to 7; later rounds
                // keep the full length and overwrite one to four bytes from index 12 on, which
                // spares the header.
                var bytes = whole[..Math.Min(6 + round, whole.Length)];
                if (6 + round > whole.Length)
                    for (var hits = dice.Range(1, 5); hits > 0; hits--)
                        bytes[dice.Range(12, bytes.Length)] = dice.Pick<byte>([0, 1, 2, 127, 128, 255]);
                (bytes[1], bytes[2]) = (round % 4 == 0 ? (byte)dice.Range(6, 9) : bytes[1], (byte)bytes.Length);
                // Deliver takes the bytes as they are, whereas Receive would write a fresh
                // message. The length byte was set to the cut length beforehand, and every fourth
                // round picks its channel anew.
                Platform.Deliver(new(Seven, null, bytes));
            }
            Settle();
        }
    }
}
