/*
 * Brings a stage into a state far from its starting one, lets a second process join the room, and
 * compares what both see. BeginRoomOn sets up the room, the scene is then brought to rest, and
 * only after that does Join start the latecomer, whose printed lines and places are read back.
 */
using KZ.Content;
using KZ.Show;
using Skein.Pooling;
using Tests.game.session;

namespace Tests.content.works;

public sealed class WorksSecondMachineTests : SessionTest
{
    [Theory]
    [InlineData(Chute.Key)]
    [InlineData(Incinerator.Key)]
    public void A_process_that_joins_in_mid_round_sees_the_same_hatches_dough_parcels_lift_and_fan(string key)
    {
        BeginRoomOn(key);

        // All comes to rest, away from where it was built.
        Find.All<Hatch>().ForEach(static hatch => hatch.Open(float.PositiveInfinity));
        Find.All<Belt>().ForEach(static belt => belt.Speed = 0);
        Find.All<Lift>().ForEach(static lift => (lift.randomFloor, lift.targetFloor) = (false, 1));
        // A spawner that has just put something out is switched off. One that could not stays on
        // and may still do so during the six seconds.
        foreach (var spawner in Find.All<PoolSpawner>()) spawner.SpawnStarter = !spawner.ForceSpawn();
        Seconds(6);
        foreach (var fan in Find.All<FanForce>())
        {
            Until(() => fan is { forceType: FanForce.ForceType.Pull, fanState: FanForce.FanState.Accelerating }, 40);
            Steps(2);
            // Disabling the fan holds it in its pulling phase, so the newcomer meets a known
            // state.
            fan.Enabled = false;
        }
        var late = Join();
        Live(() => late.Lines.Any(static line => line.StartsWith(": drones")));

        // The counts are compared first because Zip stops at the shorter list and would hide
        // missing places.
        Assert.Equal(JoinScene.Places().Count(), late.Places.Count());
        Assert.All(JoinScene.Places().Zip(late.Places),
            static pair => Assert.True(Vector3.Distance(pair.First, pair.Second) < 0.3f, $"{pair}"));
        // The fan hums deepest of all while it pulls.
        Assert.Equal(key == Incinerator.Key, late.Lines.Any(static line => line.StartsWith(": drones 0.3 ")));
    }
}
