using KZ.Content;
using KZ.Gamemodes;
using KZ.Gamemodes.CTF;
using KZ.Show;
using Tests.game.session;
using Voriz;
using Wire;

namespace Tests.game.rules;

public sealed class RoomPrizeTests : SessionTest
{
    [Theory]
    [InlineData(GameModeEnum.KingOfTheHill, "hill")]
    [InlineData(GameModeEnum.CaptureTheFlag, "base")]
    public void A_second_machine_sees_hill_flags_and_bases_as_the_host_does(GameModeEnum mode, string thing)
    {
        HostRoomOn(Arena.Key, mode, seconds: 60);
        var guest = Join("-players", "2");
        Live(() => guest.Events.Contains("start"));

        if (Find.First<TheHill>() is { } hill)
        {
            hill.Get<Body>()!.Position = Actor.CachedActors[0].bodyHandeler.Hips.Position with { Y = 0.2f };
            Live(() => hill.currentOwner != null);
        }
        Live(() => guest.Lines.Any(static line => line.StartsWith(": prizes")));
        Assert.Contains(thing, JoinScene.Prizes());
        Assert.Contains($": prizes {JoinScene.Prizes()}", guest.Lines);
    }

    [Fact]
    public void Who_joins_while_the_lifts_are_under_way_sees_each_base_on_its_lift()
    {
        HostRoomOn(Elevators.Key, GameModeEnum.CaptureTheFlag);
        var guest = Join();
        Live(() => guest.Events.Contains("start"));
        var lifts = Find.All<Elevators_Car>();
        var start = lifts[0].Transform.Position.Y;
        Live(() => lifts.Exists(lift => Math.Abs(lift.Transform.Position.Y - start) > 2));

        var late = Join();
        Live(() => late.Places.Any());
        var things = Find.All<NetworkIdentity>().OrderBy(static thing => thing.netId.Value).Zip(late.Places).ToList();
        var cars = things.FindAll(static thing => thing.First.Get<Elevators_Car>() != null);
        foreach (var (home, seen) in things.FindAll(static thing => thing.First.Get<FlagCapturePoint>() != null))
        {
            var (lift, place) = cars.MinBy(car => Math.Abs(car.Second.X - seen.X));
            Assert.Equal(home.Transform.Position.Y - lift.Transform.Position.Y, seen.Y - place.Y, 0.1f);
        }
    }
}
