using KZ.Config;
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Online;
using KZ.Show;
using Tests.game.session;

namespace Tests.content.vents;

public sealed class VentsGuestTests : SessionTest
{
    [Fact]
    public void Who_joins_in_the_second_spin_hears_the_fans_and_sees_their_ways_and_the_lost_plank()
    {
        Host(HostKind.Room);
        KZConexionDirecta.AnfitrionEnRed = true;
        GameManagerNew.Instance!.ChangeRotationConfig(KZConfigLoader.CreateRotationConfig([Vents.Key], GameModeEnum.Melee, 1,
            random: false, 60, 9), 0);
        Until(static () => Scenes.Active.Name == Vents.Key && Wire.NetworkManager.LoadSystem!.IsDone);
        Join("-players", "2");
        Live(static () => GameManagerNew.Instance.CurrentState == GameManagerNew.GameState.Active);

        var motors = Find.All<Fan>().ConvertAll(static fan => fan.Controller);
        motors.ForEach(static motor => (motor.FanDisabledTime, motor.FanSpinTime) = (0, 0.5f));
        Find.ByName(KZVentsOleadas.NombreTablon + "03")!.Get<Joint>()!.Snap();
        var left = Find.All<Fan>().Single(static fan => fan.Transform.Position.X < 0);
        Live(() => !left.Blows);
        motors.ForEach(static motor => motor.FanSpinTime = 1000);
        Live(() => left.Strength > 0.9f);

        var late = Join();
        Live(() => late.Lines.Any(static line => line.StartsWith(": fans")));
        Assert.Contains(": fans -5 pitch -1 heard, 5 pitch 1 heard", late.Lines);
        Assert.Equal(JoinScene.Places().Count(static at => at.Y < -13), late.Lines.Count(static line =>
            line.StartsWith(": at ") && float.Parse(line.Split(' ')[3], System.Globalization.CultureInfo.InvariantCulture) < -13));
    }
}
