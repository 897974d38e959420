using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using Voriz;

namespace Tests.game.menus;

public sealed class FootballFromMenuTests : LocalTest
{
    [Fact]
    public void One_pad_starts_a_match_with_bots_kicks_in_it_and_leaves_no_bot_behind()
    {
        AtLocal(ready: 1);
        Choose(GameModeEnum.Football);
        Modes.OnStartGame();
        Until(static () => KZFutbolBots.Modo is { BallInPlay: true }, 60);
        Assert.Equal((Pitch.Key, 8), (Scenes.Active.Name, Actor.CachedActors.Count));

        Press(1, GamepadButton.West);
        Until(static () => KZFutbolBots.Humano!.controlHandeler is { leftKick: true } or { rightKick: true }, 0.3);

        BackToLocal();
        Assert.False(KZFutbolBots.Activo);
        Assert.Single(Joined);
    }
}
