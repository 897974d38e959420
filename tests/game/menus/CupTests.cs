using KZ.Config;
using KZ.Content;
using KZ.Core;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.UI;
using Skein.Contexts;
using Voriz;

namespace Tests.game.menus;

public sealed class CupTests : LocalTest
{
    static PlaylistMenuConfig Config => BuiltIn.Get<PlaylistMenuConfig>(PlaylistMenuConfig.ResourcePath)!;
    static string Cards => string.Join(' ', Find.All<PlaylistElementDataHolder>().Select(static card => card.RotationCupName).Order());

    void OpenCups() => Press(1, GamepadButton.DpadRight, A);

    [Fact]
    public void Every_cup_starts_its_first_stage_with_crews_that_fit_its_mode()
    {
        AtLocal(2);
        var kinds = Config.playlistsByMode;
        foreach (var (kind, cup) in kinds.SelectMany(static (cups, kind) => cups.playlistNames.Select((_, cup) => (kind, cup))))
        {
            KZOleadasInfinitas.Activo = true;
            Press(1, A);
            OpenCups();
            Press(1, [.. Enumerable.Repeat(GamepadButton.DpadRight, kind), GamepadButton.DpadDown, .. Enumerable.Repeat(GamepadButton.DpadRight, cup), A]);
            Until(static () => !LoadScreen.IsClear);
            var crews = NetMemberContext.GetPlayers<NetBruiser>().Select(static player => player!.CrewId).Order();
            Assert.Equal(kinds[kind].type switch
            {
                PlayListType.Football => [0, 1],
                PlayListType.Waves => [0, 0],
                _ => Joined.Select(static player => player.ColourIndex).Order().ToArray(),
            }, crews);
            UntilRound(60);
            var rotation = KZConfigLoader.LoadRotationConfig(kinds[kind].playlistNames[cup], false)!;
            Assert.Equal((rotation.GameConfigs![0].Map, false), (Scenes.Active.Name, KZOleadasInfinitas.Activo));
            BackToLocal();
            Press(2, A);
        }
    }

    [Theory]
    [InlineData(PlayListType.Survival, 3)]
    [InlineData(PlayListType.Football, 2)]
    [InlineData(PlayListType.Waves, 1)]
    public void A_cup_is_played_to_its_last_win_and_leads_back_to_the_page(PlayListType kind, int stages)
    {
        AtLocal(2, ready: 1);
        OpenCups();
        Press(1, [.. Enumerable.Repeat(GamepadButton.DpadRight, (int)kind), GamepadButton.DpadDown, A]);
        for (var stage = 0; stage < stages; stage++)
        {
            UntilRound(60);
            if (kind == PlayListType.Survival) Actor.CachedActors.MinBy(static bruiser => bruiser.crewID)!.actorState = Actor.ActorState.Dead;
            if (kind == PlayListType.Football) global::Football.Current!.Get<Body>()!.Position = new Vector3(Pitch.HalfLength + 1, 1, 0);
            // Each wave is a round of its own on the same stage.
            Until(() =>
            {
                foreach (var enemy in Actor.CachedActors.FindAll(static bruiser => bruiser.IsAI)) enemy.actorState = Actor.ActorState.Dead;
                return kind == PlayListType.Waves
                    ? GameManagerNew.Instance == null
                    : GameManagerNew.Instance!.CurrentState != GameManagerNew.GameState.Active;
            }, 200);
        }
        UntilPage("Local");
    }

    [Fact]
    public void Kinds_wrap_cards_are_reused_and_the_selected_one_slides_into_view()
    {
        AtLocal(1, ready: 1);
        Config.playlistsByMode = [new() { playlistNames = ["broth", "clouds", "broth"] }, new() { type = PlayListType.Waves, playlistNames = ["clouds"] }];
        OpenCups();
        Press(1, GamepadButton.DpadLeft);
        Assert.Equal("clouds", Cards);
        Press(1, GamepadButton.DpadRight, GamepadButton.DpadDown, GamepadButton.DpadRight, GamepadButton.DpadRight);
        Assert.Equal(3, Find.All<PlaylistElementDataHolder>(inactive: true).Count(static card => card.Transform.Parent != null));
        Seconds(1);
        var (card, box) = (Hands.OnScreen(EventSystem.Current!.Selected!.Transform), Hands.OnScreen(Find.First<Clip>()!));
        Assert.True(box.Contains(card.Min) && box.Contains(card.Max));
        Press(1, GamepadButton.DpadDown, A);
        Assert.Equal("StartGame", Selected);
    }

    [Fact]
    public void Taking_ready_back_returns_to_the_set_up_as_it_was()
    {
        AtLocal(1, ready: 1);
        Choose(GameModeEnum.CrewMelee);
        OpenCups();
        Press(1, B);
        Assert.Equal(("", GameModeEnum.CrewMelee, 4, true), (Cards, Modes.CurrentGamemode, Players.MaxTeam, Modes.ActiveAndEnabled));
    }

    [Theory]
    [InlineData("{ no")]
    [InlineData("{}")]
    [InlineData("""{"GameConfigs":[{"Map":"Moon","Mode":"melee"}]}""")]
    public void A_damaged_cup_writes_one_line_and_cannot_be_started(string file)
    {
        Expect("Couldn't find config with name: damaged");
        Expect("UI_CUP_DAMAGED");
        AtLocal(1, ready: 1);
        BuiltIn.Register(KZConfigLoader.RotationFolder + "damaged", () => new TextAsset(file));
        Config.playlistsByMode = [new() { playlistNames = ["damaged"] }];
        OpenCups();
        Press(1, GamepadButton.DpadRight, GamepadButton.DpadDown, A);
        Assert.False(Counting);
        Assert.NotEmpty(NotificationTicker.Instance!.tickerText.Text);
        Assert.Single(Complaints, static line => line.Contains("damaged"));
    }
}
