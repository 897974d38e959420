/*
 * Breaks fittings, planks and a carriage on the host's wheel while a guest is connected, then
 * stops what drives the scene and compares places with a late joiner. The first guest must report
 * both fittings, whether the joint snapped or was removed.
 */
using KZ.Content;
using KZ.Game;
using KZ.Stages;
using Tests.game.session;
using Voriz;

namespace Tests.content.wheel;

public sealed class WheelSecondMachineTests : SessionTest
{
    [Fact]
    public void A_guest_sees_fittings_break_and_one_who_joins_late_has_the_same_carriages_and_planks_in_the_same_places()
    {
        HostRoomOn(BigWheel.Key);
        var guest = Join();
        Live(() => State == GameManagerNew.GameState.Active && guest.Places.Any());

        // A joint breaks, and another is removed as in a malfunction.
        var stars = Find.First<BulbBreakManager>()!.bulbs;
        stars[5].Get<Joint>()!.Snap();
        stars[2].Get<Joint>()!.Destroy();
        Live(() => guest.Lines.Contains(": fitting 5") && guest.Lines.Contains(": fitting 2"));

        foreach (var plank in Find.First<PierManager>()!.PlankChunkRefs[..3])
        {
            // With a chance of 1 and a direct call of the trigger, the break depends neither on
            // luck nor on somebody walking there.
            plank.breakChance = 1;
            plank.OnBruiserTrigger(Actor.CachedActors[0]);
        }
        Find.All<BurgerDwell>()[0].Break();
        Seconds(4);

        // Nothing is to move while the places are compared.
        Find.First<WheelRotator>()!.MaxSpeed = Find.First<wheelAxle>()!.force = 0;
        // Taking the force away does not stop a wheel that already turns, so its spin is zeroed
        // too; otherwise places would shift between the two readings.
        Find.First<wheelAxle>()!.Get<Body>()!.Spin = Vector3.Zero;
        Find.First<WindEscalation>()!.Enabled = false;
        Find.All<Body>().FindAll(static body => body.Name == "Beach ball").ForEach(static ball => ball.Kinematic = true);
        Seconds(3);
        Assert.Equal((8, 21), (Find.All<BurgerDwell>().Count, Find.All<PlankChunk>().Count));
        AssertSeenByLateJoiner();
    }
}
