/*
 * Hosts the elevators with one cable snapped and the shaft racing, then checks what a process that
 * joins late reports.
 */
using KZ.Content;
using Tests.game.session;

namespace Tests.content.elevators;

public sealed class ElevatorsGuestTests : SessionTest
{
    [Fact]
    public void A_second_process_that_joins_late_sees_the_snapped_cable_and_the_shaft_race()
    {
        BeginRoomOn(Elevators.Key);
        var director = Find.First<Elevators_Logic>()!;
        // The pending stop would otherwise go on steering the cars after the malfunction is
        // forced.
        director.CancelLater(director.Stop);
        director.TriggerMalfunction();
        director.cars[1].rightCables[1].Health = 0;
        // The host's shaft keeps this speed, however long the joining takes.
        foreach (var section in director.chunks) (section.speed, section.Enabled) = (10, false);
        Seconds(1);

        var late = Join();
        Live(() => late.Lines.Any(static line => line.StartsWith(": fans")));

        // A slash stands for a snapped cable, and just one was cut.
        Assert.Contains(late.Lines, static line => line.StartsWith(": chains") && line.Count(static mark => mark == '/') == 1);
        Assert.Matches(@": shaft Up (9|1[0-4])\n", string.Join('\n', late.Lines));
    }
}
