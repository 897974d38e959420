using KZ.Content;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using Voriz;

namespace Tests.game.session;

public sealed class DroppedRivalTests : GameTest
{
    readonly Keyboard keyboard = new();
    readonly Mouse mouse = new();

    public DroppedRivalTests() => Pair(keyboard, mouse);

    [Theory]
    [InlineData(Elevators.Key)]
    [InlineData(Gondola.Key)]
    [InlineData(BigWheel.Key)]
    [InlineData(Trucks.Key)]
    [InlineData(CircusTrain.Key)]
    [InlineData(Buoy.Key)]
    public void A_rival_comes_down_beside_the_player_where_the_mouse_points_at_no_floor(string stage)
    {
        Play(stage, GameModeEnum.Melee, players: 1);
        mouse.Queue(new Vector2(0, Window.Height)); // the sky
        var player = Actor.CachedActors.Single();
        foreach (var key in (Key[])[Key.Digit1, Key.Digit2])
        {
            var rival = Drop(key);
            var away = player.bodyHandeler.Hips.Position - rival.bodyHandeler.Hips.Position;
            Assert.InRange((away with { Y = 0 }).Length(), 1.5f, 3.5f);
            Seconds(2);
            Assert.NotEqual(Actor.ActorState.Dead, rival.actorState);
            rival.GameObject.Destroy();
        }
    }

    [Fact]
    public void A_rival_never_wears_a_players_colour()
    {
        Play(players: 8);
        for (var i = 0; i < 4; i++)
        {
            var rival = Drop(Key.Digit1);
            Seconds(1);
            Assert.DoesNotContain(rival.primaryColor, KZNetUtils.GetAllBruisers().Select(static player => player.PrimaryColor));
        }
    }

    Actor Drop(Key key)
    {
        keyboard.Queue(key);
        Steps(1);
        keyboard.Queue();
        Steps(3);
        return Actor.CachedActors[^1];
    }
}
