/*
 * Cuts one yarn link and frays another on a hosted gondola, then checks that a process joining
 * late reports the same.
 */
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
        // Wind would sway the baskets, whose places are compared at the end.
        Find.First<Gondola_Wind>()!.Enabled = false;
        Join("-players", "2");
        Live(static () => State == GameManagerNew.GameState.Active);
        var links = Find.All<Gondola_Cable>();
        // Read before the loop, which overwrites the health it is derived from.
        var fraying = links[33].health / 3;
        // The loose end of the cut yarn would wear the rest a little.
        foreach (var link in links) link.health = float.PositiveInfinity;
        (links[1].health, links[33].health) = (0, fraying);
        Seconds(8);

        var late = Join();
        Live(() => late.Lines.Any(static line => line.StartsWith(": fans")));

        // One mark per link, in groups of five. The slash is link 1, which is cut; the 3, fourth
        // in the seventh group, is link 33 with a third of its health.
        Assert.StartsWith("9/999, 99999, 99999, 99999, 99999, 99999, 99939, 99999, ", JoinScene.Chains());
        Assert.Contains($": chains {JoinScene.Chains()}", late.Lines);
        Assert.All(JoinScene.Places().Zip(late.Places),
            static pair => Assert.True(Vector3.Distance(pair.First, pair.Second) < 0.3f, $"{pair}"));
    }
}
