/*
 * Plays seeded input from the title for Monkey.Seconds seconds and then demands that a match can
 * still be started from wherever that ended. The monkey first finds its way to a match, the main
 * page or the local page; from there a few tries lead on to a match, whose round has to begin.
 * InMatch, the existence of a GameManagerNew, decides whether that has worked.
 */
using KZ.App;
using KZ.Game;
using KZ.Online;
using KZ.UI;
using Tests.game.ui;

namespace Tests.game.menus;

public sealed class TitleMonkeyTests : LocalTest
{
    [Theory]
    [MemberData(nameof(Monkey.Seeds), MemberType = typeof(Monkey))]
    public void From_the_title_any_input_leaves_a_game_in_which_a_match_can_be_started(int seed)
    {
        AtTitle();
        var launches = 0;
        GameManagerNew.OnGameManagerCreated += () => launches++;
        var monkey = new Monkey(Hands, seed, padCount: 8);
        for (var second = 0; second < Monkey.Seconds; second++)
        {
            // Repeated before each second, as a change of page may bring in another quit button,
            // and a click on it would end the application.
            foreach (var button in Find.All<Button>(inactive: true))
                if (button.Name == "Quit" && button.GameObject.Scene == Scenes.Active) button.Clicked.RemoveAll();
            launches = 0;
            monkey.Play(1);
            Assert.InRange(launches, 0, 1);
        }
        Assert.False(Application.Quitting);

        Assert.True(monkey.FindsWayTo(static () => Monkey.GameRuns && KZMenuRed.Shown == KZMenuRed.Pantalla.Cerrada && (InMatch || Page is "Main" or "Local")), $"{Page}: {Monkey.Holds}");
        // A try makes one move, from the main page to the local one or from there to the start, so
        // several are needed.
        for (var tries = 0; tries < 6 && !InMatch; tries++)
        {
            // Out of the cups, or into a slot and ready; then Play or Start.
            if (Page == "Local" && Button("StartGame").Live() is not { IsInteractable: true }) Press(1, Button("StartGame") == null ? B : A);
            if (Button(Page == "Main" ? "Local" : "StartGame").Live() is { IsInteractable: true } button)
            {
                button.Select();
                Press(1, A);
            }
            if (GameStart.StepUntil(static () => InMatch, 8) || !LobbyParts.CountingDown) continue;
            // The countdown waits for whoever has backed out of it.
            foreach (var pad in monkey.Pads.Where(static pad => pad.Present)) Hands.Push(A, pad);
            Hands.Type(Key.Space);
        }
        Assert.True(InMatch, $"{Page}: slots {Slots}, {LobbyIs}, counting {Counting}, selected {Selected}, the pad is {Hands.Pad.User}");
        UntilRound(60);
    }

    static bool InMatch => GameManagerNew.Instance != null;

    static Button? Button(string name) => Find.All<Button>().Find(button => button.Name == name);
}
