/*
 * Tests how bruisers, rafts and crates behave in the tub's water: splashing, swimming, climbing
 * out, drifting and sinking. Begin starts the match, and things that a test needs are added by the
 * recipe passed to it, so the variables they fill are usable only after it returns. The tests then
 * place bodies, let time pass and read heights and states. ClimbsOut plays the inputs of a whole
 * climb.
 */
using KZ.Content;
using KZ.Show;
using Voriz;

namespace Tests.game.physics;

public sealed class WaterTests : TubTest
{
    static Liquid Bath => Find.First<Liquid>()!;
    static float Head => First.bodyHandeler.Head.Position.Y;

    [Fact]
    public void A_bruiser_falls_in_with_one_splash_treads_water_and_crawls()
    {
        Begin();
        var (splashes, changes) = (0, 0);
        Bath.Splashed += _ => splashes++;
        First.Put(new Vector3(-4, 2, -1), Vector3.UnitX);
        Seconds(5);
        Assert.Equal((1, Actor.ActorState.Swim), (splashes, First.actorState));
        Assert.InRange(Head, 0.05f, 0.4f);

        // Counted from here on, so the change to swimming on falling in isn't included.
        Actor.OnActorStateChangedServer += (_, _, _) => changes++;
        First.Steer(Vector3.UnitX);
        Seconds(2);
        // Two seconds of crawling come first, to gather speed. The distance over the next three,
        // divided by 3, is the speed.
        var from = First.bodyHandeler.Chest.Position.X;
        Seconds(3);
        Assert.InRange((First.bodyHandeler.Chest.Position.X - from) / 3, 0.7f, 1.5f);
        Assert.Equal((0, 1), (changes, splashes));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_swimmer_grabs_a_rim_or_a_floe_and_climbs_out(bool ontoFloe)
    {
        Body? floe = null;
        Begin(more: stage => floe = ontoFloe ? stage.Floe(new Vector3(2, -0.5f, 0)) : null);
        var climbed = 0;
        for (var attempt = 0; attempt < 6; attempt++)
        {
            // Put back before each attempt, because the last climb may have pushed it. Without a
            // floe this does nothing.
            floe.Live()?.Teleport(new Vector3(2, 0, 0), Quaternion.Identity);
            // The six attempts start at different places along the edge, from -0.8 to 0.7 in steps
            // of 0.3.
            First.Put(new Vector3(ontoFloe ? -1.5f : 4, -1, attempt * 0.3f - 0.8f), Vector3.UnitX);
            Seconds(4);
            if (ClimbsOut(First, Vector3.UnitX)) climbed++;
        }
        // One failed climb in six is allowed.
        Assert.InRange(climbed, 5, 6);
    }

    [Fact]
    public void Who_falls_in_with_a_toy_in_hand_swims()
    {
        Body crate = null!;
        Begin(more: _ => crate = Toys.Crate().Get<Body>()!);
        First.Put(new Vector3(-2, 2, 0), Vector3.UnitX);
        crate.Teleport(First.bodyHandeler.RightHand.Position + Vector3.UnitX * 0.4f, Quaternion.Identity);
        // Held and not released, so the crate should still be in his hand four seconds after the
        // grab.
        First.inputHandler!.SetDigitalInput("RightGrab", true);
        Until(() => First.bodyHandeler.rightGrabRigidbody == crate, 4);
        Seconds(4);
        Assert.Equal((crate, Actor.ActorState.Swim), (First.bodyHandeler.rightGrabRigidbody, First.actorState));
        Assert.InRange(Head, -0.3f, 0.5f);
    }

    [Fact]
    public void A_knocked_out_bruiser_drifts_and_one_without_buoyancy_sinks_but_knows_its_liquid()
    {
        Begin();
        Seconds(4);
        First.Put(new Vector3(0, -1, -1));
        // Set before the blow, so that he doesn't wake during the 7.5 seconds that follow.
        First.statusHandeler.SetMaxUnconsciousTime(30);
        First.statusHandeler.healthDamage += 60;
        Seconds(6);
        Assert.Equal(Actor.ActorState.Unconscious, First.actorState);
        Assert.InRange(Head, -0.3f, 0.4f);

        foreach (var part in First.bodyHandeler.MovingParts) part.PartBuoyancy!.IsEnabled = false;
        Seconds(1.5);
        Assert.True(Head < -2);
        // With buoyancy switched off the head sinks, but it must still know which liquid it is in.
        Assert.Same(Bath, First.bodyHandeler.Head.PartBuoyancy!.currentLiquid);
    }

    [Fact]
    public void A_raft_rights_itself_and_carries_a_bruiser_while_a_tin_sinks()
    {
        Body raft = null!, tin = null!;
        Begin(more: stage => (raft, tin) = (stage.Raft(Vector3.Zero), stage.Tin(new Vector3(4, 0, 0))));
        raft.Teleport(Vector3.Zero, Maths.FromEuler(0, 0, 60));
        Seconds(8);
        // The absolute value also accepts a raft that has come to rest upside down.
        Assert.True(MathF.Abs(raft.Transform.Up.Y) > 0.99f);
        var empty = raft.Position.Y;

        First.Put(raft.Position + Vector3.UnitY * 0.3f);
        Seconds(6);
        Assert.Equal(Actor.ActorState.Stand, First.actorState);
        // The raft must sink a little under his weight, by 0.02 to 0.15 from its empty height.
        Assert.InRange(empty - raft.Position.Y, 0.02f, 0.15f);
        Assert.True(tin.Position.Y < 0.5f - Tub.Depth);
    }

    [Fact]
    public void A_body_in_two_liquids_floats_once_on_the_higher_and_is_dry_when_they_are_gone()
    {
        GameObject crate = null!;
        Liquid higher = null!;
        Begin(more: _ =>
        {
            higher = Water.Fill("Flood", new Vector3(0, 1, 0), new Vector3(6, 4, 6));
            (crate = Toys.Crate()).Transform.Position = new Vector3(0, -0.5f, 0);
        });
        Seconds(10);
        Assert.Same(higher, crate.Get<SimpleBuoyancy>()!.Liquid);
        // The flood was laid at a height of 1, and the crate must settle there although it began
        // in both liquids.
        Assert.InRange(crate.Transform.Position.Y, 0.9f, 1.1f);

        foreach (var liquid in Find.All<Liquid>()) liquid.GameObject.Destroy();
        Assert.Null(crate.Get<SimpleBuoyancy>()!.Liquid);
    }

    /// <summary>As at any ledge: both hands out, up with the arms, and off with a second press.</summary>
    static bool ClimbsOut(Actor swimmer, Vector3 way)
    {
        var rig = swimmer.bodyHandeler;
        swimmer.Steer(way);
        // A second try is made only if the first has failed.
        for (var attempt = 0; attempt < 2 && !IsOut(); attempt++)
        {
            Hands(true);
            // The result is not used: if he doesn't reach the climb in time, the jumps are pressed
            // all the same.
            KZ.App.GameStart.StepUntil(() => swimmer.actorState == Actor.ActorState.Climb, 4);
            Seconds(0.3);
            Tap(swimmer, "Jump", 0.6);
            Tap(swimmer, "DoubleJump");
            Seconds(0.4);
            Hands(false);
            KZ.App.GameStart.StepUntil(IsOut, 1);
        }
        swimmer.Steer(default);
        return IsOut();

        // Ground alone isn't enough, as there may be some lower down. The ball must also be above
        // 0.45.
        bool IsOut() => swimmer.controlHandeler.onGround && rig.Ball.Position.Y > 0.45f;

        void Hands(bool grab)
        {
            swimmer.Press("LeftGrab", grab);
            swimmer.Press("RightGrab", grab);
        }
    }
}
