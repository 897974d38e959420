/*
 * Checks the stair between the two towers, its posts, the bricks that break off and the pilot's
 * way across. Each test starts a match for two and waits for the round. The stair is set off by a
 * bruiser on an inner flight, by a direct call or by the escalation clock. Whether a piece has
 * come loose is read from its joint, its height or its speed.
 */
using KZ.Content;
using KZ.Game.Escalation;
using KZ.Gamemodes;
using KZ.Tour;
using Tests.game.props;
using Tests.game.rules;
using Voriz;
using static KZ.Content.Towers;

namespace Tests.content.towers;

public sealed class TowersTests : MatchTest
{
    static readonly Vector3 OnInnerFlight = new(-2, 10.75f, -1), OnOuterFlight = new(6, 9.25f, -1);

    static SlowDestroyTowersStairwell Stair => Find.First<SlowDestroyTowersStairwell>()!;

    [Fact]
    public void The_stair_falls_in_its_order_and_only_once_an_inner_flight_is_entered()
    {
        Begin();
        var (stair, flights) = (Stair, Named("Flight"));
        Bruiser(0).Put(OnOuterFlight);
        Seconds(5);
        Assert.False(stair.hasTriggered);

        Bruiser(0).Put(OnInnerFlight);
        Until(() => stair.hasTriggered, 1);
        // The bruiser leaves the flight at once; the stair must go on falling without him.
        Bruiser(0).Put(new(-4.5f, Tall, 3.5f));
        var (began, due) = (Clock.Now, 0f);
        // The numbers are the flights in the order they fall. Each delay counts from the fall
        // before it, so the times due add up: flight 2 falls at delayA + delayB.
        foreach (var (number, delay) in ((int, float)[])[(1, stair.delayA), (2, stair.delayB), (0, stair.delayC), (3, stair.delayD)])
        {
            Until(() => flights[number].Get<Joint>() == null, 12);
            Assert.InRange(Clock.Now - began - (due += delay), -0.1, 0.2);
        }
        Seconds(3);
        Assert.All(flights, static flight => Assert.True(flight.Position.Y < 4));
        Assert.Contains(stair.otherJoints, static post => post == null);
    }

    [Fact]
    public void In_koth_the_stair_stays()
    {
        Begin(GameModeEnum.KingOfTheHill);
        Bruiser(0).Put(OnInnerFlight);
        // The same place sets the stair off within a second in the other mode, so 13 s without a
        // fall show that it is held.
        Seconds(13);
        Assert.All(Named("Flight"), static flight => Assert.True(flight.Position.Y > 8));
    }

    [Fact]
    public void The_posts_have_strengths_of_their_own_in_the_round()
    {
        Begin();
        Assert.All(Stair.otherJoints, static post => Assert.InRange(post!.BreakForce, 6_000, 12_000));
        // Eight different values mean that each of the eight posts draws its own strength.
        Assert.Equal(8, Stair.otherJoints.Select(static post => post!.BreakTorque).Distinct().Count());
    }

    [Fact]
    public void The_clock_takes_the_stair_and_every_brick_clean_away()
    {
        Begin();
        var clock = Find.First<EscalationManager>()!;
        Bruiser(0).Put(new(4.5f, Low, 2));
        Bruiser(1).Put(new(4.5f, Low, 5));
        Until(() => clock.EscalationTimeRemaining < 5, clock.EscalationDuration);
        Assert.All(Named("Far brick").Concat(Named("Flight")), static piece => Assert.Null(piece.Get<Joint>().Live()));
        // Index keeps each brick's number, so this says that only brick 4 is still up and the
        // others have fallen.
        Assert.Equal([4], Named("Top brick").Index().Where(static brick => brick.Item.Position.Y > 5).Select(static brick => brick.Index));
        Until(static () => Actor.CachedActors.All(static actor => actor.actorState == Actor.ActorState.Dead), 16);
    }

    [Fact]
    public void A_brick_is_pushed_only_by_its_first_break()
    {
        Begin();
        var brick = Named("Top brick")[4];
        var shot = brick.Get<RandomBreak>()!;
        shot.Break(2);
        shot.Break(2);
        Seconds(0.1);
        // One break of strength 2 gives at most twice the impulse, and 1.6 leaves room for what is
        // lost in 0.1 s. A second push would go well beyond the upper limit.
        Assert.InRange(brick.Velocity.Z, shot.ImpulseMagnitude * 1.6f, shot.ImpulseMagnitude * 2);
    }

    [Theory]
    [InlineData(4.5f, Low, -4.5f, Tall)]
    [InlineData(-4.5f, Tall, 4.5f, Low)]
    public void Without_the_stair_a_pilot_still_gets_onto_the_other_tower(float fromX, float fromY, float toX, float toY)
    {
        Begin();
        var start = new Vector3(fromX, fromY, 3.5f);
        Bruiser(0).Put(start);
        Bruiser(1).Put(new(toX, toY, 3.5f));
        Stair.BreakStairs();
        // The crossing is tried only after the last break, so the pilot cannot use a flight that
        // still hangs.
        Until(static () => Stair.lastBreakHappend, 27);
        Seconds(2);
        Pilots.Board(Bruiser(0));
        // On the low tower it first waits for the other to come down. If it slips, it tries again.
        Until(() =>
        {
            if (Pilot.PlaceOf(Bruiser(0)).Y < 7) Bruiser(0).Put(start);
            // The sign mirrors x, so one test serves both directions: for a goal at -4.5, an x of
            // -3 becomes 3 and passes.
            return Pilot.PlaceOf(Bruiser(0)) is var at && at.X * MathF.Sign(toX) > 2 && at.Y > toY;
        }, 75);
    }

    /// <summary>
    /// The pieces come in the order in which Find.All returns them, and the tests pick flights and
    /// bricks by that index.
    /// </summary>
    static List<Body> Named(string name) => Find.All<Body>().FindAll(body => body.Name == name);

    void Begin(GameModeEnum mode = GameModeEnum.Melee)
    {
        Play(Towers.Key, mode, players: 2);
        UntilRound();
        Seconds(0.2);
    }
}
