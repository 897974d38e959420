/*
 * Starts a local match and brings up the single overlay that "-page" names. Launch enters the
 * crews and picks a mode and a length to suit the page. Build runs the coroutine Arrive, which
 * waits for the match to get far enough, sets the overlay off and only then sets arrived, the flag
 * that Ready hands on. The options are read from the command line each time they are used, so
 * Launch and Arrive go by the same values.
 */
using KZ.Content;
using KZ.Core;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Input;
using KZ.Networking.Messaging.Messages;
using KZ.Networking.Utils;
using KZ.UI.Menu;
using Voriz;
using static KZ.Game.GameManagerNew;

namespace KZ.Show;

/// <summary>Shows each overlay of a real match, one at a time. "--after" counts from the moment at which it comes up.</summary>
public sealed class ScreensScene : GameScene
{
    bool arrived;

    public override string Name => "screens";
    public override string Stage => Arena.Key;
    public override bool Ready => arrived;

    public override string Shows =>
        "-page countdown|timer|strip|names|world|winner|stars|pause|message or a dialog's, -crews N, -wins N, -language CODE";

    static string Page => Option("-page", "countdown");
    static int Crews => int.Parse(Option("-crews", "4"));
    static int Wins => int.Parse(Option("-wins", "5"));
    /// <summary>
    /// Null as long as no match is live, which equals no GameState, so a wait for Active simply
    /// goes on.
    /// </summary>
    static GameState? State => GameManagerNew.Instance.Live()?.CurrentState;

    public override void Build() => Global.Instance.Run(Arrive());

    /// <summary>Plugs in a pad of its own that holds the button for the names.</summary>
    public static void AskForNames()
    {
        var pad = InputDevices.Plug(new Gamepad("names"));
        EngineInputSystemManager.Instance.AddDevice(pad, 8, clearOld: false);
        pad.Queue(new GamepadState { LeftTrigger = 1 });
    }

    protected override void Launch(string stage)
    {
        LocalGame.EnterMany(Crews);
        // "timer" and "strip" have no step of their own in Arrive; they rest on the mode and the
        // 13 seconds chosen here.
        LocalGame.Start(stage, Page == "strip" ? GameModeEnum.BigFight : GameModeEnum.Melee, Wins, seconds: Page is "timer" or "strip" ? 13 : 300);
    }

    static string Option(string key, string otherwise) =>
        CommandLineParser.Instance.KeyExists(key) ? CommandLineParser.Instance.GetValueForKey(key) : otherwise;

    IEnumerator<Wait> Arrive()
    {
        if (arrived) yield break;
        Languages.Selected = Languages.ForSystem(Option("-language", "en"));
        // The countdown is caught by its text, as it would be over once the match is Active.
        yield return Wait.Until(static () => Page == "countdown" ? Find.First<DegradingTextMessage>() != null : State == GameState.Active);
        if (Page != "countdown") yield return 1.2f;
        switch (Page)
        {
            case "countdown" or "timer" or "strip": break;
            case "names": AskForNames(); break;
            case "pause": PauseManager.Instance!.SetPaused(true); break;
            case "message": PauseManager.Instance!.ShowMessage("CONTROLLER_DISCONNECTED"); break;
            case "winner" or "stars": yield return Wait.For(EndRound()); break;
            case "world": WorldMessage(); break;
            default: DialogScene.Open(Page); break;
        }
        arrived = true;
    }

    /// <summary>
    /// Needs at least one actor: the text hangs one unit above the head of the first.
    /// </summary>
    static void WorldMessage() => GameModeUtils.Broadcast(Networking.Messaging.MessageCodes.NET_SERVER_TEXT_MESSAGE,
        new NetServerMessage("<NUMBER_0>", Actor.CachedActors[0].bodyHandeler.Head.Position + Vector3.UnitY, 3));

    // As if some rounds had been played, which the coin screen has shown.
    static IEnumerator<Wait> EndRound()
    {
        // Keeps each score below Wins - 1: with 5 wins, crews 0 to 3 get 1, 0, 3 and 2. Math.Max
        // avoids a remainder by zero when Wins is 1.
        foreach (var crew in KZNetUtils.GetActiveCrewIDs()) KZNetUtils.SetCrewPlaylistScore(crew, (crew * 3 + 1) % Math.Max(Wins - 1, 1));
        Networking.Components.Client.KZClientPostroundScoreHandler.Instance!.SetupCoinScreen();
        // Crew 1 alone is spared and so wins the round. ToList takes a copy, so the loop holds
        // even if a kill changes CachedActors.
        foreach (var loser in Actor.CachedActors.Where(static actor => actor.crewID != 1).ToList()) loser.statusHandeler.TryKill(true);
        yield return Wait.Until(static () =>
            Page == "winner" ? Find.First<DegradingTextMessage>() != null : Global.Instance.CoinScreenHandler!.CoinScreenActive);
    }
}
