/*
 * Joins a guest to a running round on the Containers stage, compares the harbour line it reports
 * with the host's, and then lets the newcomer drive the crane.
 */
using KZ.Gamemodes;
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
    public void A_guest_who_joins_in_mid_round_sees_the_cranes_pose_and_the_same_colours_and_can_drive()
    {
        // Only in the free mode does a late joiner play at once.
        HostRoomOn(Containers.Key, GameModeEnum.Libre);
        Join();
        Live(static () => State == GameManagerNew.GameState.Active);
        // The actors are copied before the join, so that Except later leaves just the newcomer's.
        var (crane, early) = (Find.First<CraneController>()!, Actor.CachedActors.ToArray());
        crane.craneTarget!.Position = new(16, 0, -12);
        Seconds(6);

        var late = Join();
        Live(() => late.Lines.Any(IsOfHarbour) && Actor.CachedActors.Except(early).Any(static actor => actor.initialized));
        Assert.Equal($": harbour {JoinScene.Harbour()}", late.Lines.First(IsOfHarbour));
        // With nearly one colour everywhere, equal lines would prove little.
        Assert.True(Find.All<ContainerTinter>().DistinctBy(static box => box.selectedColour).Count() > 3);

        Actor.CachedActors.Except(early).Single().Put(crane.seat!.Position with { Y = 0 });
        // The aim was set to Z -12, so passing -16 shows that the newcomer's steering reaches the
        // host.
        Live(() => crane.craneTarget.Position.Z < -16);

        static bool IsOfHarbour(string line) => line.StartsWith(": harbour", StringComparison.Ordinal);
    }
}
