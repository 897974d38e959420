/*
 * Sends the ring's screen the messages of a rumble and compares the words it shows. The
 * constructor starts a round for each test, Send passes a message through the messenger as the
 * server, and Texts joins all labels that are not empty. The last test follows a kill, which shows
 * a close-up before the countdown returns.
 */
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Stages.Ring;
using Skein.Objects;
using Tests.game.rules;

namespace Tests.content.ring;

public sealed class RingScreenTests : MatchTest
{
    static StageScreenPartManager Screen => Find.First<StageScreenPartManager>()!;

    /// <summary>All texts on the screen.</summary>
    static string Texts =>
        string.Join('|', Screen.GetAllInChildren<Label>().Select(static label => label.Text).Where(static text => text != ""));

    public RingScreenTests()
    {
        Play(Ring.Key, GameModeEnum.Melee, players: 3);
        UntilRound();
    }

    static void Send(NetObject message)
    {
        // The type alone picks the code: a NetInt is the time to the next spawn, anything else the
        // count of bruisers.
        var code = message is NetInt ? GameMode_Rumble.NETMESSAGE_NEXTSPAWN_TIME : GameMode_Rumble.NETMESSAGE_BRUISER_TOTALCHANGE;
        Skein.Messaging.NetMessenger.SendAsServer(code, message, sendToSelf: true);
        Frames(3);
    }

    [Fact]
    public void The_screen_reads_a_rumbles_messages_and_is_without_words_before_them()
    {
        Assert.Equal("", Texts);
        (NetObject Message, string Shown)[] steps =
        [
            (new NetInt(25), "Next: "), (new NetInt(24), "Next: 25"), (new NetByteArray([3, 200]), "Next: 25|3 of 200"),
            (new NetByteArray([8, 8]), "Next: 25|Final"), (new NetByteArray([8]), "Next: 25"), (new NetByteArray(), "Next: 25"),
            (new NetInt(3), "Next: 4"), (new NetInt(2), "3"),
        ];
        // What is shown builds up from message to message, so the order matters. A time shows as
        // one more than was sent: 24 reads 25. The bytes 3 and 200 read "3 of 200", two equal ones
        // "Final", and fewer than two remove the count. From 2 downwards the number stands alone.
        foreach (var (message, shown) in steps)
        {
            Send(message);
            Assert.Equal(shown, Texts);
        }
        Seconds(1);
        Assert.Equal("", Texts);
    }

    [Fact]
    public void It_speaks_the_players_language_and_tells_no_time_once_everybody_is_in()
    {
        Languages.Selected = Languages.Find("de-DE");
        Send(new NetByteArray([3, 8]));
        Send(new NetInt(24));
        Assert.Equal("Nächster: 25|3 von 8", Texts);
        Send(new NetByteArray([8, 8]));
        Kill(1);
        // Waits out the three seconds of the close-up, so that the rumble's words are back.
        Seconds(3.2);
        Assert.Equal("Finale", Texts);
    }

    [Fact]
    public void A_death_takes_the_screen_from_the_countdown_for_three_seconds()
    {
        var fallen = Bruiser(1);
        Send(new NetInt(0));
        Kill(1);
        var closeUp = Assert.IsType<StageScreenBruiser>(Screen.ActivePart);
        // The name is the only text, so the countdown's words must be gone.
        Assert.Equal((fallen.NameBar!.CachedNameText!.Text, fallen.primaryColor), (Texts, closeUp._nameBox!.Colour));
        var eye = Screen.BackCamera.Transform;
        // The back camera must look at the fallen one's head, to within 2 degrees.
        Assert.InRange(Maths.Angle(eye.Forward, fallen.bodyHandeler.Head.Position - eye.Position), 0, 2);

        Seconds(2.8);
        Assert.Same(closeUp, Screen.ActivePart);
        // Now 3.1 seconds after the death, just past the three that the close-up lasts.
        Seconds(0.3);
        Assert.IsType<StageScreenRumble>(Screen.ActivePart).SetShow(false);
        Frames(2);
        Assert.Null(Screen.ActivePart);
        Assert.Empty(Screen.GetAllInChildren<Label>());
    }
}
