/*
 * Checks that a guest who joins a street room late is given its present state, not its starting
 * one. The host's vehicles and door are disturbed first, then the guest's lines and places are
 * compared with the host's.
 */
using KZ.Content;
using KZ.Show;
using KZ.Stages.Street;
using KZ.Vehiculos;
using Tests.game.session;

namespace Tests.content.street;

public sealed class StreetGuestTests : SessionTest
{
    [Fact]
    public void Who_joins_late_sees_the_same_doors_trucks_and_lorry()
    {
        BeginRoomOn(StreetsRemake.Key);

        var (traffic, lorry) = (Find.First<KZStreetTrafico>()!, Find.First<KZCamionManejable>()!);
        (traffic.activo, lorry.pruebaAcelerador) = (false, -1);
        var truck = traffic.SacarVehiculo()!.Get<KZCamionTrafico>()!;
        // Time passes at throttle -1 and again after it is released, so the lorry stands elsewhere
        // than at its start when the guest compares.
        Seconds(0.6);
        lorry.pruebaAcelerador = 0;
        Seconds(3);
        truck.Frenar(1000);
        Find.First<KZPuertaGaraje>()!.Cerrar();
        Seconds(4);

        var late = Join();
        Live(() => late.Lines.Any(static line => line.StartsWith(": street")));
        Assert.Contains($": street {StreetWatch.State()}", late.Lines);
        Assert.Contains(late.Places, place => Vector3.Distance(place, lorry.Transform.Position) < 0.1f);
    }
}
