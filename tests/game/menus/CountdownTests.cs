using KZ.Core.UI;
using KZ.Game;
using KZ.Menu;
using KZ.Platform.Lobby;
using KZ.UI;

namespace Tests.game.menus;

public sealed class CountdownTests : LocalTest
{
    public CountdownTests()
    {
        AtLocal(3, ready: 1);
        Press(1, A);
        Seconds(2);
        Assert.Equal(("-RRR", true), (Slots, Counting));
    }

    void CanStartAgain()
    {
        Assert.Equal((LobbyState.SetStates.LobbyIdle, false, true), (LobbyIs, Counting, PromptShows(InputMapActions.Accept)));
        if (!Slots.Contains('R')) Press(1, A);
        Press(Slots.IndexOf('R'), A);
        Assert.True(Counting);
    }

    [Fact]
    public void It_waits_for_who_backs_out_and_then_starts_over()
    {
        Press(2, B);
        Seconds(6);
        Assert.Equal(("-RdR", false, true), (Slots, Counting, LoadScreen.IsClear));
        Press(2, A);
        Assert.Equal(4, Until(static () => !LoadScreen.IsClear), 0.1);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_dialog_over_one_that_waits_is_answered_by_pad_or_keys(bool byKeys)
    {
        Press(2, B);
        var answer = "";
        UIDirector.Current!.CreateYesNoModal("YES", "NO", "YES", "NO", () => answer += "yes", () => answer += "no");
        Seconds(0.3);
        if (byKeys)
        {
            Hands.Type(Key.RightArrow);
            Hands.Type(Key.Enter);
        }
        else
        {
            Press(1, GamepadButton.DpadRight, A);
        }
        Assert.Equal(("no", "-RdR"), (answer, Slots));
        Press(2, A);
        Assert.True(Counting);
    }

    [Fact]
    public void Each_of_its_four_numbers_lasts_a_second()
    {
        var shown = Find.First<CountdownHandler>()!._countdownText;
        Press(2, B);
        Press(2, A);
        foreach (var second in (int[])[4, 3, 2, 1])
        {
            Assert.Equal($"NUMBER_{second}", shown.Code);
            Seconds(0.8);
            Assert.Equal($"NUMBER_{second}", shown.Code);
            Seconds(0.2);
        }
    }

    [Fact]
    public void It_goes_on_without_who_leaves()
    {
        Press(2, B, B);
        Assert.Equal(("-R-R", true), (Slots, Counting));
    }

    [Fact]
    public void It_is_called_off_when_all_back_out()
    {
        for (var player = 1; player <= 3; player++) Press(player, B);
        Assert.Equal("-ddR", Slots);
        CanStartAgain();
    }

    [Fact]
    public void It_is_called_off_by_who_has_not_joined()
    {
        Hands.Type(Key.Escape);
        CanStartAgain();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void It_is_called_off_by_a_pulled_pad_whose_player_leaves_until_it_is_back(bool waiting)
    {
        if (waiting) Press(2, B);
        InputDevices.Pull(Pad(3));
        Frames(2);
        Assert.Equal("-dd", Slots);
        CanStartAgain();
        Press(1, B);
        InputDevices.Plug(Pad(3));
        Press(3, A);
        Assert.Equal('d', Slots[3]);

        // The last one stays, or the page would be empty.
        for (var player = 1; player <= 3; player++) InputDevices.Pull(Pad(player));
        Frames(3);
        Assert.Equal(("Local", 1), (Page, Joined.Length));
    }

    [Fact]
    public void Nobody_changes_colour_or_mode_while_it_runs()
    {
        var before = (Players.PlayerInfo[1].ColourIndex, Modes.CurrentGamemode);
        Press(1, GamepadButton.RightShoulder);
        Hands.Click(Modes);
        Assert.Equal(before, (Players.PlayerInfo[1].ColourIndex, Modes.CurrentGamemode));
    }

    [Fact]
    public void A_host_that_fails_leads_back_to_the_page_and_the_next_start_has_one_rotation()
    {
        Expect("The Server Config is null");
        Skein.NetworkManager.OnServerPreLoad += Break;
        Until(static () => UIDirector.Current!.ShowingModal && LoadScreen.IsClear);
        Skein.NetworkManager.OnServerPreLoad -= Break;
        Seconds(1);
        Press(2, A);
        UntilPage("Local");
        Seconds(1);
        Assert.Equal("-RRR", Slots);
        Assert.Null(typeof(GameManagerNew).GetField(nameof(GameManagerNew.OnGameManagerCreated), (System.Reflection.BindingFlags)(-1))!.GetValue(null));

        Skein.NetworkManager.NetServerConfig = sound;
        CanStartAgain();
        UntilRound();
    }

    Skein.Config.ServerConfig? sound;

    void Break() => (sound, Skein.NetworkManager.NetServerConfig) = (Skein.NetworkManager.NetServerConfig, null);
}
