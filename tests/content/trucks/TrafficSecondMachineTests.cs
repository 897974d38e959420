/*
 * Holds a sign or a train in view on the host, joins a process meanwhile and checks what that
 * process reports. Signs are compared as the text of their boards, trains by their places.
 */
using KZ.Content;
using KZ.Show;
using Skein.Pooling;
using Tests.game.session;

namespace Tests.content.trucks;

public sealed class TrafficSecondMachineTests : SessionTest
{
    [Fact]
    public void A_process_that_joins_while_a_sign_is_on_its_way_sees_the_same_board()
    {
        Begin(Trucks.Key);

        // The pool is emptied, so that no further sign comes meanwhile.
        var spawner = Find.All<PoolSpawner>().Single(static spawner => spawner.Name == "Signs");
        // The low speed of 0.5 keeps a spawned sign on its way for as long as the process needs to
        // start and join.
        foreach (var sign in spawner.GetAllInChildren<Sign>()) sign.Speed = spawner.ForceSpawn() ? 0.5f : 0;
        var late = Join();
        Live(() => late.Lines.Any(static line => line.StartsWith(": boards", StringComparison.Ordinal)));

        Assert.Contains(": " + JoinScene.Boards(), late.Lines);
    }

    [Fact]
    public void A_process_that_joins_while_a_train_stands_in_the_station_sees_it_there()
    {
        Begin(Subway.Key);
        foreach (var spawner in Find.All<PoolSpawner>()) spawner.SpawnStarter = !spawner.ForceSpawn();
        foreach (var train in Find.All<Train>().Where(static train => train.Active))
            (train.moveAmount, train.Transform.Position) = (default, train.Transform.Position with { Z = 3 });
        Seconds(2);
        var late = Join();
        Live(() => late.Places.Any());

        // Abs folds the tracks at x 4 and -4 onto one side, so both trains match the same point
        // and the count must be 2.
        Assert.Equal(2, late.Places.Count(static at => Vector3.Distance(Vector3.Abs(at), new(4, 0, 3)) < 0.3f));
    }

    void Begin(string key)
    {
        BeginRoomOn(key);
    }
}
