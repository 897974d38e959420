using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using KZ.UI.Menu;
using Voriz;
using static KZ.Game.GameManagerNew;

namespace Tests.game.menus;

/// <summary>Each mode as its players meet it: from the title, with pads.</summary>
public sealed class EveryModeTests : LocalTest
{
    public static IEnumerable<object[]> Games =>
        from mode in Enum.GetValues<GameModeEnum>().Except([GameModeEnum.Lobby, GameModeEnum.Waves])
        from players in Enumerable.Range(1, 2)
        select new object[] { mode, players };

    static Actor? Own => KZNetUtils.GetAllBruisers(onlyAlive: true, onlyPlayers: true)
        .Find(static record => record.ControllerId == 1) is { } own ? KZNetUtils.GetActor(own) : null;

    [Theory]
    [MemberData(nameof(Games))]
    public void A_pad_steers_its_bruiser_after_a_restart_at_the_start_and_one_in_the_round(GameModeEnum mode, int players)
    {
        AtLocal(players, players);
        Choose(mode);
        // Where nobody walks into a gap or under a train.
        Modes.mapSetup.KZSeleccionar(KZ.Content.Arena.Key);
        Modes.OnStartGame();
        Until(static () => Instance is { CurrentState: GameState.PreStartCountdown or GameState.Active } && LoadScreen.IsClear, 60);
        for (var restarts = 0; restarts < 2; restarts++)
        {
            RestartFromThePause();
            Walks();
        }
        if (!GameModes.Of(mode).IsElimination && mode != GameModeEnum.Football)
        {
            Own!.statusHandeler.TryKill(true);
            Until(static () => Own == null);
            Walks();
        }
        BackToLocal();
    }

    void RestartFromThePause()
    {
        var before = Instance!.ActiveGameMode;
        Press(1, GamepadButton.Start);
        Seconds(1.2);
        Assert.True(PauseManager.IsPaused);
        Press(1, GamepadButton.DpadDown, A);
        Until(() => Instance.ActiveGameMode != before);
        UntilRound();
    }

    void Walks()
    {
        Until(static () => Own != null && Instance!.ActiveGameMode is not GameMode_Football { BallInPlay: false }, 30);
        Seconds(0.5);
        var from = Own!.bodyHandeler.Hips.Position.X;
        var way = from > 0 ? -1 : 1;
        Pad(1).Queue(new GamepadState { LeftStick = Vector2.UnitX * way });
        Until(() => (Own!.bodyHandeler.Hips.Position.X - from) * way > 0.8f, 3);
        Pad(1).Queue(default);
    }
}
