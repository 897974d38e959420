using KZ.Content;
using KZ.Gamemodes;
using KZ.Gamemodes.CTF;
using KZ.Show;
using Tests.game.props;
using static KZ.NetworkedInput.InputState;

namespace Tests.content.sea;

public sealed class BuoyTests : SeaTest
{
    /// <summary>The outer floe at the far side, on which nobody starts.</summary>
    static BuoyStageMechanics FarFloe => Find.All<BuoyStageMechanics>().MaxBy(static floe => floe.Transform.Position.Z)!;

    [Fact]
    public void A_floe_cracks_once_and_in_place_when_the_shark_is_near_and_carries_a_bruiser_for_a_while()
    {
        Begin(Buoy.Key);
        var (floe, cracks) = (FarFloe, 0);
        var twin = floe.physicsIce!;
        (floe.shark, twin.centripicalForce) = (new GameObject("Fin").Transform, 0);
        floe.Cracked += () => cracks++;
        Assert.False(twin.GameObject.Active);
        floe.Transform.Position = new Vector3(3, 0, 15);
        Bruiser(0).Put(floe.Transform.Position + Vector3.UnitY * Buoy.Top);
        Approach(1.6f);
        Assert.Equal(0, cracks);
        Approach(1.4f);
        Assert.False(floe.GameObject.Active);
        Assert.InRange(Vector3.Distance(twin.Transform.Position, new(3, 0, 15)), 0, 0.3f);

        Seconds(20);
        Assert.True(PlaceOf(0).Y > 0.4f, $"{PlaceOf(0)}");
        Until(() => !twin.Get<NavSurface>()!.Enabled, 17);
        Until(() => !twin.GameObject.Active, 14);
        floe.BreakIce();
        Seconds(1);
        Assert.Equal((1, false, false), (cracks, floe.GameObject.Active, twin.GameObject.Active));

        void Approach(float distance)
        {
            floe.shark!.Position = floe.Transform.Position + Vector3.UnitX * distance;
            Steps(2);
        }
    }

    [Fact]
    public void Nobody_stays_below_a_floe_even_with_hands_that_want_to_hold_on()
    {
        Begin(Buoy.Key);
        Bruiser(0).Put(FarFloe.Transform.Position + new Vector3(1, -2, 0));
        Bruiser(0).Steer(-Vector3.UnitZ);
        foreach (var hand in (string[])[INPUT_GRAB_LEFT, INPUT_GRAB_RIGHT]) Bruiser(0).inputHandler!.SetDigitalInput(hand, true);
        Until(static () => PlaceOf(0).Y > -0.6f, 8);
    }

    [Fact]
    public void In_koth_a_lost_floe_comes_back_at_the_rim_and_can_crack_again()
    {
        Begin(Buoy.Key, GameModeEnum.KingOfTheHill);
        var floe = FarFloe;
        floe.BreakIce();
        floe.physicsIce!.Transform.LocalScale = new Vector3(0.05f);
        Until(() => floe.GameObject.Active, 2);
        Seconds(4);
        Assert.True(floe.Transform.Position is { Y: > -0.3f and < 0.3f, Z: > 10 }, $"{floe.Transform.Position}");
        floe.BreakIce();
        Assert.Equal((true, Vector3.One), (floe.physicsIce.GameObject.Active, floe.physicsIce.Transform.LocalScale));
    }

    [Fact]
    public void For_the_flags_the_floes_with_the_bases_stay_and_a_flag_floats_for_a_while_before_it_comes_back()
    {
        Begin(Buoy.Key, GameModeEnum.CaptureTheFlag);
        var bases = Find.All<FlagCapturePoint>().ConvertAll(static point => point.Transform.Position);
        var flag = Find.First<Flag>()!;
        flag.Get<Body>()!.Teleport(new(0, 0.5f, 15), Quaternion.Identity);
        Seconds(5);
        Assert.True(flag.Transform.Position.Y > -1, $"{flag.Transform.Position}");
        Until(() => flag == null || flag.Captured, 15);
        Assert.Equal(2, bases.Count);
        Assert.All(bases, static place =>
        {
            var floe = Find.All<BuoyStageMechanics>().MinBy(floe => Vector3.Distance(floe.Transform.Position, place))!;
            floe.BreakIce();
            Assert.True(floe.GameObject.Active);
            Assert.InRange(((floe.Transform.Position - place) with { Y = 0 }).Length(), 0, 0.1f);
        });
    }

    [Fact]
    public void The_shark_comes_up_right_below_somebody_on_the_ice()
    {
        Begin(Buoy.Key);
        Bruiser(0).Put(FarFloe.Transform.Position + new Vector3(1, Buoy.Top, 0));
        Bruiser(1).Put(new(0, Buoy.Top, 0));
        Seconds(1);
        Assert.All(Sharks[0].breachNodes,
            static node => Assert.InRange(((node.Position - PlaceOf(0)) with { Y = 0 }).Length(), 0, 0.5f));
    }

    [Fact]
    public void One_bruiser_at_the_buoys_rim_rings_its_bell()
    {
        Begin(Buoy.Key);
        var bell = Find.First<BuoyBell>()!;
        (bell.audioClip, bell.Enabled) = ([new AudioClip("Bell", new float[48_000])], true);
        Seconds(1);
        Assert.False(bell.audioSource.Playing);
        Bruiser(0).Put(Seats.PointAt(45, 1.35f, Buoy.Top));
        Until(() => bell.audioSource.Playing, 3);
    }
}
