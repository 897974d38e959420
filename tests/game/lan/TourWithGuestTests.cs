using KZ.App;
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Tour;
using Skein.StateSync.Routers;
using Skein.StateSync.Syncs;

namespace Tests.game.lan;

public sealed class TourWithGuestTests() : GameTest(GameStart.Options("-headless"), boot: false)
{
    [Fact]
    public void A_line_with_a_guest_names_the_one_thing_that_is_not_synced()
    {
        var unsynced = "";
        var plan = new MatchPlan(Arena.Key, GameModeEnum.Libre, Players: 3, Seed: 1) { WithGuest = true };
        var line = new Line(plan, minutes: 0.25)
        {
            Heartbeat = () =>
            {
                if (unsynced != "" || GameManagerNew.Instance.Live() is not { CurrentState: GameManagerNew.GameState.Active }) return;
                var crate = Find.ByName("Crate")!;
                unsynced = $"Crate {crate.Get<Wire.NetworkIdentity>()!.netId} ";
                SyncManager.RemoveBaseSyncRouter(crate.Get<RigidbodySyncRouter>()!);
                crate.Get<Body>()!.Velocity = new Vector3(0, 8, 0);
            },
        };
        var faults = line.Play().Faults;

        Assert.Contains(faults, fault => fault.Text.Contains(unsynced));
        Assert.DoesNotContain(faults, fault => !fault.IsTime && !fault.Text.Contains(unsynced));
    }
}
