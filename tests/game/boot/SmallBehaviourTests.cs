/*
 * Checks small behaviours that do not depend on each other: the resting cursor, objects that
 * decide about their own switch, the demo's set-up and the sending of achievements. Each test
 * makes its own objects on top of the title screen and lets time or frames pass before it looks,
 * since these rules act during updates or after a message has travelled.
 */
using KZ.Game;
using KZ.Networking.Messages;
using KZ.Networking.Messaging;
using KZ.Networking.Objects;
using KZ.Platform;
using KZ.Platform.Utils;
using KZ.Show;
using Skein.Objects;
using Skein.Utils;
using Voriz;

namespace Tests.game.boot;

public sealed class SmallBehaviourTests : TitleTest
{
    [Fact]
    public void The_cursor_hides_when_the_mouse_rests_and_comes_back_with_a_real_move()
    {
        var mouse = new Mouse();
        InputDevices.Add(mouse);
        Assert.False(HiddenAfter(new Vector2(5, 5), 1.9));
        // The waits add up: 1.9 seconds are too short, 2.1 are enough. A move of 45 to the side
        // keeps the cursor hidden; the next 45 upward, about 64 from where the mouse had rested,
        // brings it back.
        Assert.True(HiddenAfter(new Vector2(5, 5), 0.2));
        Assert.True(HiddenAfter(new Vector2(50, 5), 0.1));
        Assert.False(HiddenAfter(new Vector2(50, 50), 0.1));
        // Once the manager is off, even three seconds of rest must not hide the cursor.
        GlobalManager.I!.cursorManager!.Enable(false);
        Assert.False(HiddenAfter(new Vector2(50, 50), 3));

        bool HiddenAfter(Vector2 at, double seconds)
        {
            mouse.Queue(at);
            Seconds(seconds);
            return Window.CursorHidden;
        }
    }

    [Fact]
    public void Objects_that_rule_their_own_switch_have_the_last_word()
    {
        var stubborn = new GameObject("Stubborn").Add<DoNotDisable>().GameObject;
        var absent = new GameObject("Absent").Add<DisabledIfPlatform>(static rule => rule.OnNone = true).GameObject;
        var present = new GameObject("Present").Add<DisabledIfPlatform>(static rule => rule.OnOverride = PlatformOverride.True).GameObject;
        stubborn.SetActive(false);
        absent.SetActive(true);
        // The rules get two frames to answer, so the check sees their decision and not the value
        // set last.
        Frames(2);
        Assert.Equal((true, false, true), (stubborn.ActiveSelf, absent.ActiveSelf, present.ActiveSelf));
    }

    [Fact]
    public void The_demo_starts_four_crews_on_three_wins()
    {
        new GameObject("Demo").Add<LaunchDemoMode>().LaunchGame();
        Until(static () => Actor.CachedActors.Count == 4 && LoadScreen.IsClear);
        // Sorted, because the order in which players are listed does not matter here.
        Assert.Equal([0, 1, 2, 3], NetUtils.GetPlayers<NetBruiser>().Select(static player => player.CrewId).Order());
        Assert.Equal((3, true), (GameManagerNew.Instance!.RotationConfig!.Wins, GameManagerNew.Instance.RotationConfig.Random));
        Assert.True(NetUtils.IsLocalGame);
    }

    [Fact]
    public void An_achievement_goes_out_for_people_and_never_for_computers()
    {
        Play();
        var listener = new ScriptedClient().Enter();
        var human = new NetBruiser { ConnectionId = listener.connectionId };
        var computer = new NetBruiser { playerType = NetPlayer.PlayerType.AI };
        List<NetBruiser> winners = [computer, human, human];
        // A winner run by the computer must send nothing; Assert.Single below would find a second
        // message.
        KZPlatformUtils.ServerSendAchievements("ACHIEVEMENT_BIG_HEAD", computer);
        KZPlatformUtils.ServerSendAchievements("ACHIEVEMENT_SHUTOUT", winners);
        Frames(2);

        var sent = Assert.Single(listener.Heard<NetAchievementMessage>(MessageCodes.NET_ACHIEVEMENT_UNLOCK));
        // The computer is taken out of the caller's own list, which shrinks from 3 to 2, while the
        // human who stands in it twice is sent once.
        Assert.Equal(("ACHIEVEMENT_SHUTOUT", 1, 2), (sent.achievementCode, sent.users.Count, winners.Count));
    }
}
