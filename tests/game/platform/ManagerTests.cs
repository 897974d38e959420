using LV.CorePlatform;
using LV.CorePlatform.None.Client;
using LV.CorePlatform.Utils;

namespace Tests.game.platform;

public class ManagerTests : PlatformTest
{
    readonly List<string> events = [];

    static PlatformSystemMessenger Dialog => ((NonePlatformManager)Manager).Dialog;

    [Fact]
    public void Queued_actions_run_in_order_a_frame_later_also_behind_one_that_throws()
    {
        Manager.AddToNextUpdate(() => events.Add("first"));
        Manager.AddToNextUpdate(static () => throw new InvalidOperationException("oops"));
        Manager.AddToNextUpdate(() =>
        {
            events.Add("third");
            Manager.AddToNextUpdate(() => events.Add("late"));
        });
        Assert.Empty(events);
        Frames(1);
        Assert.Equal(["first", "third"], events);
        Assert.Contains(Complaints, static line => line.Contains("Message: oops"));
        Manager.Enabled = false;
        Frames(2);
        Assert.Equal(2, events.Count);
        Manager.Enabled = true;
        Frames(1);
        Assert.Equal("late", events[2]);
    }

    [Fact]
    public void The_start_up_goes_on_when_the_last_blocker_is_gone()
    {
        PlatformEvents.OnPlatformLoadUnblockedEvent += () => events.Add("free");
        Manager.AddBlocker("a");
        Manager.RemoveBlocker("a");
        Manager.AddBlocker("b");
        Frames(2);
        Assert.Empty(events);
        Manager.RemoveBlocker("b");
        Manager.RemoveBlocker("b");
        Assert.Empty(events);
        Frames(2);
        Assert.Equal(["free"], events);
    }

    [Fact]
    public void The_game_starts_once_until_it_is_stopped()
    {
        Expect("a bad listener");
        Manager.OnPreGameStart += () => events.Add("before");
        PlatformEvents.OnGameSetup += static () => throw new InvalidOperationException("a bad listener");
        PlatformEvents.OnGameSetup += () => events.Add("start");
        BasePlatformManager.StartGame();
        BasePlatformManager.StartGame();
        Manager.ClearMainUser();
        BasePlatformManager.StartGame();
        Assert.Equal(["before", "start", "before", "start"], events);
    }

    [Fact]
    public void The_online_check_fails_a_frame_later()
    {
        PlatformEvents.OnOnlineCheckCompleteEvent += (controller, result) => events.Add($"{controller} {result}");
        Manager.UpdateOnlinePermistion(-1);
        Assert.Empty(events);
        Frames(1);
        Assert.Equal(["-1 FAIL"], events);
        BasePlatformManager.IsRunning2D = false;
        Assert.Equal(1, Manager.MaxLocalPlayers);
        Assert.True(Manager.IsAchievementUnlocked(["", ""]));
        Assert.False(Manager.IsAchievementUnlocked(["", "ACHIEVEMENT_SHUTOUT"]));
        Assert.Equal("Shutout", Acheivements.AcheivementName("ACHIEVEMENT_SHUTOUT"));
    }

    [Fact]
    public void Dialogs_follow_each_other_and_pause_the_game()
    {
        Expect("oops");
        Application.CanDraw = true;
        PlatformEvents.OnPlatformGamePauseEvent += paused => events.Add(paused ? "open" : "closed");
        PlatformSystemMessenger.OnMessageChange += static _ => throw new InvalidOperationException("oops");
        Assert.True(Manager.ShowSystemMessageYESNO("one?", () => events.Add("yes"), () => events.Add("no")));
        Manager.ShowSystemMessageOK("two", static () => throw new InvalidOperationException("oops"));
        Assert.Equal(1, Dialog.WiatingMessage);

        Dialog.ActivateOption(1);
        Dialog.ActivateOption(0);
        Assert.Equal(["open"], events);
        Frames(1);
        Assert.Equal(["open", "no", "closed", "open"], events);

        Dialog.ActivateOption(1);
        Frames(1);
        Assert.False(Manager.GUIActive);
        Assert.Equal("closed", events[^1]);
        Dialog.ActivateOption(0);
        Frames(1);
        Assert.Equal(5, events.Count);
    }

    [Fact]
    public void A_dialog_that_nobody_could_see_is_not_shown()
    {
        Assert.False(Manager.ShowSystemMessageOK("hello?", null));
        Assert.False(Manager.GUIActive);
    }

    [Fact]
    public void A_second_manager_does_not_replace_the_first()
    {
        Expect("a platform has already been initialised");
        Expect("Aready Been Set");
        var first = Manager;
        new GameObject("another").Add<NonePlatformManager>().GameObject.Destroy();
        Assert.Same(first, Manager);
        Assert.True(BasePlatformManager.Initialized);
    }
}
