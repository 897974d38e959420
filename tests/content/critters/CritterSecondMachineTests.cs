/*
 * Checks what a second process is told about critters: a tentacle's grab, a gull's sleep and grip,
 * and a mouse that is knocked out and wakes. The host's critters are set up by hand so that the
 * event comes soon, and the guest's printed lines are then searched for it. For grabs, AssertHeld
 * also waits until the guest reports a small gap.
 */
using System.Globalization;
using KZ.Content;
using KZ.Game.Critters;
using KZ.Show;
using Tests.game.session;
using Voriz;

namespace Tests.content.critters;

public sealed class CritterSecondMachineTests : SessionTest
{
    /// <summary>
    /// The rest of such a line is a number, read with the invariant culture so that the machine's
    /// language does not matter.
    /// </summary>
    const string Gap = ": gap ";

    [Fact]
    public void A_process_that_joins_in_mid_round_hears_of_a_tentacles_grab_and_sees_the_bruiser_in_it()
    {
        Begin(Aquarium.Key);
        var late = JoinLate();
        var pace = Find.First<TentacleMechanics>()!;
        (pace.startingTargetedAttackChance, pace.stageTimer) = (100, 200);
        Steps(1);
        foreach (var arm in pace.tentacles!) (arm!.stateTimer, arm.EnvironmentTargetingLayerMask) = (0, Layers.Mask("Actor"));
        // With loose things out of the hunt and the arms' mask set to actors, a bruiser is what
        // remains to be grabbed.
        foreach (var toy in Find.All<InteractableObject>().Where(static thing => thing.interactableObjectData.actor == null))
            toy.ignoreStageHazards = true;
        AssertHeld(late, ": tentacle holds");
    }

    [Fact]
    public void A_late_process_sees_a_gull_asleep_until_its_next_change_and_then_with_the_bruiser_in_its_grip()
    {
        Begin(Billboard.Key);
        var gull = Find.First<BirdActor>()!;
        gull.MinWanderTime = 99;
        gull.MaxWanderTime = 99;
        gull._BirdManager!.AggressionScaling = new Curve();
        // Calls off the delayed waking, so that the other gulls do not join in.
        foreach (var bird in Find.All<BirdActor>()) bird.CancelLater(bird.StartBird);
        gull.JointBroken();
        var late = JoinLate();
        Assert.DoesNotContain(late.Lines, static line => line.StartsWith(": gull", StringComparison.Ordinal));

        gull.birdNetworker!.BirdActorState = 77;
        var sent = Clock.Now;
        // Nothing is expected to happen here, so the condition is just a wait, long enough for a
        // line to arrive if one were sent.
        Live(() => Clock.Now > sent + 0.6);
        Assert.DoesNotContain(late.Lines, static line => line.StartsWith(": gull", StringComparison.Ordinal));

        gull.ActorCarryForce = 0.5f;
        AssertHeld(late, ": gull CarryActor", () =>
        {
            // Runs in each frame, so a hunt in progress must be left alone, or the gull would be
            // set back above its victim again and again.
            if (gull.critterTarget != null) return;
            // It dives from right above. From farther off it may hang at a walkway's rail, and from rest it may give up at once.
            var victim = Actor.CachedActors[0];
            // Shifts the transform by what the body lacks, so that the body, and not the
            // transform's own origin, ends up two units above the chest.
            gull.Transform.Position += victim.bodyHandeler.Chest.Position + 2 * Vector3.UnitY - gull.body!.Position;
            gull.body.Velocity = -4 * Vector3.UnitY;
            gull.SetTarget(victim);
        });
    }

    [Fact]
    public void A_second_machine_hears_that_a_mouse_is_out_and_when_it_wakes()
    {
        var guest = BeginRoomOn(Subway.Key);
        var mouse = Find.First<RatActor>()!;
        // Shortens the faint, so that both lines come within the wait.
        mouse.maxUnconsciousTime = 1.5f;
        mouse.health = 0;
        Live(() => guest.Lines.Contains(": mouse is out"));
        Live(() => guest.Lines.Contains(": mouse awake"));
    }

    void Begin(string key)
    {
        BeginRoomOn(key, seconds: 300);
    }

    Guest JoinLate()
    {
        var late = Join();
        // The first places show that the guest has the scene, so what follows happens before its
        // eyes.
        Live(() => late.Places.Any());
        return late;
    }

    /// <param name="hunt">Runs in each frame. A victim may have been flung off before the gap is measured; then the next grab counts.</param>
    void AssertHeld(Guest guest, string told, Action? hunt = null)
    {
        Live(() =>
        {
            hunt?.Invoke();
            return guest.Lines.Any(static line =>
                line.StartsWith(Gap, StringComparison.Ordinal) && float.Parse(line[Gap.Length..], CultureInfo.InvariantCulture) < 0.35f);
        });
        // Checked after the gap, by which time the line about the grab must have come.
        Assert.Contains(told, guest.Lines);
    }
}
