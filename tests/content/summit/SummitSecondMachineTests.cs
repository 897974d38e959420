/*
 * Checks that a process joining late shows a cable car where the host has it, after a trip and
 * with one arm broken. The director's free movement is off, so that only the test moves the car.
 */
using KZ.Content;
using KZ.Game;
using KZ.Show;
using KZ.Stages.Summit;
using Tests.game.session;

namespace Tests.content.summit;

public sealed class SummitSecondMachineTests : SessionTest
{
    [Fact]
    public void A_second_process_that_joins_late_sees_a_car_tilted_and_away_where_the_host_has_it()
    {
        HostRoomOn(Summit.Key);
        var director = Find.First<TelefericosManager>()!;
        director.movimientoLibre = false;
        Join("-players", "2");
        Live(static () => State == GameManagerNew.GameState.Active);
        var red = director.cabinaRoja;
        red.ViajarA(Vector3.Lerp(red.Encuentro, red.EstacionInicial, 0.3f), 6, 3);
        red.Soportes[0].Romper();
        Seconds(10);

        var late = Join();
        // The places are paired by their order, so both lists must first have the same length.
        Live(() => late.Places.Count() == JoinScene.Places().Count());
        Assert.All(JoinScene.Places().Zip(late.Places).TakeLast(2),
            static pair => Assert.True(Vector3.Distance(pair.First, pair.Second) < 0.1f, $"{pair}"));
    }
}
