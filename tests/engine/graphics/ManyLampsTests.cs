/*
 * Tests which lamps light a thing when more of them reach it than the settings or the renderer
 * allow. The constructor makes the dark scene for each test case, Lamps sets up the ring, and
 * Brightness reads the wall behind one lamp against its unlit middle. Light there therefore comes
 * from the lamps alone.
 */
using KZ.Content;

namespace Tests.engine.graphics;

/// <summary>A dark wall, 40 m wide, with a ring of lamps before it.</summary>
public sealed class ManyLampsTests : PictureTest
{
    public ManyLampsTests()
    {
        // A half height of 20 shows 40 m on 64 pixels, which gives the 1.6 pixels per metre that
        // Brightness uses.
        var camera = Look();
        (camera.Orthographic, camera.OrthographicSize) = (true, 20);
        Surroundings.SetAmbient(Colour.Black);
        Surroundings.ReflectionIntensity = 0;
        // The wall is a single piece, yet the ring of 16 must light it in spite of this limit.
        PictureSettings.LampsOnObject = 8;
        new ToySet().Box(new Vector3(0, 0, 10), new Vector3(40, 40, 1), Colour.White).Show("Wall", Material.Lit(Colour.White));
    }

    [Fact]
    public void One_big_piece_of_a_set_is_lit_by_more_than_eight_lamps()
    {
        var lamps = Lamps(16);
        var picture = Draw();
        Assert.All(lamps, lamp => Assert.True(Brightness(picture, lamp) > 0.3f));
    }

    [Fact]
    public void A_lamp_that_drops_out_of_the_sixteen_fades_and_then_its_successor_fades_in()
    {
        var lamps = Lamps(17);
        // All lamps are equally far, so intensity ranks them: at 0.1 the last one is left out of
        // seventeen, and once it rises to 2, the first with 0.5 is the weakest.
        var (leaving, coming) = (lamps[0], lamps[16]);
        (leaving.Intensity, coming.Intensity) = (0.5f, 0.1f);
        var picture = Draw();
        var full = Brightness(picture, leaving);
        Assert.InRange(full, 0.2f, 1);
        Assert.InRange(Brightness(picture, coming), 0, 0.02f);

        coming.Intensity = 2;
        var (outs, ins) = (new List<float>(), new List<float>());
        for (var frame = 0; frame < 30; frame++)
        {
            picture = Draw();
            outs.Add(Brightness(picture, leaving) / full);
            ins.Add(Brightness(picture, coming));
        }
        // At least five frames with a value in between prove a gradual change; a sudden switch
        // would have none.
        Assert.True(outs.Count(static share => share is > 0.1f and < 0.95f) >= 5 && outs[^1] < 0.05f, string.Join(' ', outs));
        Assert.True(ins.Count(light => light > 0.1f && light < ins[^1] * 0.95f) >= 5, string.Join(' ', ins));
    }

    /// <param name="aside">How far the spot is from the box's middle; at 0.6 it sits on its side, like a lorry's headlight.</param>
    [Theory]
    [InlineData(1.5f, 4)]
    [InlineData(0.6f, 5)]
    public void A_spot_that_looks_elsewhere_takes_no_other_lamps_place(float aside, float depth)
    {
        // With room for one lamp, choosing the stronger headlamp would leave the box's front dark.
        PictureSettings.LampsOnObject = 1;
        Box(new Vector3(0, 0, 5), Vector3.One, Material.Lit(Colour.White));
        var lantern = new GameObject("Lantern").Add<Light>(static lamp =>
        {
            lamp.Kind = LightKind.Point;
            lamp.Range = 10;
            lamp.Intensity = 4;
        });
        var headlamp = new GameObject("Headlamp").Add<Light>(static lamp =>
        {
            lamp.Kind = LightKind.Spot;
            lamp.Range = 10;
            lamp.Intensity = 40;
            lamp.SpotAngle = 50;
        });
        (lantern.Transform.Position, headlamp.Transform.Position) = (new Vector3(0, 0, 2), new Vector3(aside, 0, depth));
        // Looks straight along positive x, away from the box, which lies outside its cone of 25
        // degrees to each side.
        headlamp.Transform.LookAt(new Vector3(9, 0, depth));
        Assert.InRange(Draw()[32, 32].R, 0.2f, 1);
    }

    /// <summary>Lamps on a circle, all as far from the camera.</summary>
    static List<Light> Lamps(int count) => [.. Enumerable.Range(0, count).Select(i =>
    {
        var lamp = new GameObject("Lamp").Add<Light>(static lamp =>
        {
            lamp.Kind = LightKind.Point;
            lamp.Range = 3;
            lamp.Intensity = 2;
        });
        var (sine, cosine) = MathF.SinCos(MathF.Tau * i / count);
        // One metre before the wall, a range of 3 reaches 2.8 m along it. Seventeen lamps stand
        // 5.9 m apart, so their lights don't overlap and each spot shows one lamp. Lamp 0, at (0,
        // 16), is read at pixel (32, 57).
        lamp.Transform.Position = new Vector3(sine * 16, cosine * 16, 8.5f);
        return lamp;
    })];

    /// <summary>How much brighter the wall is behind a lamp than in its unlit middle.</summary>
    static float Brightness(Picture picture, Light lamp) =>
        picture[(int)(32 + lamp.Transform.Position.X * 1.6f), (int)(32 + lamp.Transform.Position.Y * 1.6f)].R - picture[32, 32].R;
}
