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

    [Theory]
    [InlineData("Kick")]
    [InlineData("Duck")]
    public void Who_dives_out_of_a_sprint_hits_hard(string how)
    {
        var diver = Bruiser(new(0, 0, -6.2f));
        var victim = Bruiser(new(0, 0, 0.4f), 180);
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
        Assert.True(least < 95, $"{least} health are left");
    }

    [Fact]
    public void Grabs_a_crate_and_throws_it()
    {
        var crate = Crate(new(0, 0.3f, 1));
        var bruiser = Bruiser();
        Hold(bruiser, "LeftGrab", "RightGrab");
        Steer(bruiser, 0, 1);
        for (var i = 0; i < 100 && bruiser.bodyHandeler.leftGrabRigidbody != crate && bruiser.bodyHandeler.rightGrabRigidbody != crate; i++) Steps(1);
        Hold(bruiser, "Lift");
        Assert.True(Highest(crate, 0.7) > 0.7f, "the crate is not lifted");

        var from = crate.Position;
        Release(bruiser, "LeftGrab", "RightGrab", "Lift");
        Seconds(1.5);
        Assert.Null(bruiser.bodyHandeler.leftGrabJoint);
        Assert.True(Apart(from, crate.Position) > 3, $"thrown {Apart(from, crate.Position):0.0} m");
    }

    [Fact]
    public void Two_hands_lift_a_bruiser_and_throw_it()
    {
        var carrier = Bruiser(new(0, 0, -1.6f));
        var carried = Bruiser(new(0, 0, 0.6f));
        carried.statusHandeler.AddDamage(InteractableObject.Damage.Punch, 60, null);
        Seconds(1);
        Hold(carrier, "LeftGrab", "RightGrab");
        Approach(carrier, carried, 0.45f);
        Seconds(0.3);
        Hold(carrier, "Lift");
        // Over its own hips, which stand 0.6 m high.
        Assert.True(Highest(carried.bodyHandeler.Hips.PartRigidbody!, 1.2) > 0.75f, "the other one is not lifted");

        Steer(carrier, 0, 1);
        Seconds(0.5);
        var from = carried.bodyHandeler.Hips.Position;
        Release(carrier, "LeftGrab", "RightGrab", "Lift");
        Seconds(1.5);
        Assert.True(Apart(from, carried.bodyHandeler.Hips.Position) > 0.5f, "it was only dropped");
    }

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
