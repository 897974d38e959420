using Voriz;

namespace Tests.game.character;

public sealed class FightTests : BruiserTest
{
    [Fact]
    public void A_punch_hurts_a_row_of_them_knocks_out_and_who_is_knocked_out_wakes()
    {
        var boxer = Bruiser(new(0, 0, -0.45f));
        var victim = Bruiser(new(0, 0, 0.45f), 180);

        Tap(boxer, "RightGrab");
        Seconds(0.6);
        Assert.InRange(victim.statusHandeler.health, 60, 95);
        Assert.True(Apart(victim.bodyHandeler.Hips.Position, new(0, 0, 0.45f)) > 0.3f, "the punch has no weight");

        var punches = 1;
        for (; !victim.IsLimp && punches < 15; punches++)
        {
            Approach(boxer, victim);
            Tap(boxer, punches % 2 == 0 ? "RightGrab" : "LeftGrab");
            Seconds(0.6);
        }
        Assert.Equal(Actor.ActorState.Unconscious, victim.actorState);
        Assert.InRange(punches, 3, 12);

        Seconds(4);
        Assert.Equal(Actor.ActorState.Unconscious, victim.actorState);
        Seconds(3);
        Assert.False(victim.IsLimp);
        Assert.True(victim.statusHandeler.health > 95);
    }

    [Fact]
    public void A_punch_that_a_knock_out_cuts_short_does_not_spoil_the_next_one()
    {
        var boxer = Bruiser();
        var fist = boxer.bodyHandeler.RightHand;
        Tap(boxer, "RightGrab");
        Seconds(0.26);
        boxer.statusHandeler.AddDamage(InteractableObject.Damage.Punch, 60, null);
        Seconds(8);
        Assert.False(fist.PartRigidbody!.Continuous, "the fist still looks ahead");

        Tap(boxer, "RightGrab");
        Seconds(0.24);
        Assert.Equal(InteractableObject.Damage.Punch, fist.PartInteractable!.damageModifier);
    }

    [Fact]
    public void The_fist_of_who_dies_in_the_middle_of_a_punch_strikes_nobody()
    {
        var boxer = Bruiser(settles: 1);
        var fist = boxer.bodyHandeler.RightHand.PartInteractable!;
        Tap(boxer, "RightGrab");
        Until(() => fist.damageModifier == InteractableObject.Damage.Punch, 0.3);
        boxer.statusHandeler.Kill();
        Steps(2);
        Assert.Equal(InteractableObject.Damage.Default, fist.damageModifier);
    }

    [Theory]
    [InlineData("Kick")]
    [InlineData("Duck")]
    public void A_press_that_was_held_into_a_knock_out_does_not_swallow_the_next_one(string strike)
    {
        var boxer = Bruiser();
        Hold(boxer, strike);
        Seconds(0.7);
        boxer.statusHandeler.AddDamage(InteractableObject.Damage.Punch, 60, null);
        Seconds(1);
        Release(boxer, strike);
        Seconds(8);
        Assert.False(boxer.IsLimp);

        Tap(boxer, strike);
        var driver = boxer.controlHandeler;
        Assert.True(driver.leftKick || driver.rightKick || driver.headbutt);
    }

    [Theory]
    [InlineData("Kick", 7.6f)]
    [InlineData("Duck", 6.2f)]
    public void Who_dives_out_of_a_sprint_hurts_and_bowls_over(string how, float runUp)
    {
        var dives = Lanes(Dive);
        Assert.True(dives[4] > 5, $"they cost {string.Join(", ", dives)} health");

        float Dive(Vector3 place)
        {
            var diver = Bruiser(place - new Vector3(0, 0, runUp + 0.4f), settles: 0);
            var victim = Bruiser(place, 180);
            Hold(diver, "Run");
            Steer(diver, 0, 1);
            Seconds(0.9);
            Hold(diver, how);
            var least = 100f;
            for (var i = 0; i < 70; i++)
            {
                Steps(1);
                least = Math.Min(least, victim.statusHandeler.health);
            }
            var shoved = Apart(victim.bodyHandeler.Hips.Position, place) > 0.3f;
            diver.GameObject.Destroy();
            victim.GameObject.Destroy();
            return shoved ? 100 - least : 0;
        }
    }

    [Fact]
    public void Grabs_a_crate_and_throws_it()
    {
        var throws = Lanes(Throw);
        Assert.True(throws[4] > 2.5f, $"thrown {string.Join(", ", throws)} m");

        float Throw(Vector3 place)
        {
            var crate = Crate(place + new Vector3(0, 0.3f, 1));
            var bruiser = Bruiser(place, settles: 1);
            var body = bruiser.bodyHandeler;
            Hold(bruiser, "LeftGrab", "RightGrab");
            Steer(bruiser, 0, 1);
            for (var i = 0; i < 100 && body.leftGrabRigidbody != crate && body.rightGrabRigidbody != crate; i++) Steps(1);
            Hold(bruiser, "Lift");
            var lifted = Highest(crate, 1.1) > 0.7f;

            var from = crate.Position;
            Release(bruiser, "LeftGrab", "RightGrab", "Lift");
            Steer(bruiser, 0, 0);
            Seconds(1.5);
            Assert.Null(body.leftGrabJoint);
            bruiser.GameObject.Destroy();
            return lifted ? Apart(from, crate.Position) : 0;
        }
    }

    [Fact]
    public void Two_hands_lift_a_bruiser_and_throw_it()
    {
        var throws = Lanes(Throw);
        Assert.True(throws[4] > 1.5f, $"thrown {string.Join(", ", throws)} m");

        float Throw(Vector3 place)
        {
            var carrier = Bruiser(place - new Vector3(0, 0, 2.2f), settles: 0);
            var carried = Bruiser(place, place.X * 7);
            carried.statusHandeler.AddDamage(InteractableObject.Damage.Punch, 60, null);
            Seconds(1);
            Hold(carrier, "LeftGrab", "RightGrab");
            Steer(carrier, 0, 1);
            Seconds(0.8);
            Hold(carrier, "Lift");
            // Over its own hips, which stand 0.56 m high.
            if (Highest(carried.bodyHandeler.Hips.PartRigidbody!, 1.6) < 0.75f) return 0;

            var from = carried.bodyHandeler.Hips.Position;
            Release(carrier, "LeftGrab", "RightGrab", "Lift");
            Steer(carrier, 0, 0);
            Seconds(1.5);
            return Apart(from, carried.bodyHandeler.Hips.Position);
        }
    }

    [Fact]
    public void What_is_too_heavy_to_swing_stays_where_it_is_let_go()
    {
        var block = Crate(new(0, 0.6f, 1.3f), 1.2f, mass: 5000);
        var bruiser = Bruiser(settles: 1);
        Hold(bruiser, "LeftGrab", "RightGrab");
        Steer(bruiser, 0, 1);
        Seconds(1);
        Assert.Same(block, bruiser.bodyHandeler.leftGrabRigidbody);
        Release(bruiser, "LeftGrab", "RightGrab");
        Steps(2);
        Assert.True(block.Velocity.Length() < 0.2f, $"it leaves at {block.Velocity.Length():0.0} m/s");
    }

    [Fact]
    public void Whose_player_leaves_lets_go()
    {
        var victim = Bruiser(new(0, 0, 1), 180, settles: 1);
        var bruiser = Bruiser(settles: 1);
        var body = bruiser.bodyHandeler;
        Hold(bruiser, "LeftGrab", "RightGrab");
        Until(() => body.leftGrabInteractable?.actor == victim || body.rightGrabInteractable?.actor == victim, 3);
        bruiser.inputHandler!.FlushCurrentInputs();
        Steps(2);
        Assert.True(body.leftGrabJoint == null && body.rightGrabJoint == null);
    }

    [Fact]
    public void A_standing_drop_kick_does_not_care_where_the_last_sprint_went()
    {
        var bruiser = Bruiser(settles: 1);
        bruiser.controlHandeler.slideDirection = -Vector3.UnitZ;
        Hold(bruiser, "Jump", "Kick");
        Seconds(0.55);
        var body = bruiser.bodyHandeler;
        Assert.All([body.LeftThigh, body.RightThigh], thigh => Assert.True(Vector3.Dot(-thigh.Up, body.Hips.Forward) > 0.5f));
    }

    [Fact]
    public void Who_is_knocked_out_lies_stretched_on_its_back()
    {
        var bruiser = Bruiser();
        bruiser.statusHandeler.AddDamage(InteractableObject.Damage.Punch, 60, null);
        Seconds(2.5);
        var body = bruiser.bodyHandeler;
        Assert.True(body.Chest.Forward.Y > 0.9f);
        Assert.True(Apart(body.Head.Position, (body.LeftFoot.Position + body.RightFoot.Position) / 2) > 0.95f);
    }

    /// <summary>Nine tries side by side, the worst first: with floppy bodies one alone says little.</summary>
    static float[] Lanes(Func<Vector3, float> attempt) =>
        [.. Enumerable.Range(0, 9).Select(lane => attempt(new Vector3(lane * 6 - 24, 0, 0))).Order()];

    /// <summary>The greatest height that a body reaches within a while.</summary>
    static float Highest(Body body, double seconds)
    {
        var highest = 0f;
        for (var i = 0; i < seconds / 0.02; i++)
        {
            Steps(1);
            highest = Math.Max(highest, body.Position.Y);
        }
        return highest;
    }

    [Fact]
    public void Who_falls_off_dies_once()
    {
        var deaths = new List<Actor>();
        Actor.OnActorStateChangedServer += (actor, _, state) =>
        {
            if (state == Actor.ActorState.Dead) deaths.Add(actor);
        };
        var deep = new GameObject("Deep") { Tag = "Helper (Falling Kill Volume)", Layer = Layers.Find("Kill Volume") };
        deep.Transform.Position = new Vector3(0, -8, 0);
        deep.Add<BoxCollider>(box => (box.Size, box.Trigger) = (new Vector3(200, 2, 200), true));

        var bruiser = Bruiser(new(31, 0, 0), settles: 3);
        Assert.Equal([bruiser], deaths);
        Assert.Equal(Actor.DeathType.Falling, bruiser.deathType);
    }
}
