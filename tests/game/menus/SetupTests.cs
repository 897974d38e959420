/*
 * Drives the set-up page of local play through pad presses and direct calls on Modes, and checks
 * the modes offered, the score row, the texts and the game that a start produces. Tests that must
 * know which modes there are use Offering, which swaps the list of stages before the page opens;
 * the others come in through AtLocal. Frames have to run between an input and a look at texts or
 * actors, which Condition and Worn see to themselves.
 */
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Menu;
using KZ.Platform.Lobby;
using KZ.UI;
using Tests.game.ui;
using Voriz;
using static KZ.Gamemodes.GameModeEnum;
using PlayerState = KZ.UI.Bruisers.BruiserUtils.PlayerState;

namespace Tests.game.menus;

public sealed class SetupTests : LocalTest
{
    /// <summary>Opens the page with one ready player, on a game whose only stages are the arena with these modes, once each.</summary>
    void Offering(params GameModeEnum[] stages)
    {
        // The list is replaced while the title still shows, so that the page opens on it. Each
        // argument becomes one entry for the arena: Offering(Melee | Waves) gives a single stage
        // with two modes, Offering() gives none.
        AtTitle();
        KZ.Core.Loading.KZCustomMaps.Instance!.maps.Clear();
        Offer.Maps.AvailableMaps = [.. stages.Select(static modes => new ModeMapStatus(Arena.Key, true) { AllowedModesLocal = modes })];
        Press(1, A, A);
        UntilPage("Local");
    }

    [Theory]
    [InlineData(null, "melee crew koth ctf football rumble bigfight")]
    [InlineData(1, "melee crew koth ctf football rumble bigfight")]
    [InlineData(0, "melee crew football")]
    public void The_extra_modes_follow_the_preference(int? stored, string offered)
    {
        // Null leaves the preference untouched and expects the same row as 1. The extra modes
        // follow the preference, not the stage: with 0 king of the hill is gone although the stage
        // allows it, with 1 capture the flag is there although the stage does not.
        if (stored is { } value)
        {
            KZExtraModes.Enabled = value == 1;
            Restart();
        }
        Offering(Melee | CrewMelee | KingOfTheHill, GameModeEnum.Football);
        Press(1, GamepadButton.DpadDown);
        var seen = new List<string>();
        // The mode is noted before the step, and the row has to wrap: the walk ends only on coming
        // back to melee.
        do
        {
            seen.Add(GameModeHelpers.GetGameModeID(Modes.CurrentGamemode));
            Press(1, GamepadButton.DpadRight);
        }
        while (Modes.CurrentGamemode != Melee);
        Assert.Equal(offered, string.Join(' ', seen));
    }

    [Fact]
    public void Who_is_alone_hears_that_a_fight_lacks_rivals_until_one_comes_at_another_machine()
    {
        Offering(Melee | Waves);
        Assert.Equal("MENU_START_ALONE", Condition());
        var elsewhere = LobbyManager.Instance!.OnlineBruisers.KZGrupo(1)[0];
        elsewhere.KZAplicarRed(PlayerState.Ready, 0, 0, default, null, false);
        Assert.Equal("GAMEMODE_CONDITION_MELEE", Condition());
        elsewhere.KZAplicarRed(PlayerState.InActive, 0, 0, default, null, false);
        Assert.Equal("MENU_START_ALONE", Condition());
        foreach (var locale in Languages.Available)
        {
            Languages.Selected = locale;
            Frames(2);
            Assert.Empty(TextCheck.Faults(Find.ByName("Set-up")!.Transform));
        }

        string? Condition()
        {
            Frames(2);
            // Single throws unless exactly one text carries such a code, so two conditions shown
            // together fail the test just as none does.
            return Find.All<LocalisedText>().Select(static text => text.Code)
                .Single(static code => code == "MENU_START_ALONE" || code?.StartsWith("GAMEMODE_CONDITION_") == true);
        }
    }

    /// <summary>
    /// place is the index picked in the score row, or -1 for a mode without that row. Where the
    /// picked value ends up depends on the mode: index 4 is 5 wins in melee, index 2 is a score of
    /// 90 in king of the hill but 360 seconds in football, and index 1 is the endless setting in
    /// waves.
    /// </summary>
    [Theory]
    [InlineData(Melee, 4, 0, 5, 0, 300, false)]
    [InlineData(CrewMelee, 7, 4, 8, 0, 300, false)]
    [InlineData(KingOfTheHill, 2, 0, 1, 90, 300, false)]
    [InlineData(Waves, 0, 1, 1, 0, 300, false)]
    [InlineData(Waves, 1, 1, 1, 0, 300, true)]
    [InlineData(CaptureTheFlag, 4, 2, 1, 5, 300, false)]
    [InlineData(GameModeEnum.Football, 2, 2, 1, 0, 360, false)]
    [InlineData(BigFight, 1, 0, 1, 10, 300, false)]
    [InlineData(Rumble, -1, 0, 1, 0, 300, false)]
    [InlineData(Libre, -1, 0, 1, 0, 300, false)]
    public void A_mode_starts_with_what_its_rows_show(GameModeEnum mode, int place, int teams, int wins, int score, int seconds, bool endless)
    {
        Offering(Melee | mode, Melee | mode);
        // Set to the opposite of what is expected, so that the check passes only if the start
        // itself writes it.
        KZOleadasInfinitas.Activo = !endless;
        Choose(mode);
        if (place >= 0) Modes.winsSetup.CurrentIndex = place;
        // Two steps down reach the score row, or the stage row where the mode has no score.
        Press(1, GamepadButton.DpadDown, GamepadButton.DpadDown);
        Assert.Equal(place >= 0 ? "Score" : "Stage", Selected);
        Modes.OnStartGame();

        var rotation = Modes.selectedConfig!;
        Assert.Equal((teams, wins, seconds, endless), (Players.MaxTeam, rotation.Wins, rotation.StageTimeLimit, KZOleadasInfinitas.Activo));
        Assert.True(rotation is { Random: true, GameConfigs.Count: >= 2 });
        Assert.All(rotation.GameConfigs!, entry => Assert.Equal((GameModeHelpers.GetGameModeID(mode), score), (entry.Mode, entry.Score)));
    }

    [Fact]
    public void Every_mode_on_offer_starts_a_round()
    {
        AtLocal(2);
        // Modes without a local stage are left out, as no round could start in them.
        foreach (var mode in Enum.GetValues<GameModeEnum>().Where(static mode => Offer.Maps.GetMapsFor(mode, local: true).Count > 0))
        {
            Choose(mode);
            Press(1, A, A);
            UntilRound(60);
            Assert.Equal(GameModeHelpers.GetGameModeID(mode), Skein.Utils.NetUtils.Model!.GetItem<Skein.Objects.NetString>("GAME_CONFIG_MODE")!.Value);
            BackToLocal();
            Assert.Equal(mode, Modes.CurrentGamemode);
            Press(2, A);
        }
    }

    [Fact]
    public void Two_minutes_of_football_do_not_turn_into_endless_waves()
    {
        Offering(Melee | Waves, GameModeEnum.Football);
        Choose(GameModeEnum.Football);
        // Index 1 means endless in waves, so the place in the row must not be carried over from
        // football.
        Modes.winsSetup.CurrentIndex = 1;
        Choose(Waves);
        Assert.Equal(0, Modes.winsSetup.CurrentIndex);
    }

    [Fact]
    public void The_score_keeps_its_value_where_the_next_mode_has_it_and_wraps()
    {
        Offering(Melee | CrewMelee);
        int After(bool forward)
        {
            Modes.ChangeValue(forward);
            return Modes.winsSetup.CurrentValue;
        }
        // Crew melee has a 3; king of the hill does not and shows 30; back in crew melee 30 is
        // unknown and the row falls to 1. The right click then steps back past the start to the
        // last value, 8.
        Assert.Equal([3, 30, 1], [After(true), After(true), After(false)]);
        Hands.Click(Modes.winsSetup, MouseButtons.Right);
        Assert.Equal("8", Modes.winsSetup.valueText!.Text);
    }

    [Fact]
    public void Who_wears_nothing_is_seen_in_the_teams_kit_wherever_there_are_teams()
    {
        AtLocal(2);
        Press(2, GamepadButton.DpadRight);
        string Worn(GameModeEnum mode)
        {
            Choose(mode);
            Frames(3);
            // Actors are sorted, so their order does not matter. One without items gives an empty
            // text that sorts first, hence the leading space in Bare.
            return string.Join(' ', Actor.CachedActors.Where(static actor => actor.DrawBruiser)
                .Select(static actor => string.Join('+', actor.Costume!.CostumeSaveItemList.Select(static item => item.ItemId)))
                .Order(StringComparer.Ordinal));
        }
        const string Bare = " 1+300+400+500+600", Kit = "1+300+400+500+600 266+192";
        Assert.Equal([Bare, Kit, Kit, Bare], new[] { Melee, CrewMelee, CaptureTheFlag, Waves }.Select(Worn));
    }

    [Fact]
    public void The_crew_prompt_shows_while_somebody_can_choose_a_side()
    {
        AtLocal(2, ready: 1);
        Assert.Equal((true, false), (PromptShows(InputMapActions.Change_Costume_Colour), PromptShows(InputMapActions.Change_Crew)));
        Choose(CaptureTheFlag);
        Assert.True(PromptShows(InputMapActions.Change_Crew));
        Press(2, A);
        Assert.Equal((false, false), (PromptShows(InputMapActions.Change_Costume_Colour), PromptShows(InputMapActions.Change_Crew)));
    }

    [Fact]
    public void Without_a_stage_the_row_stops_and_a_start_is_refused()
    {
        Expect("Maplist is empty");
        Offering();
        Offer.Maps.AvailableMaps.Clear();
        // The page is rebuilt on the emptied list. The step must return although there is no mode
        // to find, and the start must bring a notice instead of a countdown.
        Modes.GenerateUI();
        Modes.ChangeValue(forward: true);
        Press(1, A);
        Assert.False(Counting);
        Assert.NotEmpty(NotificationTicker.Instance!.tickerText.Text);
    }

    [Fact]
    public void Without_a_ready_player_a_start_is_refused()
    {
        AtLocal();
        Modes.OnStartGame();
        Assert.False(Counting);
        Assert.NotEmpty(NotificationTicker.Instance!.tickerText.Text);
        Seconds(5.1);
        Assert.Empty(NotificationTicker.Instance.tickerText.Text);
    }
}
