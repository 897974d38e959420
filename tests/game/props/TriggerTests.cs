/*
 * Checks triggers and the level tools they set off: limits on who may fire, countdowns, protective
 * zones, jump pads, doors on plates and scripted walks. Most tests either move bruisers through
 * boxes from Volumes or call a tool's Event directly, then let time run. Where a trigger or
 * countdown has to report, a shared Witness component stands at its end and lists the bruisers in
 * the order they came.
 */
using KZ.Achievements;
using KZ.Game.AI;
using KZ.Game.Tool;
using KZ.Game.Tool.ActorEvents;
using Tests.game.character;
using Voriz;
using Wire;

namespace Tests.game.props;

/// <summary>Triggers, their limits, and the tools that respond to them.</summary>
public sealed class TriggerTests : BruiserTest
{
    /// <summary>
    /// Far enough from the bruisers' starting places that none of them touches a box here by
    /// accident.
    /// </summary>
    static readonly Vector3 Spot = new(6, 0, 0);

    /// <summary>
    /// Stands in for a real tool as the target of a trigger.
    /// </summary>
    sealed class Witness : Component, IActorOnTriggerEvent
    {
        public readonly List<Actor> Seen = [];

        public void Event(Actor bruiser) => Seen.Add(bruiser);
    }

    readonly Witness witness;

    public TriggerTests() => witness = new GameObject("Witness").Add<Witness>();

    [Theory]
    [InlineData(OnActorEventBase.TriggerLimits.None, "0012")]
    [InlineData(OnActorEventBase.TriggerLimits.OneTime, "0")]
    [InlineData(OnActorEventBase.TriggerLimits.OncePerCrew, "02")]
    [InlineData(OnActorEventBase.TriggerLimits.OncePerBruiser, "012")]
    [InlineData(OnActorEventBase.TriggerLimits.Behaviour, "2")]
    public void A_trigger_fires_for_those_whom_its_limit_admits(OnActorEventBase.TriggerLimits limit, string fired)
    {
        List<Actor> all = [.. Enumerable.Range(0, 3).Select(i => Bruiser(new(0, 0, 2 * i), settles: 0.1))];
        all[0].crewID = 0;
        all[1].crewID = 0;
        all[2].crewID = 1;
        var volume = Volumes.Box(Spot).GameObject;
        // The checker is added just for the Behaviour row, which expects bruiser 2, the one member
        // of crew 1. Other rows leave the field null.
        var crewOne = limit == OnActorEventBase.TriggerLimits.Behaviour ? volume.Add<TriggerEnterCheckActorChecker>(check => check._needCrew = true) : null;
        volume.Add<OnTriggerEnterEvent>(trigger =>
        {
            trigger._triggerLimit = limit;
            trigger._bruiserEventsSerializable = [witness];
            trigger._triggerCheckCustomeBehaviour = crewOne;
        });

        // Bruiser 0 enters twice, then 1 and 2 once each. Since 0 and 1 share crew 0, a limit per
        // crew gives "02", while a limit per bruiser gives "012".
        foreach (var who in (int[])[0, 0, 1, 2])
        {
            all[who].Put(Spot);
            Steps(3);
            // Leaving the box makes the next visit a new entry.
            all[who].Put(new(0, 0, 2 * who));
            Steps(3);
        }
        // Each witnessed bruiser becomes its index, so the order of firing reads as a string of
        // digits.
        Assert.Equal(fired, string.Concat(witness.Seen.Select(one => all.IndexOf(one))));
    }

    [Fact]
    public void A_countdown_fires_on_time_unless_it_is_stopped_or_its_bruiser_is_gone()
    {
        var (stays, stopped, gone) = (Bruiser(settles: 0.1), Bruiser(new(2, 0, 0), settles: 0.1), Bruiser(new(4, 0, 0), settles: 0.1));
        var count = new GameObject("Count").Add<OnTriggerTimedEvent>(count =>
        {
            count._timer = 2;
            count._showIfUnder = 3;
            count._bruiserEventsSerializable = [witness];
        });
        var stop = new GameObject("Stop").Add<OnTriggerTimedStop>(stop => stop._target = count);
        // One component counts down for three bruisers at once, so stopping or losing one must not
        // disturb the others.
        foreach (var bruiser in (Actor[])[stays, stopped, gone]) count.Event(bruiser);

        Seconds(0.5);
        stop.Event(stopped);
        NetworkServer.Destroy(gone.GameObject);
        Seconds(1.4);
        // 1.9 of the 2 seconds have passed, so nothing may have fired; at 2.1 just the bruiser
        // that stayed is reported.
        Assert.Empty(witness.Seen);
        Seconds(0.2);
        Assert.Equal([stays], witness.Seen);
    }

    [Fact]
    public void A_zone_protects_for_its_time_rests_and_protects_again_until_the_bruiser_leaves()
    {
        var bruiser = Bruiser(Spot, settles: 0.1);
        var box = Volumes.Box(Spot, 3);
        box.GameObject.Add<InvulnerableZone>(zone =>
        {
            zone._bounds = box;
            zone._invulnerable = true;
            zone._reapply = true;
            zone._timer = 2;
        });
        List<bool> states = [];
        // Samples at 1, 2.5 and 3.5 seconds. Protection lasts 2 seconds, so the middle sample
        // falls into the rest and the last into the renewed protection.
        foreach (var wait in (double[])[1, 1.5, 1])
        {
            Seconds(wait);
            states.Add(bruiser.statusHandeler.invulnerable);
        }
        // The bruiser is protected at this moment, so the final false comes from leaving and not
        // from the timer.
        bruiser.Put(default);
        Steps(2);
        Assert.Equal([true, false, true, false], [.. states, bruiser.statusHandeler.invulnerable]);
    }

    [Fact]
    public void A_jump_pad_throws_a_bruiser_high_and_near_its_target()
    {
        var bruiser = Bruiser(settles: 1);
        var target = new GameObject("Target").Transform;
        target.Position = new(0, 2, 4);
        new GameObject("Pad").Add<JumpPad>(pad => (pad._landTarget, pad._force) = (target, new(250, 800))).Event(bruiser);
        var highest = 0f;
        // The peak is tracked on every step, because the final position cannot show how high the
        // throw went.
        for (var i = 0; i < 150; i++)
        {
            Steps(1);
            highest = Math.Max(highest, bruiser.bodyHandeler.Hips.Position.Y);
        }
        Assert.InRange(highest, 2.5f, 4.5f);
        Assert.InRange(Apart(bruiser.bodyHandeler.Hips.Position, target.Position), 0, 1.5f);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void Anything_on_a_plate_holds_a_door_open_which_moves_alike_at_any_frame_rate(int rate)
    {
        var door = Crate(new(0, 1, 0));
        // A kinematic door stays where the activator puts it instead of falling.
        door.Kinematic = true;
        new GameObject("Switch").Add<KZ.MapFeatures.Activator>(activator =>
        {
            (activator.ActivationType, activator.TriggerEnterCollider) = (AchievementTriggerType.OnAnythingHold, Volumes.Box(Spot, 3));
            activator.Targets = [new() { ActivateTarget = door.GameObject, TargetPosition = new(0, 3, 0), ActivationPosSpeed = 2 }];
        });
        Steps(2);
        var (one, other) = (Crate(Spot + new Vector3(0, 0.3f, 0.5f)), Crate(Spot + new Vector3(0, 0.3f, -0.5f)));
        // Half a second at any rate, 15 frames at 30 or 72 at 144. At a speed of 2 the door rises
        // by 1, from 1 to 2.
        Frames(rate / 2, 1.0 / rate);
        Assert.Equal(2, door.Position.Y, 0.12);

        // One crate still lies on the plate, so the door must go on up to 3 rather than turn back.
        one.GameObject.Destroy();
        Seconds(1);
        Assert.Equal(3, door.Position.Y, 0.11);
        other.GameObject.Destroy();
        // The way back is 2 units at a speed of 2, which takes a second; the rest is margin.
        Seconds(1.2);
        Assert.Equal(1, door.Position.Y, 0.11);
    }

    [Theory]
    [InlineData("reached")]
    [InlineData("lost")]
    [InlineData("missing")]
    public void A_directed_bruiser_is_handed_back_to_its_player(string node)
    {
        var bruiser = Bruiser(settles: 1);
        var goal = new GameObject("Goal").Transform;
        goal.Position = Spot;
        var stage = new GameObject("Director");
        // An empty list stands for the missing node. The lost one exists at the start and is
        // destroyed 0.3 seconds into the walk.
        var walk = stage.Add<AIMoveObjective>(step => step._aiMoveNodes = node == "missing" ? [] : [goal]);
        var director = stage.Add<BruiserDirector>(one => (one._doOnSpawn, one._aiObjectivesQueue) = (false, [walk, stage.Add<AITimedWaitObjective>()]));

        director.Event(bruiser);
        Assert.Equal(Actor.ControlledTypes.AI, bruiser.ControlledBy);
        Seconds(0.3);
        if (node == "lost") goal.GameObject.Destroy();
        Seconds(7);

        Assert.Equal(Actor.ControlledTypes.Human, bruiser.ControlledBy);
        // Whatever became of the node, the queue has to end and release both the control and the
        // target.
        Assert.True(director._aiObjectivesCoroutine!.Finished && bruiser.targetingHandeler.TargetOverride == null);
        // An equality and not a plain check: the bruiser must be near the spot if the node was
        // reached, and must not be in the other two cases.
        Assert.Equal(node == "reached", Apart(bruiser.bodyHandeler.Hips.Position, Spot) < 1.5f);
    }
}
