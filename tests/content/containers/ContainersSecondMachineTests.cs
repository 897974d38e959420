using KZ.Content;
using KZ.Game;
using KZ.Show;
using Tests.game.props;
using Tests.game.session;
using Voriz;

namespace Tests.content.containers;

public sealed class ContainersSecondMachineTests : SessionTest
{
    [Fact]
    public void A_guest_drives_the_crane_and_who_joins_later_sees_its_pose_and_the_same_colours()
    {
        HostRoomOn(Containers.Key);
        Join();
        Live(static () => State == GameManagerNew.GameState.Active);
        var crane = Find.First<CraneController>()!;
        Actor.CachedActors.First(static actor => !Actor.LocalPlayers.Contains(actor)).Put(new(1.5f, 0, 0));
        Live(() => crane.craneTarget!.Position.Z < -4);

        crane.actor!.Put(new(5, 0, 0));
        crane.RemoveFromSeat();
        crane.craneTarget!.Position = new(16, 0, -12);
        Seconds(6);
        var late = Join();
        Live(() => late.Lines.Any(IsOfHarbour));
        Assert.Equal($": harbour {JoinScene.Harbour()}", late.Lines.First(IsOfHarbour));
        Assert.True(Find.All<ContainerTinter>().DistinctBy(static box => box.selectedColour).Count() > 3);

        static bool IsOfHarbour(string line) => line.StartsWith(": harbour", StringComparison.Ordinal);
    }
}
