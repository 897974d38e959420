/*
 * Covers the wheel's carriages together with its sound, wind and sign, each test with objects of
 * its own. Some tests call a component directly and compare what it returns or changes, such as
 * sectors, tear-off slots or materials. Those about networked variables go through Receive, which
 * serialises values as an update and hands them to the component.
 */
using Wire;
using static BurgerBreak.BreakLocation;

namespace Tests.game.stages;

public sealed class WheelPartsTests : EngineTest
{
    /// <summary>
    /// The rows sit close to the borders between sectors. From the axle, (6, 4) is about 33.7
    /// degrees above the horizontal and counts as Top, while (7, 4) at about 29.7 degrees counts as
    /// Left. Positive x is the Left side.
    /// </summary>
    [Theory]
    [InlineData(0, 8, Top)]
    [InlineData(6, 4, Top)]
    [InlineData(7, 4, Left)]
    [InlineData(7, -3.9f, Left)]
    [InlineData(-8, 0, Right)]
    [InlineData(-6, -4, Bottom)]
    [InlineData(0.1f, -8, Bottom)]
    public void A_place_on_the_wheel_lies_in_one_sector_however_the_axle_has_turned(float x, float y, BurgerBreak.BreakLocation sector)
    {
        var axle = new GameObject("Axle", new GameObject("Frame").Transform);
        // The 70 degree turn must not matter: places are given as offsets from the axle's position
        // in world axes.
        axle.Transform.SetPose(new(3, 10, 0), Maths.FromEuler(0, 0, 70));
        var carriage = new GameObject("Carriage").Add<BurgerBreak>(tear => tear.WheelAxle = axle);
        // Asking about every sector proves that exactly one claims the place, so neighbours
        // neither overlap nor leave a gap.
        Assert.Equal([sector], Enum.GetValues<BurgerBreak.BreakLocation>()
            .Where(one => carriage.CheckBreakLocation(new(3 + x, 10 + y, 1), one)));
    }

    [Fact]
    public void Nine_carriages_are_torn_off_in_four_stages_and_the_last_at_the_bottom()
    {
        (float, float, int, int)[] expected =
        [
            (150, 20, 13, 12), (168.75f, 20, 13, 12), (187.5f, 16.67f, 13, 12), (206.25f, 16.67f, 13, 12), (225, 13.33f, 13, 12),
            (243.75f, 13.33f, 13, 12), (262.5f, 10, 15, 12), (275, 10, 15, 12), (287.5f, 10, 15, 2),
        ];
        // The impulse falls in four stages, 20, 16.67, 13.33 and 10, for two, two, two and three
        // carriages. The gap between times is 18.75 up to 262.5 and 12.5 after that.
        Assert.Equal(expected, new GameObject("Wheel").Add<BurgerBreakController>().Schedule(9)
            .Select(static slot => (MathF.Round(slot.Time, 2), MathF.Round(slot.Impulse, 2), (int)slot.First, (int)slot.Second)));
    }

    [Theory]
    [InlineData(float.NaN, 0.5f, 0.5f)]
    [InlineData(float.PositiveInfinity, 0.5f, 0.5f)]
    [InlineData(-7, 0, -7)]
    [InlineData(1e30f, 1, 1e30f)]
    public void A_hostile_number_leaves_dwell_and_speed_usable(float hostile, float share, float speed)
    {
        var (dwell, hum) = (new GameObject("Carriage").Add<BurgerDwell>(), new GameObject("Hum").Add<WheelAmbientAudio>());
        // A good 0.5 comes first, so the rows show what the bad number does to it: NaN and
        // infinity leave 0.5 in place, while -7 and 1e30 bring the share to 0 and 1 but pass into
        // the speed unchanged.
        foreach (var number in (float[])[0.5f, hostile])
        {
            Receive(dwell, 5, writer => writer.WritePackedUInt32(uint.MaxValue), writer => writer.Write(number));
            Receive(hum, 1, writer => writer.Write(number));
        }
        hum._lastUpdate = -1;
        Assert.Equal((share, speed, true), (dwell.Percentage, hum.WheelSpeed, dwell.bruisersInside >= 0));
    }

    [Fact]
    public void A_client_that_is_told_of_the_collapse_snaps_once()
    {
        var audio = new GameObject("Audio").Add<Audio.AudioController>();
        var snap = new AudioClip("Snap", new float[48_000]);
        var dwell = new GameObject("Carriage").Add<BurgerDwell>(made => made._snapAudioClip = snap);
        // Mask 6 is bits 2 and 4, the flag and then the share. The repeated update must not start
        // a second source with the clip.
        for (var i = 0; i < 2; i++) Receive(dwell, 6, static writer => writer.Write(true), static writer => writer.Write(1f));
        Assert.Single(audio.GetAllInChildren<AudioSource>(), source => source.Clip == snap);
    }

    [Fact]
    public void The_last_wind_lifts_by_five_and_leaves_gravity_as_it_was()
    {
        var (air, calm) = (new GameObject("Wind"), Physics.Gravity);
        var levels = air.Add<EscalationSystem>(static system => system.status = EscalationSystem.Escalation.final);
        air.Add<WindEscalation>(wind => wind.escalationSystem = levels);
        Steps(50);
        Assert.InRange(Physics.Gravity.Y - calm.Y, 4, 6);
        air.Destroy();
        // Gravity is shared by the whole physics world, so a lift left behind would reach
        // everything simulated later.
        Assert.Equal(calm, Physics.Gravity);
    }

    [Fact]
    public void A_sign_keeps_its_burnt_ring_when_the_other_goes()
    {
        Material board = Material.Lit(Colour.White), burnt = Material.Lit(Colour.Black);
        var look = new GameObject("Sign").Add<MeshRenderer>(renderer => renderer.SharedMaterials = [board, board, board]);
        var sign = look.GameObject.Add<SignBulbBreaker>(rings => rings.brokenMaterial = burnt);
        Frames(1);
        sign.BreakInnerBulb();
        // Slot 1 is the inner ring and slot 2 the outer one; slot 0 keeps its material throughout.
        Assert.Equal([board, burnt, board], look.SharedMaterials);
        sign.BreakOuterBulb();
        Assert.Equal([board, burnt, burnt], look.SharedMaterials);
    }

    /// <summary>Hands a component an update of its variables.</summary>
    internal static void Receive(NetworkBehaviour target, uint dirtyBits, params Action<NetworkWriter>[] values)
    {
        var writer = new NetworkWriter();
        // The mask goes first and the values follow in the order of their bits. Mask 5, for
        // instance, announces bits 1 and 4 and needs exactly two values, otherwise the reader
        // loses its place.
        writer.WritePackedUInt32(dirtyBits);
        foreach (var write in values) write(writer);
        target.OnDeserialize(new NetworkReader(writer.ToArray()), initialState: false);
    }
}
