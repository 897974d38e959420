using KZ;
using KZ.Content;
using KZ.Environment.Breakable;
using KZ.Networking.Environment;
using Skein.Environment.Fracturing;
using Voriz;
using Wire;
using static KZ.NetworkedInput.InputState;
using Damage = InteractableObject.Damage;

namespace Tests.game.physics;

public sealed class BreakingTests : ThingTest
{
    /// <summary>Between a throw from a walk and one from a run.</summary>
    const float ThrowSpeed = 8;

    [Theory]
    [InlineData(Damage.Ignore, 10f, 5, 0)]
    [InlineData(Damage.Default, null, -5, 0.2f)]
    [InlineData(Damage.Object, 400f, 5, 2)]
    [InlineData(Damage.Punch, 10f, 5, 2.5f)]
    [InlineData(Damage.DivingKick, 10f, 5, 7.5f)]
    [InlineData(Damage.Knockout, 1f, 0, 1_000_000)]
    public void Hit_damage_goes_by_kind_mass_and_speed(Damage kind, float? mass, float speed, float damage) =>
        Assert.Equal(damage, HitDamage.Of(kind, mass, speed), 0.001f);

    [Theory]
    [InlineData("walked against", false)]
    [InlineData("run against", false)]
    [InlineData("walked on", false)]
    [InlineData("jumped on", false)]
    [InlineData("punched", true)]
    [InlineData("hit by a crate", true)]
    [InlineData("hit by a bruiser", true)]
    public void A_pane_breaks_by_violence_only(string deed, bool breaks)
    {
        var pane = Stand(static () => At(Breakables.Pane("Pane", new(3, 2)), 0, 1, 2));
        if (deed.EndsWith(" on")) pane.Transform.SetPose(new(0, 0.06f, 2), Maths.FromEuler(90, 0, 0));
        var bruiser = Bruiser(new(0, 0.13f, deed switch { "punched" => 1.2f, "run against" => -4, "jumped on" => 2, _ => 0.5f }), settles: 1);
        StartRound();
        if (deed == "run against") Hold(bruiser, INPUT_RUN);
        if (deed == "punched") Punch(bruiser, pane, 2);
        else if (deed == "jumped on") Tap(bruiser, INPUT_JUMP);
        else if (deed == "hit by a crate") Crate(new(1, 1.2f, 0.5f)).Velocity = Vector3.UnitZ * ThrowSpeed;
        else if (deed == "hit by a bruiser") Fling(bruiser);
        else Steer(bruiser, 0, 1);
        Seconds(4);
        Assert.Equal(breaks, !pane.Active);
    }

    [Fact]
    public void A_crate_lasts_three_to_five_punches_and_none_before_the_round()
    {
        var crate = Stand(static () => At(Toys.Crate(), 0, 0.9f, 0.9f));
        crate.Get<Body>()!.Kinematic = true;
        var (health, hits, breaks) = (crate.Get<ObjectHealth>()!, 0, 0);
        health.OnHit += () => hits++;
        health.OnBroken += () => breaks++;
        var bruiser = Bruiser(settles: 1);
        Punch(bruiser, crate, 3);
        Assert.Equal(1, health.Left);

        StartRound();
        Punch(bruiser, crate, 12);
        health.Break();
        Assert.Equal((1, false, bruiser), (breaks, crate.Active, health.LastHitBy));
        Assert.InRange(hits + 1, 3, 5);
    }

    [Fact]
    public void A_crate_survives_one_hard_throw_and_bursts_at_the_second()
    {
        var crate = Stand(static () => At(Toys.Crate(), 0, 0.3f, 0));
        Block(new(0, 2, 2), new(4, 4, 1));
        StartRound();
        foreach (var whole in new[] { true, false })
        {
            crate.Get<Body>()!.Teleport(new(0, 1.2f, 0), Quaternion.Identity);
            crate.Get<Body>()!.Velocity = new Vector3(0, 1, ThrowSpeed);
            Seconds(2);
            Assert.Equal(whole, crate.Active);
        }
    }

    [Fact]
    public void Carrying_and_standing_do_not_wear_a_crate_and_its_break_opens_the_hands()
    {
        var (carried, stoodOn) = Stand(static () => (At(Toys.Crate(), 0, 0.3f, 1.5f), At(Toys.Crate(), 10, 0.3f, 0)));
        StartRound();
        Bruiser(new(10, 0.65f, 0), settles: 0);
        var carrier = Bruiser(settles: 1);
        Hold(carrier, INPUT_GRAB_LEFT, INPUT_GRAB_RIGHT);
        Steer(carrier, 0, 1);
        Seconds(1);
        Hold(carrier, INPUT_LIFT);
        for (var turn = 0f; turn < 12; turn += 0.7f)
        {
            Steer(carrier, -MathF.Sin(turn), MathF.Cos(turn));
            Seconds(0.5);
        }
        var hands = carrier.bodyHandeler;
        Assert.True(hands.leftGrabRigidbody == carried.Get<Body>() || hands.rightGrabRigidbody == carried.Get<Body>());
        Assert.Equal((1, 1), (carried.Get<ObjectHealth>()!.Left, stoodOn.Get<ObjectHealth>()!.Left));

        carried.Get<ObjectHealth>()!.Break();
        Assert.True(hands.leftGrabJoint == null && hands.rightGrabJoint == null);
    }

    [Fact]
    public void Shards_start_where_the_turned_thing_stood_touch_nobody_and_go_again()
    {
        var panes = Stand(static () => Enumerable.Range(0, 9).Select(static i =>
        {
            var pane = At(Breakables.Pane("Pane", new(2, 2)), i * 3, 1, 0);
            pane.Get<Fracture>()!.Shape = MeshKit.Box(2, 2, 0.12f);
            pane.Transform.Rotation = Maths.FromEuler(0, 90, 0);
            return pane.Get<NetFractureSync>()!;
        }).ToArray());
        Assert.Single(panes.Select(static pane => pane.Get<Fracture>()!.Cut).Distinct());
        var (told, last) = (0, panes[^1]);
        last.AdditionalOnFracture += _ => ++told > 0;
        foreach (var pane in panes) pane.Break(pane.Transform.Position, 20);
        last.Break(default, 20);

        Assert.Equal((1, Shard.MostAlive), (told, Shard.Alive));
        Assert.False(panes[0].PostFractureObjects[0].Active);
        Assert.All(last.PostFractureObjects, static shard => Assert.True(shard.Active && MathF.Abs(shard.Transform.Position.X - 24) < 0.02f));
        var witness = Stand(static () => At(Breakables.Pane("Below", new(4, 4)), 24, 0.06f, 0));
        (witness.Transform.Rotation, witness.Get<NetFractureSync>()!.FractureRequiredForce) = (Maths.FromEuler(90, 0, 0), 0.1f);
        Seconds(Shard.Life - 0.5);
        Assert.True(witness.Active && Shard.Alive > 0);
        Seconds(1);
        Assert.Equal(0, Shard.Alive);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Pieces_that_lie_below_a_thing_are_left_when_it_breaks(bool inHolder)
    {
        var vase = Stand(() =>
        {
            var vase = At(new GameObject("Vase", new GameObject("Table").Transform), 0, 1, 3);
            var holder = inHolder ? new GameObject("Pieces", vase.Transform) : vase;
            new GameObject("Piece", holder.Transform).Add<Body>().GameObject.SetActive(false);
            return vase.Add<NetFractureSync>(sync => (sync.ParentCheckRef, sync.SimulateFragmentsServerside) = (holder, true));
        });
        vase.AutoScanChildren();
        vase.TriggerFracture(default, 0);
        vase.Transform.Parent!.GameObject.SetActive(false);
        var piece = Assert.Single(vase.PostFractureObjects);
        Assert.Equal((false, true, new Vector3(0, 1, 3)), (vase.GameObject.Active, piece.Active, piece.Transform.Position));
    }

    [Theory]
    [InlineData(0u, 0f, 20f, true)]
    [InlineData(0u, 1e30f, float.MaxValue, true)]
    [InlineData(1u, 0f, 20f, false)]
    [InlineData(uint.MaxValue, 0f, 20f, false)]
    [InlineData(0u, float.NaN, 20f, false)]
    [InlineData(0u, 0f, float.NegativeInfinity, false)]
    public void A_call_breaks_only_a_listed_thing_and_only_with_finite_numbers(uint index, float centre, float force, bool breaks)
    {
        var (pane, router) = Stand(static () =>
        {
            var pane = At(Breakables.Pane("Pane", new(2, 2)), 0, 1, 0);
            pane.Get<Fracture>()!.Shape = MeshKit.Box(2, 2, 0.12f);
            return (pane, new GameObject("Router").Add<NetFractureRouter>(router => router.FractureSyncs = [pane.Get<NetFractureSync>()!]));
        });
        var call = new NetworkWriter();
        call.WritePackedUInt32(index);
        call.Write(new Vector3(centre));
        call.Write(force);
        Assert.True(router.InvokeRPC(0x2F6B91C4, new NetworkReader(call.Written.ToArray())));
        Steps(5);
        Assert.Equal(breaks, !pane.Active);
        Assert.All(Find.All<Shard>(), static shard => Assert.InRange(shard.Transform.Position.Length(), 0, 4));
    }

    [Fact]
    public void A_cable_carries_its_load_until_it_is_punched_through_and_names_who_did_it()
    {
        var (load, cable) = Stand(static () =>
        {
            var load = Piece(new(0, 0.35f, 0.8f), new(0.2f), 200).Get<Body>()!;
            return (load, Cables.Tie("Yarn", new(new(0, 3.3f, 0.8f)), new(new(0, 0.45f, 0.8f), load)));
        });
        var credited = new List<Actor?>();
        cable.OnBreak += credited.Add;
        var bruiser = Bruiser(settles: 1);
        StartRound();
        Assert.InRange(load.Position.Y, 0.3f, 0.4f);
        for (var swings = 0; swings < 30 && !cable.IsBroken; swings++) Punch(bruiser, cable.Links[^1].GameObject, 1);
        cable.Break();
        Seconds(1);
        Assert.Equal([bruiser], credited);
        Assert.True(load.Position.Y < 0.2f);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 1)]
    [InlineData(5, 3)]
    public void A_picker_keeps_so_many_targets_and_only_those_cull_their_children(int keep, int kept)
    {
        var choices = Stand(() =>
        {
            var made = Enumerable.Range(0, 3).Select(static _ =>
            {
                var (stays, goes) = (new GameObject("Stays").Add<NetworkIdentity>(), new GameObject("Goes").Add<NetworkIdentity>());
                var target = new GameObject("Target").Add<NetRandomPickerTarget>(target => target.ChildrenToDestroy = [stays]);
                var cull = target.GameObject.Add<NetDespawnerIndivCull>();
                cull.AddChild(stays.GameObject, 0);
                cull.AddChild(goes.GameObject, 1);
                return (target, stays, goes);
            }).ToArray();
            new GameObject("Picker").Add<NetRandomPicker>(picker =>
                (picker.TargetObjects, picker.NumObjectsToKeep) = ([.. made.Select(static choice => choice.target)], keep));
            return made;
        });
        Assert.Equal(kept, choices.Count(static choice => choice.target != null));
        Assert.All(choices, static choice =>
            Assert.Equal((choice.target != null, choice.target == null), (choice.stays != null, choice.goes != null)));
    }

    [Theory]
    [InlineData(false, 1, true, false)]
    [InlineData(true, 0, true, true)]
    [InlineData(true, 1, false, true)]
    public void A_despawner_draws_for_its_children_or_for_itself(bool all, float chanceOfAll, bool stays, bool childStays)
    {
        var (despawner, child) = Stand(() =>
        {
            var (own, child) = (new GameObject("Despawner").Add<NetworkIdentity>(), new GameObject("Child").Add<NetworkIdentity>());
            return (own.GameObject.Add<NetDespawner>(made =>
            {
                made.DespawnAll = all;
                made.DespawnAllChance = chanceOfAll;
                made.ChildrenToDespawn = [new(child.GameObject, 1)];
            }), child);
        });
        Assert.Equal((stays, childStays), (despawner != null, child != null));
    }

    [Theory]
    [InlineData(3.3f, "Actor", false)]
    [InlineData(3.6f, "Actor", true)]
    [InlineData(9, "Ball", false)]
    public void A_breakaway_object_goes_only_under_a_bruisers_hard_hit(float speed, string layer, bool goes)
    {
        var thing = Piece(new(0, 3, 0), Vector3.One).Add<FixedJoint>().GameObject.Add<NetworkedFractureObject>();
        var striker = Crate(new(0, 3, -1.2f), mass: 50);
        striker.GameObject.Layer = Layers.Find(layer);
        striker.UsesGravity = false;
        striker.Velocity = Vector3.UnitZ * speed;
        Seconds(0.5);
        Assert.Equal((goes, goes ? -500 : 3), (thing.hasFractured, MathF.Round(thing.Transform.Position.Y)));
    }

    [Fact]
    public void A_breakaway_object_is_heard_where_it_stood()
    {
        var railing = Stand(static () => Block(new(0, 3, 0), Vector3.One).BreakingAway(joules: 600));
        var sound = railing.Get<NetFractureSync>()!.FractureAudioClip = new AudioClip("crack", new float[Sound.Rate]);
        railing.Get<NetworkedFractureObject>()!.OnFracture(railing.Transform.Position);
        Frames(3);
        Assert.Equal(new(0, 3, 0), Find.All<AudioSource>().Single(source => source.Clip == sound).Transform.Position);
    }

    /// <summary>As fast as one who is carried and let go.</summary>
    static void Fling(Actor bruiser)
    {
        Seconds(3.2);
        bruiser.statusHandeler.AddDamage(Damage.Punch, 60, null);
        Steps(3);
        foreach (var part in bruiser.bodyHandeler.GetAllRigidbodies()) part.Velocity = new(0, 4, 5);
    }

    static void Punch(Actor bruiser, GameObject thing, int times)
    {
        for (var i = 0; i < times && thing.Active; i++)
        {
            for (var steps = 0; steps < 100; steps++)
            {
                var way = (thing.Transform.Position - bruiser.bodyHandeler.Hips.Position) with { Y = 0 };
                if (way.Length() <= 0.95f) break;
                Steer(bruiser, way.X, way.Z);
                Steps(1);
            }
            Steer(bruiser, 0, 0);
            Tap(bruiser, i % 2 == 0 ? INPUT_GRAB_RIGHT : INPUT_GRAB_LEFT);
            Seconds(0.7);
        }
    }
}
