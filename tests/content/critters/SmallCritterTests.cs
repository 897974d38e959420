/*
 * Checks how the small biting critters, a fish and a mouse, behave on test stages that are stepped
 * by hand. Tests that need a bite start from Biting, which opens the station of that name and
 * returns the first critter found holding a joint; from there the victim is fought off or removed.
 * The other tests begin a station themselves, force a critter's state or position and advance a
 * few steps before they look.
 */
using KZ.Show;
using Voriz;

namespace Tests.content.critters;

public sealed class SmallCritterTests : CritterTest
{
    [Theory]
    [InlineData("fish")]
    [InlineData("mouse")]
    public void A_small_critter_nips_lets_go_when_it_is_knocked_out_and_comes_round(string kind)
    {
        var critter = Biting(kind);
        Assert.Equal(Bait, critter.joint!.Connected!.GetInParents<Actor>());
        // The blow itself is not to tear the bite off.
        critter.joint.BreakForce = critter.joint.BreakTorque = float.PositiveInfinity;
        // Blows are repeated because one may not be enough; the condition itself throws the punch
        // and then reads the health.
        Until(() =>
        {
            Punch(critter.body!);
            return critter.health <= 0;
        }, 2);
        Steps(5);
        Assert.False(critter.IsAttacking);
        Assert.Null(critter.joint.Live());
        Until(() => critter.health == critter.maxHealth, critter.maxUnconsciousTime + 0.2);
    }

    [Theory]
    [InlineData("fish", 4)]
    [InlineData("mouse", 3)]
    public void A_victim_that_is_removed_leaves_no_joint_and_is_forgotten(string kind, int joints)
    {
        var critter = Biting(kind);
        RemoveBaitFrom(critter, joints);
        Assert.False(critter.IsAttacking);
        Assert.True(critter.body!.UsesGravity);
    }

    [Fact]
    public void Fish_leave_alone_who_stands_on_dry_land()
    {
        Begin(new FishStation());
        Lay(new(0, CritterStation.Pier, -2.6f));
        var fish = Find.All<FishActor>();
        // Hunts already under way are dropped first, so that the single step below shows a fresh
        // search by one fish.
        fish.ForEach(static one => one.GiveUp());
        (fish[0].searchDistance, fish[0].state) = (20, FishActor.State.LookingForTarget);
        Steps(1);
        // The search does find the bait, as the target shows, yet no attack follows from it.
        Assert.Equal((Bait.bodyHandeler.Waist.PartRigidbody, FishActor.State.Idle), (fish[0].target, fish[0].state));
    }

    [Fact]
    public void A_mouse_that_falls_off_the_stage_is_put_back()
    {
        Begin(new MouseStation());
        var mouse = Find.First<RatActor>()!;
        // The mouse consists of several bodies, so they are shifted together, 6 units off the
        // stage.
        foreach (var part in mouse.GetAllInChildren<Body>()) part.Position += Vector3.UnitZ * -6;
        Until(() => mouse.body!.Position.Y < -2, 3);
        Until(() => mouse.body!.Position.Y > CritterStation.Pier, 3);
    }

    [Fact]
    public void A_mouse_has_its_eyes_open_until_it_is_knocked_out()
    {
        Begin(new MouseStation());
        var mouse = Find.First<RatActor>()!;
        Assert.InRange(Shut(), 0, 30);
        mouse.health = 0;
        // The knockout is set by hand and has to last through the 2 steps here and the 100 that
        // Shut takes.
        mouse.unconsciousTimer = 5;
        mouse.state = RatActor.State.Unconscious;
        Steps(2);
        Assert.Equal(100, Shut());

        // Counts in how many of 100 steps the eyes are fully shut, so the result reads as a
        // percentage. It moves the simulation on by those steps.
        int Shut()
        {
            var steps = 0;
            for (var i = 0; i < 100; i++)
            {
                Steps(1);
                if (mouse.blink >= 100) steps++;
            }
            return steps;
        }
    }

    static SmallCritter Biting(string kind)
    {
        // Single throws when no station or more than one has this name, so a mistyped kind fails
        // here.
        Begin(CritterStation.All.Single(station => station.Name == kind));
        var all = Find.All<SmallCritter>();
        all.ForEach(static critter => critter.searchDistance = 6);
        Until(() => all.Exists(static critter => critter.joint != null), 60);
        return all.Find(static critter => critter.joint != null)!;
    }
}
