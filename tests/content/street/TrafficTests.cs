/*
 * Checks the street's trucks: when they brake for a walker, how they queue, how often they set
 * out, and how copies of them follow relayed records. The constructor starts a match with
 * automatic traffic off, so trucks come only when a test sends one, turns the traffic on or relays
 * a record. Distances are measured along x, towards which the trucks drive in the negative
 * direction. The relay tests build raw messages and hand them to the same entry point that takes
 * states for the scene.
 */
using KZ.Content;
using KZ.Online;
using KZ.Show;
using KZ.Stages.Street;
using Tests.game.rules;

namespace Tests.content.street;

public sealed class TrafficTests : MatchTest
{
    readonly KZStreetTrafico traffic;

    /// <summary>
    /// xUnit makes a new instance for each test and each row of a theory, so every case starts with
    /// a match of its own.
    /// </summary>
    public TrafficTests()
    {
        Play(StreetsRemake.Key, players: 1);
        traffic = Find.First<KZStreetTrafico>()!;
        (traffic.activo, traffic.velocidad) = (false, 10);
    }

    KZCamionTrafico Send()
    {
        var truck = traffic.SacarVehiculo()!.Get<KZCamionTrafico>()!;
        // A truck that braked by chance would upset the measured times and gaps.
        truck.probabilidadFrenazo = 0;
        return truck;
    }

    /// <summary>
    /// Trucks drive towards negative x, so the front lies at a smaller x than the position.
    /// </summary>
    static float Nose(KZCamionTrafico truck) => truck.Transform.Position.X - truck.morro;

    [Theory]
    [InlineData(12, false, true, false)]
    [InlineData(1.5f, false, false, true)]
    [InlineData(12, true, false, true)]
    public void A_truck_waits_for_whom_it_sees_in_time_and_runs_over_all_others(float metres, bool asleep, bool waits, bool runsOver)
    {
        var (truck, walker) = (Send(), Bruiser(0));
        // At speed 10 a gap of 12 m leaves 1.2 s and one of 1.5 m only 0.15 s, which is too late
        // to brake.
        Until(() => Nose(truck) < 20 + metres);
        walker.Put(new(20, 0, StreetsRemake.Lane));
        if (asleep) walker.statusHandeler.AddDamage(InteractableObject.Damage.Object, 1000, null);

        var (stood, fastest) = (0f, 0f);
        Until(() =>
        {
            // Only steps at a speed of exactly zero count, so braking and starting off are not
            // part of the time stood.
            stood += truck.Velocidad == 0 ? Clock.Step : 0;
            fastest = Math.Max(fastest, -walker.bodyHandeler.Chest.PartRigidbody!.Velocity.X);
            return Nose(truck) < 18.5f;
        });
        // The lorry's patience runs out from the moment it begins to brake, which takes a second.
        Assert.InRange(stood, waits ? 1.2f : 0, waits ? 1.8f : 0);
        if (waits) Assert.Equal(truck.velocidadImpaciente, truck.Velocidad, 0.01f);
        Assert.Equal((runsOver, runsOver), (walker.IsLimp, fastest > 6));
        Assert.True(walker.bodyHandeler.Hips.Position.X < Nose(truck), "He is not in front of the bumper.");
    }

    [Fact]
    public void A_truck_queues_behind_one_that_stands_and_both_arrive_when_that_drives_on()
    {
        var arrived = 0;
        traffic.OnVehiculoLlega += _ => arrived++;
        var first = Send();
        Seconds(3);
        first.Frenar(1000);
        var second = Send();
        Seconds(6);
        // The gap runs from the second truck's nose to the rear of the first, which is the largest
        // x of its collider.
        Assert.InRange(Nose(second) - first.Get<Body>()!.GetInChildren<Collider>()!.Bounds.Max.X, 0.3f, 1.6f);
        Assert.Equal(0, second.Velocidad, 0.05f);

        first.Reanudar();
        Until(() => traffic.VehiculosEnRuta == 0);
        Assert.Equal(2, arrived);
    }

    [Fact]
    public void A_convoy_follows_closely_and_never_overfills_the_route()
    {
        var times = new List<double>();
        traffic.OnVehiculoSale += truck =>
        {
            truck.Get<KZCamionTrafico>()!.probabilidadFrenazo = 0;
            times.Add(Clock.Now);
            // The truck that is just leaving is already counted, hence at least 1.
            Assert.InRange(traffic.VehiculosEnRuta, 1, 2);
        };
        traffic.activo = true;
        traffic.probabilidadConvoy = 1;
        traffic.maximoVehiculos = 2;
        traffic.intervalo = 3;
        Until(() => times.Count == 3, 30);
        Assert.Equal(2.5, times[1] - times[0], 0.1);
        // The second truck follows after 2.5 s and fills the route of two, so the third has to
        // wait until one has arrived.
        Assert.InRange(times[2] - times[0], 9, 10.1);
    }

    [Fact]
    public void Copies_come_and_go_with_the_records_and_bad_records_change_nothing()
    {
        // After the count each truck has an id, three coordinates, an angle and a speed. Truck 7
        // starts at x 10 with speed 8 and drives on for 0.25 s, so it stops at 10 - 8 * 0.25 = 8.
        Tell(traffic, (byte)2, 7, 10f, 0f, -2f, 270f, 8f, 9, -10f, 0f, -2f, 270f, 0f);
        Seconds(1);
        // Without news a copy drives on for a quarter of a second.
        Assert.Equal([(7, 8), (9, -10)], Copies());

        Expect("A relayed number");
        // The NaN belongs to truck 11, yet the good values for truck 7 are dropped too: a message
        // counts whole or not at all.
        Tell(traffic, (byte)2, 7, 0f, 0f, -2f, 270f, 0f, 11, 0f, 0f, -2f, 270f, float.NaN);
        Seconds(1);
        Assert.Equal([(7, 8), (9, -10)], Copies());
        // Truck 7 is missing from this record, and that alone removes its copy.
        Tell(traffic, (byte)1, 9, -12f, 0f, -2f, 270f, 0f);
        Seconds(1);
        Assert.Equal([(9, -12)], Copies());

        var door = Find.First<KZPuertaGaraje>()!;
        Tell(door, -5f, 40f);
        // Both numbers are out of range and end at the limits 0 and 1: the door is to be shut but
        // starts fully open, and then closes by itself.
        Assert.Equal((false, 1), (door.Abierta, door.Apertura));
        Seconds(3);
        Assert.Equal((0, 10), (door.Apertura, door.GetAllInChildren<Collider>().Count(static slat => slat.Enabled)));

        static IEnumerable<(int, float)> Copies() =>
            Find.All<KZCamionTrafico>().Select(static truck => (truck.idRed, MathF.Round(truck.Transform.Position.X))).Order();
    }

    /// <summary>Hands the relay a message with one record.</summary>
    static void Tell(Relayed receiver, params object[] values)
    {
        // Whatever is neither byte nor int is unboxed as a float, so a double among the values
        // would throw; literals need their f.
        byte[] record = [.. values.SelectMany(static value => value switch
        {
            byte one => [one],
            int whole => BitConverter.GetBytes(whole),
            _ => BitConverter.GetBytes((float)value),
        })];
        // Three ints come before the record: the number of records, the receiver's key and the
        // length in bytes.
        KZRedEscena.ApplyStates([.. ((int[])[1, receiver.Clave, record.Length]).SelectMany(BitConverter.GetBytes), .. record]);
    }
}
