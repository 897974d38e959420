/*
 * Drives bruisers through simulated physics to check when a loose hat stays on, falls off, is
 * synced, is thrown or lands on another head. Each test puts on the KEEPER costume through Dress,
 * and KnockOff goes one step further and returns the hat's body lying free at a chosen place.
 * RouterOf finds the wearer's one lazy router, whose Syncing flag tells whether the hat is being
 * sent. The checks depend on how much simulated time passes before them, so the Seconds and Steps
 * calls are part of each scenario.
 */
using Costumes;
using Skein.StateSync.Routers;
using Tests.game.character;
using Voriz;

namespace Tests.game.costumes;

public sealed class HatTests : BruiserTest
{
    [Fact]
    public void A_hat_stays_on_through_its_wearers_own_doings()
    {
        var keeper = Bruiser();
        var hat = Dress(keeper);
        foreach (var input in (string[])["Jump", "LeftGrab", "RightGrab", "Duck", "Jump", "Duck"])
        {
            // Duck is tapped with the stick at rest, the other inputs while running along X.
            Steer(keeper, input == "Duck" ? 0 : 1, 0);
            Tap(keeper, input);
            Seconds(1.2);
            Assert.False(hat.HasFallen, input);
        }
        Assert.DoesNotContain(hat.GetAll<Collider>(), static collider => collider.Enabled);
        // While the hat is worn its router is idle and the ears are hidden; the next test checks
        // that a fall turns both on.
        Assert.False(RouterOf(keeper).Syncing || keeper.CostumeCompRef!.Ears!.Active);
    }

    [Fact]
    public void Punches_knock_a_hat_off_and_it_is_synced_until_its_owner_is_dressed_anew()
    {
        var (keeper, rebel) = (Bruiser(new(0, 0, 1.5f), 180), Bruiser());
        var hat = Dress(keeper);
        // Hands alternate until a punch knocks the hat off. If twenty do not, the loop just ends
        // and the assert on HasFallen fails.
        for (var punch = 0; punch < 20 && !hat.HasFallen; punch++)
        {
            Approach(rebel, keeper);
            Tap(rebel, punch % 2 == 0 ? "LeftGrab" : "RightGrab");
            Seconds(0.8);
        }
        Seconds(3);
        Assert.True(hat.HasFallen && RouterOf(keeper).Syncing && keeper.CostumeCompRef!.Ears!.Active);
        Assert.InRange(hat.Get<BoxCollider>()!.Bounds.Centre.Y, 0, 0.4f);

        var next = Dress(keeper);
        // The variable was not reassigned, so hat == null can hold only because a destroyed object
        // compares equal to null. The same router must now be aimed at the new hat and be idle
        // again.
        Assert.True(hat == null && !RouterOf(keeper).Syncing && RouterOf(keeper).SyncTarget!.GameObject == next.GameObject);
        keeper.bodyHandeler.Head.PartRigidbody!.Velocity = new Vector3(40, 0, 0);
        Steps(5);
        Assert.True(next.HasFallen && RouterOf(keeper).Syncing);
        Seconds(0.3);
        // The head was flung at 40, but 0.3 s later the hat's velocity may differ from zero by no
        // more than 5.
        Assert.InRange(Apart(default, next.Get<Body>()!.Velocity), 0, 5);
        keeper.GameObject.Destroy();
        Assert.True(next == null);
    }

    [Fact]
    public void A_hat_that_comes_off_early_in_a_long_frame_lands_on_the_floor()
    {
        var hat = Dress(Bruiser(settles: 0));
        hat.Get<Body>()!.Velocity = new Vector3(40, 0, 0);
        // Three seconds in frames of 0.1 s. At a speed of 40 the hat could cover 4 m within a
        // single frame, so its fall has to be simulated inside the frame too.
        for (var frame = 0; frame < 30; frame++) Engine.Frame(0.1);
        Assert.True(hat.HasFallen);
        Assert.InRange(hat.Get<Body>()!.WorldCentreOfMass.Y, 0, 0.5f);
    }

    [Fact]
    public void A_hat_that_lies_on_its_side_does_not_twitch_on_a_guests_screen()
    {
        var owner = Bruiser(settles: 0);
        var hat = KnockOff(owner, new Vector3(9, 0.2f, 0));
        // Kinematic, so that gravity and contacts leave the pose alone and only Teleport changes
        // it.
        hat.Kinematic = true;
        // Two of its angles tremble by two degrees, while it hardly turns.
        hat.Teleport(hat.Position, Maths.FromEuler(89.5f, 10, 10));
        Seconds(5);
        var sent = Angles();
        // With the first angle near 90 the other two turn about almost the same line, so their
        // changes of 2.1 and 1.9 nearly cancel, leaving about 0.2 degrees of real turn. The angles
        // sent must not change at all.
        hat.Teleport(hat.Position, Maths.FromEuler(89.5f, 12.1f, 11.9f));
        Seconds(0.5);
        Assert.Equal(sent, Angles());

        (short, short, short) Angles() => RouterOf(owner) is PoseSyncRouter router ? (router.RotationX, router.RotationY, router.RotationZ) : default;
    }

    [Fact]
    public void A_fallen_hat_is_picked_up_and_thrown()
    {
        // Lanes lie 6 m apart, from x = -15 to 15, because bruisers of earlier throws are still
        // standing. ToList runs the throws once; a lazy sequence would repeat them for the count
        // and the message.
        var throws = Enumerable.Range(0, 6).Select(lane => Throw(new Vector3(lane * 6 - 15, 0, 0))).ToList();
        Assert.True(throws.Count(static far => far > 2) >= 4, $"thrown {string.Join(", ", throws)} m");

        float Throw(Vector3 place)
        {
            var hat = KnockOff(Bruiser(place - new Vector3(0, 0, 12), settles: 0), place + new Vector3(0, 0.2f, 1.5f));
            var finder = Bruiser(place, settles: 1);
            Hold(finder, "LeftGrab", "RightGrab");
            // Walks towards the hat for at most 200 steps, until either hand holds it. Within 0.6
            // m the finder stands still and only keeps reaching.
            for (var i = 0; i < 200 && finder.bodyHandeler.leftGrabRigidbody != hat && finder.bodyHandeler.rightGrabRigidbody != hat; i++)
            {
                var way = (hat.WorldCentreOfMass - finder.bodyHandeler.Hips.Position) with { Y = 0 };
                way = way.Length() > 0.6f ? Vector3.Normalize(way) : default;
                Steer(finder, way.X, way.Z);
                Steps(1);
            }
            Steer(finder, 0, 0);
            Hold(finder, "Lift");
            Seconds(1.2);
            var from = hat.WorldCentreOfMass;
            Steer(finder, 0, 1);
            Seconds(0.3);
            Release(finder, "LeftGrab", "RightGrab", "Lift");
            Steer(finder, 0, 0);
            Seconds(1.5);
            // A hat that was not raised above 0.6 m counts as 0, so one that was merely kicked or
            // dragged cannot pass for thrown.
            return from.Y > 0.6f ? Apart(from, hat.WorldCentreOfMass) : 0;
        }
    }

    [Fact]
    public void A_hat_that_drops_onto_a_head_sits_there_as_on_its_owners()
    {
        var hat = KnockOff(Bruiser(settles: 0), new Vector3(9, 0.2f, 0));
        var head = Bruiser(new(4, 0, 0), settles: 2).bodyHandeler.Head.PartTransform;
        hat.Teleport(head.Position + new Vector3(0, 0.3f, 0), head.Rotation);
        hat.Velocity = new Vector3(0, -2, 0);
        // At 2 m/s downwards the hat covers more than the 0.3 m to the head in this time.
        Seconds(0.3);
        Assert.Same(head, hat.Transform.Parent);
        Assert.InRange(hat.Transform.LocalPosition.Length(), 0, 0.1f);
    }

    [Fact]
    public void A_found_hat_falls_when_its_wearer_goes_and_is_gone_with_its_owner()
    {
        var owner = Bruiser(settles: 0);
        var hat = KnockOff(owner, new Vector3(9, 0.2f, 0));
        var finder = Bruiser(new(4, 0, 0), settles: 2);
        var head = finder.bodyHandeler.Head.PartTransform;
        hat.Teleport(head.Position + new Vector3(0, 0.3f, 0), head.Rotation);
        hat.Velocity = new Vector3(0, -2, 0);
        Seconds(1);
        Assert.Same(head, hat.Transform.Parent);
        // The hat is a child of the finder's head here, so it must be let go before that head is
        // destroyed, or it would be destroyed as well.
        finder.GameObject.Destroy();
        Seconds(2);
        Assert.InRange(hat.WorldCentreOfMass.Y, 0, 0.4f);
        owner.GameObject.Destroy();
        Assert.True(hat == null);
    }

    [Fact]
    public void A_big_heads_hat_stays_on_through_a_run_and_keeps_its_size_when_it_falls()
    {
        KZ.Game.Gameplay.GameplayModifiers.headScaleMul = 1.6f;
        var wearer = Bruiser(settles: 1);
        var hat = Dress(wearer);
        Steer(wearer, 1, 0);
        Seconds(2);
        Assert.False(hat.HasFallen);
        hat.Get<Body>()!.Velocity = new Vector3(0, 40, 0);
        Steps(5);
        Assert.Equal((true, 1.6f), (hat.HasFallen, MathF.Round(hat.Transform.WorldScale.Y, 2)));
    }

    /// <summary>
    /// The upward jolt makes the hat fall in the regular way, so it counts as fallen and still
    /// belongs to the wearer. Its speed and spin are cleared after the teleport, or it would fly on
    /// from the new place.
    /// </summary>
    static Body KnockOff(Actor wearer, Vector3 to)
    {
        var hat = Dress(wearer).Get<Body>()!;
        hat.Velocity = new Vector3(0, 40, 0);
        Steps(5);
        hat.Teleport(to, Quaternion.Identity);
        hat.Velocity = hat.Spin = default;
        return hat;
    }

    static BaseSyncRouter RouterOf(Actor wearer) => wearer.GetAll<BaseSyncRouter>().Single(static router => router.Lazy);

    static LooseHat Dress(Actor wearer)
    {
        wearer.CostumeCompRef!.SetCostumeSeq(CostumePool.I!.m_CostumePresetDatabase!.GetCostumeByPresetName("KEEPER")!);
        Seconds(1);
        return wearer.CostumeCompRef.Hat!;
    }
}
