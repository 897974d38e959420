/*
 * Checks that pools hand out their items, run dry and take them back, whether a call, a timer or a
 * trigger asks for them. Pool.FreeItems is the measure: it falls when a PoolSpawner takes an item
 * out and rises when one returns. The first test uses the toybox of the Tub stage, and the others
 * add pools of their own while the stage is built. Their expected counts rest on how many seconds
 * have been played.
 */
using KZ.Content;
using KZ.Show;
using Skein.Pooling;
using Skein.StateSync.Routers;
using Tests.game.physics;
using Voriz;

namespace Tests.game.session;

public sealed class PoolTests : TubTest
{
    static Pool Pool => Tub.Toybox;
    static PoolSpawner Spawner => Pool.Get<PoolSpawner>()!;

    static bool IsListed(GameObject toy) => InteractableObjectManager.Instance._allInteractableObjects.Exists(record => record.gameObject == toy);

    [Fact]
    public void A_pool_gives_runs_dry_and_takes_back_a_held_item_which_returns_at_rest()
    {
        Begin();
        var toy = Pool._Pool[0];
        // A waiting toy stays active but is parked far outside the stage, unlisted and without
        // syncing.
        Assert.True(toy.Active && toy.Transform.Position.X > 900_000 && !IsListed(toy) && !toy.Get<BaseSyncRouter>()!.Syncing);
        // The pool holds three, so the fourth call finds it empty and returns false.
        Assert.Equal([true, true, true, false], Enumerable.Range(0, 4).Select(static _ => Spawner.ForceSpawn()));
        Assert.True(IsListed(toy) && toy.Get<BaseSyncRouter>()!.Syncing);

        var (body, hand) = (toy.Get<Body>()!, First.bodyHandeler.LeftHand);
        body.Position = hand.Position - hand.Right * 0.3f;
        // The hand holds the toy by a real joint, so the return has to break a live grip.
        var grip = hand.PartTransform.GameObject.Add<FixedJoint>(joint => joint.Connected = body);
        First.bodyHandeler.Grab(MovementHandeler.Side.Left).Hold(grip, body, toy.Get<InteractableObject>()!.interactableObjectData);
        Steps(2);
        // A high speed, which must not survive the way through the pool.
        body.Velocity = new Vector3(30, 0, 0);
        toy.Get<IPooledItem>()!.Repool();
        // Returned a second time on purpose: the toy must still count as one free item.
        toy.Get<IPooledItem>()!.Repool();
        // The variable is not assigned again, so comparing equal to null means that the joint has
        // been destroyed.
        Assert.True(Pool.FreeItems == 1 && grip == null && !IsListed(toy));

        // Only this toy is free, so it is the one that comes out again.
        Assert.True(Spawner.ForceSpawn());
        Steps(1);
        Assert.InRange(Vector3.Distance(toy.Transform.DrawnPosition, Spawner.Transform.Position), 0, 2.4f);
        // The old speed of 30 is gone; what remains is the little gained in one step of falling.
        Assert.InRange(body.Velocity.Length(), 0.1f, 1);
    }

    [Fact]
    public void Items_come_on_the_timer_only_in_the_round_and_return_when_lost_or_enabled_again()
    {
        Pool balls = null!;
        Tub.Register(_ => (balls = Pools.Synced("Balls", 3, static () => Toys.Ball())).Spawning(new Vector3(-10, 2, -8), 1, 1));
        LocalGame.EnterMany(2);
        LocalGame.Start(Tub.Key, KZ.Gamemodes.GameModeEnum.Melee);
        UntilRound();
        Assert.Equal(3, balls.FreeItems);
        // With one second between items, two have come after 2.3 seconds, which leaves one of the
        // three.
        Seconds(2.3);
        Assert.Equal(1, balls.FreeItems);

        // Stopped first, so that from here the number of free items can only rise.
        balls.Get<PoolSpawner>()!.SpawnStarter = false;
        balls._Pool[0].SetActive(false);
        balls._Pool[0].SetActive(true);
        // One item comes back by being switched off and on, this one by lying far outside the
        // stage.
        balls._Pool[1].Get<Body>()!.Position = new Vector3(50, 0, 0);
        Seconds(3);
        Assert.Equal(3, balls.FreeItems);
    }

    [Fact]
    public void A_trigger_spawns_while_somebody_is_inside_and_stops_when_that_one_is_destroyed()
    {
        Pool balls = null!;
        Begin(more: _ =>
        {
            balls = Pools.Local<PooledLocalItem>("Marbles", 9, static () => new GameObject("Marble"));
            var pad = new GameObject("Pad");
            pad.Transform.Position = new Vector3(-10, 1, -8);
            pad.Add<BoxCollider>(static box => (box.Size, box.Trigger) = (new Vector3(3), true));
            // The pad looks for an Actor and works a spawner with -1 for both times, unlike the
            // timed pool above with 1 and 1.
            pad.Add<PoolSpawnTrigger>(trigger => (trigger.TargetSpawner, trigger.DesiredComponent) = (balls.Spawning(default, -1, -1), typeof(Actor)));
        });
        First.Put(new Vector3(-10, Tub.Rim, -8));
        Seconds(2.5);
        // Three of the nine marbles have come out while the player stood on the pad.
        Assert.Equal(6, balls.FreeItems);
        // The player vanishes without walking off the pad, and the count must still stand at six
        // after the same time again.
        Wire.NetworkServer.Destroy(First.GameObject);
        Seconds(2.5);
        Assert.Equal(6, balls.FreeItems);
    }
}
