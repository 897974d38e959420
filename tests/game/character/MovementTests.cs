using Voriz;

namespace Tests.Character;

public class MovementTests : BruiserTest
{
    [Fact]
    public void Stands_still_until_it_sits_down()
    {
        var bruiser = Bruiser();
        var hips = bruiser.bodyHandeler.Hips;
        for (var second = 0; second < 60; second++)
        {
            Seconds(1);
            var sits = bruiser.actorState == Actor.ActorState.Idle;
            Assert.True((hips.Position with { Y = 0 }).Length() < (sits ? 1 : 0.2f), $"wandered off after {second} s");
            Assert.True(sits || hips.Up.Y > 0.95f, $"leans after {second} s");
        }
        Assert.Equal(Actor.ActorState.Idle, bruiser.actorState);
    }

    [Fact]
    public void Walks_sprints_and_jumps_as_the_game_was_tuned()
    {
        var bruiser = Bruiser();
        var body = bruiser.bodyHandeler;

        bruiser.inputHandler!.SetDigitalInput("Jump", true);
        Steps(3);
        bruiser.inputHandler.SetDigitalInput("Jump", false);
        var (top, steps) = (0f, 0);
        do
        {
            Steps(1);
            top = Math.Max(top, body.Hips.Position.Y - 0.6f);
        }
        while (++steps < 10 || !bruiser.controlHandeler.onGround);
        Assert.InRange(top, 0.65f, 1);
        Assert.InRange(steps * 0.02f, 0.6f, 0.8f);

        Steer(bruiser, 0, 1);
        Seconds(1);
        Assert.InRange(Speed(bruiser), 2.7f, 3.7f);
        Assert.Equal(Actor.ActorState.Run, bruiser.actorState);
        bruiser.inputHandler.SetDigitalInput("Run", true);
        Seconds(1);
        Assert.InRange(Speed(bruiser), 3.5f, 4.8f);
        Assert.True(body.Chest.Up.Y > 0.8f);
    }
}
