using KZ.App;
using KZ.Content;
using KZ.Core;
using KZ.Game;
using KZ.Gamemodes;
using KZ.UI.Menu;
using Voriz;

namespace Tests.game.ui;

/// <summary>The whole game in English, with the keyboard as player 0 and a pad as player 1.</summary>
public abstract class MatchScreenTest : GameTest
{
    protected MatchScreenTest() : base(GameStart.WithoutMenu("-headless"), boot: false)
    {
        Hands = new Hands();
        Until(static () => GameStart.Done);
        Languages.Selected = Languages.Find("en");
    }

    protected Hands Hands { get; }

    protected static PauseManager Pause => PauseManager.Instance!;
    protected static GameManagerNew.GameState? State => GameManagerNew.Instance.Live()?.CurrentState;

    /// <summary>Starts a melee and steps until its round runs.</summary>
    protected static void Melee(int players = 2, int seconds = 300)
    {
        LocalGame.EnterMany(players);
        LocalGame.Start(Arena.Key, GameModeEnum.Melee, seconds: seconds);
        UntilRound();
    }

    protected static Actor Bruiser(int player) => Actor.CachedActors.Single(actor => actor.playerControllerId == player);

    protected static void KnockOut(int player) => Bruiser(player).statusHandeler.TryKill(true);

    protected static void Leave()
    {
        Pause.OnReturnToMenu();
        UntilMenu();
    }

    protected static void UntilMenu() => Until(static () => Scenes.Active.Name == Global.MENU_SCENE_NAME && LoadScreen.IsClear);

    /// <summary>The texts that a player can see on canvases of some order.</summary>
    protected static List<string> Seen(int sortingOrder) =>
    [
        .. Label.All.Where(label => label.Text != "" && label.Area!.Canvas.Live() is { Enabled: true } canvas && canvas.SortingOrder == sortingOrder)
            .SelectMany(static label => label.Lines),
    ];
}
