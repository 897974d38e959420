using KZ.Config;
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Online;
using KZ.Show;
using Tests.game.session;

namespace Tests.content.towers;

public sealed class TowersSecondMachineTests : SessionTest
{
    [Fact]
    public void A_second_process_that_joins_late_sees_the_same_flights_and_posts_up_and_down()
    {
        Host(HostKind.Room);
        KZConexionDirecta.AnfitrionEnRed = true;
        GameManagerNew.Instance!.ChangeRotationConfig(
            KZConfigLoader.CreateRotationConfig([Towers.Key], GameModeEnum.Melee, 1, random: false, 120, 9), 0);
        Until(static () => Scenes.Active.Name == Towers.Key && Wire.NetworkManager.LoadSystem!.IsDone);
        Join("-players", "2");
        Live(static () => State == GameManagerNew.GameState.Active);

        // Nothing is to be in the air while the places are compared.
        foreach (var timed in Find.All<RandomBreak>()) timed._broken = true;
        var stair = Find.First<SlowDestroyTowersStairwell>()!;
        (stair.delayA, stair.delayB, stair.delayC, stair.minBreakGap, stair.maxBreakGap) = (2, 2, 999, 999, 999);
        stair.BreakStairs();
        Seconds(14);
        var late = Join();
        Live(() => late.Places.Any());

        Assert.Equal(2, Find.All<Body>().Count(static body => body is { Name: "Flight", Position.Y: < 4 }));
        Assert.Equal(JoinScene.Places().Count(), late.Places.Count());
        Assert.All(JoinScene.Places().Zip(late.Places),
            static pair => Assert.True(Vector3.Distance(pair.First, pair.Second) < 0.3f, $"{pair}"));
    }
}
