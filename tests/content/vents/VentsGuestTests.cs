/*
 * Shortens the fans' times on the host so that the second spin comes quickly, snaps a plank, and
 * holds that spin for a guest who joins late. The guest's lines must give both fans' pitch and as
 * many places below -13 as the host has.
 */
using KZ.Content;
using KZ.Game;
using KZ.Show;
using Tests.game.session;

namespace Tests.content.vents;

public sealed class VentsGuestTests : SessionTest
{
    [Fact]
    public void Who_joins_in_the_second_spin_hears_the_fans_and_sees_their_ways_and_the_lost_plank()
    {
        BeginRoomOn(Vents.Key, seconds: 60);

        var motors = Find.All<Fan>().ConvertAll(static fan => fan.Controller);
        motors.ForEach(static motor => (motor.FanDisabledTime, motor.FanSpinTime) = (0, 0.5f));
        Find.ByName(KZVentsOleadas.PlankPrefix + "03")!.Get<Joint>()!.Snap();
        var left = Find.All<Fan>().Single(static fan => fan.Transform.Position.X < 0);
        // The left fan no longer blowing up marks the second spin. The spin time is lengthened
        // only then, as it would otherwise hold the first.
        Live(() => !left.BlowsUp);
        motors.ForEach(static motor => motor.FanSpinTime = 1000);
        Live(() => left.Strength > 0.9f);

        var late = Join();
        Live(() => late.Lines.Any(static line => line.StartsWith(": fans")));
        Assert.Contains(": fans -5 pitch -1 heard, 5 pitch 1 heard", late.Lines);
        // Item 3 of the split line is Y: \": at 1 -14 2\" gives \":\", \"at\", \"1\", \"-14\" and
        // \"2\".
        Assert.Equal(JoinScene.Places().Count(static at => at.Y < -13), late.Lines.Count(static line =>
            line.StartsWith(": at ") && float.Parse(line.Split(' ')[3], System.Globalization.CultureInfo.InvariantCulture) < -13));
    }
}
