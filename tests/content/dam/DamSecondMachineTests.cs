/*
 * Opens doors and drops bridges on a hosted dam, then lets a second process join and compares the
 * places both report.
 */
using KZ.Content;
using KZ.Game.Escalation;
using KZ.Show;
using Tests.game.session;

namespace Tests.content.dam;

public sealed class DamSecondMachineTests : SessionTest
{
    [Fact]
    public void A_second_process_that_joins_late_sees_the_same_doors_open_and_no_bridges()
    {
        BeginRoomOn(Dam.Key);
        foreach (var trigger in Find.All<EscalationTimeTrigger>().Where(static trigger => trigger.triggerOnPercent <= 50))
            trigger.OnActive.Raise();
        Seconds(10);

        var late = Join();
        // Zip stops at the shorter list without complaint, so the counts must agree before the
        // pairs mean anything.
        Live(() => late.Places.Count() == JoinScene.Places().Count());
        Assert.All(JoinScene.Places().Zip(late.Places).TakeLast(3),
            static pair => Assert.True(Vector3.Distance(pair.First, pair.Second) < 0.1f, $"{pair}"));
    }
}
