/*
 * Checks scene components that show or hide things according to the mode, the moment of a round,
 * or a pause. The first test registers a stage of its own around the arena and compares the names
 * of what is left showing. The second puts a score label into the pitch while it loads, then
 * scores and pauses.
 */
using KZ.Content;
using KZ.Game.Tool;
using KZ.Gamemodes;
using KZ.UI;
using KZ.UI.Menu;
using static KZ.Game.GameManagerNew;

namespace Tests.game.rules;

public sealed class SceneSwitchTests : PitchTest
{
    [Theory]
    [InlineData(GameModeEnum.Melee, "local remote server")]
    [InlineData(GameModeEnum.CrewMelee, "kept remote")]
    public void A_stage_switches_things_by_its_mode_and_at_the_moments_of_a_round(GameModeEnum mode, string left)
    {
        GameObject things = null!;
        new StageRow("Switches", () =>
        {
            Arena.Row.Build();
            // Thing parents its objects to this one, so it has to exist before the first call.
            things = new GameObject("Things");
            Thing("kept").Add<DisableByGamemode>().ActiveModes = GameModeEnum.CrewMelee | GameModeEnum.Waves;
            things.Add<GamemodeEnabled>(off =>
            {
                // With _enableItems off, the needed mode switches items off: in CrewMelee "server"
                // and "local" go, while "remote" stays in this local game. In Melee all three stay
                // and "kept" goes instead.
                off._enableItems = false;
                off._neededMode = GameModeEnum.CrewMelee;
                off._serverSide = [Thing("server")];
                off._clientLocalSide = [Thing("local")];
                off._clientOnlineSide = [Thing("remote")];
            });
            things.Add<GameRoundEventEnabled>()._disabled = [Thing("gate")];
            things.Add<GameRoundEventEnabled>(end =>
                (end._OnEvent, end._enabled) = (GameRoundEventEnabled.Event.End, [Thing("cup", on: false)]));
        }).Register();
        Play("Switches", mode, players: 2);
        Assert.Equal(left, Shown());
        // In Melee the component must hide its object again when it is switched on from outside,
        // since "kept" is missing from the list expected later.
        Find.First<DisableByGamemode>(inactive: true)!.GameObject.SetActive(true);
        Kill(1);
        UntilState(GameState.DisplayingScores);
        Assert.Equal("cup " + left, Shown());

        GameObject Thing(string name, bool on = true)
        {
            var thing = new GameObject(name, things.Transform);
            thing.SetActive(on);
            return thing;
        }

        // Skip(1) drops the parent itself, and sorting frees the text from the order of creation,
        // so "cup" comes first.
        string Shown() => string.Join(' ', things.GetAllInChildren<Transform>().Skip(1).Select(static thing => thing.Name).Order());
    }

    [Fact]
    public void A_score_display_follows_its_crew_and_hides_in_the_pause()
    {
        Label number = null!;
        // The handler is attached before KickOff because the label has to be made inside the pitch
        // scene as that loads.
        Scenes.Loaded += (scene, _) =>
        {
            if (scene.Name != Pitch.Key) return;
            number = MenuKit.Label(RectArea.Create("Board"), "?", 20);
            number.GameObject.Add<ScoreDisplay>(static display => display.crewID = 1);
        };
        KickOff([0, 1]);
        ScoreAgainst(0);
        Assert.Equal(("1", Records[1].PrimaryColor, true), (number.Text, number.Colour, number.GameObject.Active));
        PauseManager.Instance!.SetPaused(true);
        Assert.False(number.GameObject.Active);
        PauseManager.Instance.SetPaused(false);
        Assert.True(number.GameObject.Active);
    }
}
