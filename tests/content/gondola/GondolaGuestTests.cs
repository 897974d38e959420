using KZ.Content;
using KZ.Game;
using KZ.Show;
using Tests.game.session;

namespace Tests.content.gondola;

public sealed class GondolaGuestTests : SessionTest
{
    [Fact]
    public void A_second_process_that_joins_late_sees_the_same_yarn_cut_and_frayed()
    {
        HostRoomOn(Gondola.Key);
        Find.First<Gondola_Wind>()!.Enabled = false;
        Join("-players", "2");
        Live(static () => State == GameManagerNew.GameState.Active);
        var links = Find.All<Gondola_Cable>();
        (links[1].health, links[33].health) = (0, links[33].health / 3);
        Seconds(8);

        var late = Join();
        Live(() => late.Lines.Any(static line => line.StartsWith(": fans")));

        // The basket that sags wears the yarn a little more.
        Assert.Matches(@"\d/\d{3}.*\d{3}[1-3]\d", JoinScene.Chains());
        Assert.Contains($": chains {JoinScene.Chains()}", late.Lines);
        Assert.All(JoinScene.Places().Zip(late.Places),
            static pair => Assert.True(Vector3.Distance(pair.First, pair.Second) < 0.3f, $"{pair}"));
    }
}
