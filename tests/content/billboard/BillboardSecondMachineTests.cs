/*
 * Cuts two stays, lets their sections fall and then joins a second process, whose list of places
 * must match the host's pair by pair.
 */
using KZ.Content;
using KZ.Misc;
using KZ.Show;
using Tests.game.session;

namespace Tests.content.billboard;

public sealed class BillboardSecondMachineTests : SessionTest
{
    [Fact]
    public void A_second_process_sees_the_same_sections_up_and_down()
    {
        BeginRoomOn(Billboard.Key);

        // Nobody starts on these two.
        var stays = Find.All<Cable>();
        stays[1].Break();
        stays[8].Break();
        Seconds(12);
        var late = Join();
        Live(() => late.Places.Any());

        var sections = Find.All<Body>().FindAll(static body => body.Name == "Walkway");
        // Both cut sections must be down, or the comparison would cover hanging ones alone.
        Assert.Equal(2, sections.Count(static section => section.Position.Y < 0));
        // Zip stops at the shorter list, so a missing place would show up only here.
        Assert.Equal(JoinScene.Places().Count(), late.Places.Count());
        Assert.All(JoinScene.Places().Zip(late.Places),
            static pair => Assert.True(Vector3.Distance(pair.First, pair.Second) < 0.3f, $"{pair}"));
    }
}
