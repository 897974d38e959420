using Costumes;
using KZ.Config;
using KZ.Data;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Menu;
using KZ.NetworkedInput;
using KZ.Platform.Lobby;
using KZ.UI;
using Voriz;

namespace Tests.game.menus;

/// <summary>From the title into a round, press by press.</summary>
public sealed class PressTests : LocalTest
{
    /// <summary>Waits for the round, and sees that each player's own device moves one bruiser, which is as the player chose it.</summary>
    void AllPlay(params int[] players)
    {
        Until(static () => LobbyIs == LobbyState.SetStates.Playing);
        var chosen = Joined.ToDictionary(static player => player.PlayerID, static player =>
            (Colour: player.ColourIndex, Crew: Players.MaxTeam > 0 ? player.TeamIndex % Players.MaxTeam : player.ColourIndex));
        Assert.Equal(players, chosen.Keys);
        var costumes = Joined.ToDictionary(static player => player.PlayerID, static player => CostumePool.I!.GetCostumeEntry(player.CostumeIndex));
        UntilRound();
        Assert.False(KZUIInputHandler.OverrideUIInput);
        var bruisers = Actor.CachedActors.FindAll(static actor => !actor.IsAI);
        Assert.Equal(players.Length, bruisers.Count);
        foreach (var player in players)
        {
            if (player > 0 || players.Length == 8) Pad(player > 0 ? player : 8).Queue(new GamepadState { LeftStick = Vector2.UnitX });
            else Hands.Keyboard.Queue(Key.D);
            Steps(2);
            var moved = Assert.Single(bruisers, static actor => actor.inputHandler!.GetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT) != 0
                || actor.inputHandler.GetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT) != 0);
            Assert.Equal((ColorCacheHandler.GetColourAtIndex(chosen[player].Colour).PlayerColour, chosen[player].Crew), (moved.primaryColor, moved.crewID));
            Assert.True(moved.Costume!.Match(Players.MaxTeam >= 2 ? TeamKit.Over(costumes[player]!) : costumes[player]));
            Hands.Keyboard.Queue();
            if (player > 0 || players.Length == 8) Pad(player > 0 ? player : 8).Queue(default);
            Steps(2);
        }
    }

    [Fact]
    public void Each_tap_that_is_shorter_than_a_frame_moves_the_selection_or_the_costume_once()
    {
        AtTitle();
        Tap(Key.DownArrow);
        Tap(Key.DownArrow);
        Seconds(1);
        Assert.Equal("Costumes", Selected);

        Tap(Key.UpArrow);
        Tap(Key.UpArrow);
        Hands.Type(Key.Enter);
        UntilPage("Local");
        var costume = Players.PlayerInfo[0].CostumeIndex;
        Tap(Key.RightArrow);
        Seconds(1);
        Assert.Equal(costume + 1, Players.PlayerInfo[0].CostumeIndex);

        void Tap(Key key)
        {
            Hands.Keyboard.Queue(key);
            Hands.Keyboard.Queue();
            Frames(1);
        }
    }

    [Fact]
    public void A_tap_of_one_player_does_not_repeat_what_another_holds()
    {
        AtTitle(2);
        Pad(2).Queue(new GamepadState { LeftStick = -Vector2.UnitY });
        Frames(2);
        Assert.Equal("Online", Selected);
        Pad(1).Queue(new GamepadState { LeftStick = Vector2.UnitX });
        Frames(2);
        Assert.Equal("Online", Selected);
    }

    [Fact]
    public void One_keyboard_plays_after_three_presses_loses_and_is_back()
    {
        AtTitle();
        for (var press = 0; press < 3; press++) Hands.Type(Key.Enter);
        var colour = Players.PlayerInfo[0].ColourIndex;
        AllPlay(0);

        for (var rounds = 0; Scenes.Active.Name != "Menu"; rounds++)
        {
            Assert.True(rounds < 10, "the match does not end");
            if (GameManagerNew.Instance.Live()?.CurrentState == GameManagerNew.GameState.Active) Actor.CachedActors[0].statusHandeler.TryKill(true);
            KZ.App.GameStart.StepUntil(static () => Scenes.Active.Name == "Menu", 20);
        }
        UntilPage("Local");
        Assert.Equal(("d", colour), (Slots, Players.PlayerInfo[0].ColourIndex));
    }

    [Fact]
    public void One_mouse_plays_after_three_clicks()
    {
        AtTitle();
        Hands.Click(EventSystem.Current!.Selected!.Transform);
        UntilPage("Local");
        ClickPrompt(InputMapActions.Accept);
        Assert.Equal(("R", false), (Slots, Counting));
        Hands.Click(Modes.startBtn!);
        AllPlay(0);
    }

    [Fact]
    public void Four_pads_play_after_six_presses_and_again_after_five()
    {
        AtTitle(4);
        foreach (var player in (int[])[1, 2, 3, 4, 3, 3]) Press(player, A);
        RotationConfig rotation = Modes.selectedConfig!;
        Assert.Equal((3, "melee"), (rotation.Wins, rotation.GameConfigs![0].Mode));
        Assert.Equal(Offer.Maps.GetMapsFor(GameModeEnum.Melee, local: true).Count, rotation.GameConfigs.Count);
        var colours = Joined.Select(static player => player.ColourIndex).ToArray();
        AllPlay(1, 2, 3, 4);

        BackToLocal();
        Assert.Equal("---d", Slots);
        foreach (var player in (int[])[1, 2, 4, 2, 2]) Press(player, A);
        Assert.Equal(colours, Joined.Select(static player => player.ColourIndex));
        AllPlay(1, 2, 3, 4);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(8)]
    public void Eight_pads_take_sides_and_play_and_a_ninth_is_ignored(int opener)
    {
        AtTitle(9);
        Press(opener, A);
        foreach (var player in Enumerable.Range(1, 9).Except([opener])) Press(player, A);
        Assert.Equal("dddddddd", Slots);
        Choose(GameModeEnum.CrewMelee);
        Press(2, GamepadButton.DpadUp, GamepadButton.DpadUp, GamepadButton.RightShoulder);
        Press(3, GamepadButton.DpadDown, GamepadButton.DpadDown);
        Press(4, GamepadButton.DpadRight);
        Assert.NotEmpty(CostumePool.I!.GetCostumeEntry(Players.PlayerInfo[4].CostumeIndex)!.CostumeSaveItemList);
        Assert.Equal([0, 1, 2, 3, 0, 1, 0, 1], Joined.Select(static player => player.TeamIndex));
        Press(9, A, A);
        Assert.Equal("dddddddd", Slots);
        Press(8, A, A);
        AllPlay(0, 1, 2, 3, 4, 5, 6, 7);
    }

    // A digit is a pad and a letter its button; 'm' is the mouse on the prompts.
    [Theory]
    [InlineData("1A", "-d", "Local", false)]
    [InlineData("1A 1A", "-R", "Local", false)]
    [InlineData("1A 1A 1A", "-R", "Local", true)]
    [InlineData("1A 1A 1B", "-d", "Local", false)]
    [InlineData("1A 1B", "-d", "Exit prompt", false)]
    [InlineData("1A 1B 1B", "-d", "Local", false)]
    [InlineData("1A 1B 1A", "", "Main", false)]
    [InlineData("1A 1A 2A", "-Rd", "Local", false)]
    [InlineData("1A 1A 2A 2A", "-RR", "Local", false)]
    [InlineData("1A 2A 2B", "-d", "Local", false)]
    [InlineData("1A 1A 2B 2B", "-R", "Local", false)]
    [InlineData("1A 1A 1A 1B", "-R", "Local", false)]
    [InlineData("1A 1A mA", "dR", "Local", false)]
    [InlineData("1A 1A mA mA", "RR", "Local", false)]
    [InlineData("1A 1A mA mA mA", "RR", "Local", true)]
    [InlineData("1A mA mA mB", "dd", "Local", false)]
    [InlineData("1A mB mB", "-d", "Local", false)]
    [InlineData("1A mB mB mA", "dd", "Local", false)]
    [InlineData("1A mB mA", "-d", "Local", false)]
    [InlineData("1A 1A 2B 1A", "-R", "Local", false)]
    [InlineData("1A 2A 2B 2B 1A", "-d", "Local", false)]
    [InlineData("1A 2A mB 1A", "-dd", "Local", false)]
    [InlineData("1A 2A mB mA", "-dd", "Local", false)]
    public void One_press_has_one_effect(string presses, string slots, string page, bool counting)
    {
        AtTitle(2);
        foreach (var press in presses.Split())
        {
            if (press[0] == 'm') ClickPrompt(press[1] == 'A' ? InputMapActions.Accept : InputMapActions.Cancel);
            else Press(press[0] - '0', press[1] == 'A' ? A : B);
            Seconds(0.7);
        }
        Assert.Equal((slots, page, counting), (Slots, Page, Counting));
    }

    [Theory]
    [InlineData(0, A)]
    [InlineData(1, A)]
    [InlineData(1, B)]
    public void The_answer_to_the_platforms_question_leaves_who_designs_and_who_is_ready(int ready, GamepadButton answer)
    {
        AtLocal(2, ready);
        var before = Slots;
        KZ.Platform.Utils.SystemMessenger.Instance!.ShowYESNO("YES", null, null);
        Frames(3);
        Press(1, answer);
        Frames(3);
        Assert.Equal((before, false), (Slots, KZ.Platform.Utils.SystemMessenger.Instance.ShowingMessage));
    }

    [Theory]
    [InlineData(GamepadButton.RightShoulder)]
    [InlineData(GamepadButton.DpadRight)]
    [InlineData(GamepadButton.DpadUp)]
    public void A_press_that_closes_a_notice_changes_no_look_while_it_is_still_held(GamepadButton button)
    {
        AtLocal();
        Choose(GameModeEnum.CrewMelee);
        var before = Look();
        KZ.Core.UI.UIDirector.Current!.CreateNewModal(false, new KZ.Core.UI.ModalSpawnParameters("YES", "NO", "OK") { allowAnyKeyDismiss = true });
        Seconds(0.3);
        Pad(1).Queue(default(GamepadState).With(button));
        Seconds(0.15);
        Pad(1).Queue(default);
        Seconds(0.3);
        Assert.Equal((before, false), (Look(), KZ.Core.UI.UIDirector.Current.ShowingModal));
        Press(1, button);
        Assert.NotEqual(before, Look());

        static (int, int, int) Look() => (Players.PlayerInfo[1].ColourIndex, Players.PlayerInfo[1].CostumeIndex, Players.PlayerInfo[1].TeamIndex);
    }

    [Fact]
    public void After_staying_only_the_ready_steer_and_can_start()
    {
        AtLocal(2, ready: 1);
        Press(2, B, B);
        UntilPage("Exit prompt");
        Press(2, A);
        Frames(3);
        Assert.Equal(("Local", "-R", "StartGame"), (Page, Slots, Selected));
        Press(2, GamepadButton.DpadDown);
        Press(1, A);
        AllPlay(1);
    }

    [Fact]
    public void Nothing_is_steered_from_behind_the_loading_screen()
    {
        AtLocal(2, ready: 2);
        Press(1, A);
        Until(static () => !LoadScreen.IsClear);
        Press(1, B, B, B);
        Hands.Type(Key.Enter);
        Assert.Equal(("-RR", "Local"), (Slots, Page));
    }
}
