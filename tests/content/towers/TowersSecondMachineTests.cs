/*
 * Checks that a process joining late sees the towers' stair half fallen, as the host has it. The
 * host drops two flights and keeps the rest, then the places are compared.
 */
using KZ.Content;
using Tests.game.session;

namespace Tests.content.towers;

public sealed class TowersSecondMachineTests : SessionTest
{
    [Fact]
    public void A_second_process_that_joins_late_sees_the_same_flights_and_posts_up_and_down()
    {
        BeginRoomOn(Towers.Key);

        // Nothing is to be in the air while the places are compared.
        foreach (var timed in Find.All<RandomBreak>()) timed._broken = true;
        var stair = Find.First<SlowDestroyTowersStairwell>()!;
        // The first two flights fall within the 14 s waited; 999 holds back the other flights and
        // the posts.
        stair.delayA = 2;
        stair.delayB = 2;
        stair.delayC = 999;
        stair.minBreakGap = 999;
        stair.maxBreakGap = 999;
        stair.BreakStairs();
        Seconds(14);
        Assert.Equal(2, Find.All<Body>().Count(static body => body is { Name: "Flight", Position.Y: < 4 }));
        AssertSeenByLateJoiner();
    }
}
