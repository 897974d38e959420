/*
 * Builds small scenes of lamps, boxes and balls and judges them by a few pixels, chosen from where
 * each thing projects. Look gives the camera, Shine a sun with shadows, and Box the things; Draw
 * then renders and returns the picture. Several tests draw repeatedly while changing one setting
 * or lamp, so later checks build on the state left by earlier steps. Rows count from the bottom,
 * and the middle is pixel (32, 32).
 */
namespace Tests.engine.graphics;

/// <summary>How light, air and materials look, by the pixels of small pictures.</summary>
public sealed class LookTests : PictureTest
{
    [Theory]
    [InlineData("F5502C"), InlineData("FFB81F"), InlineData("A5D42A"), InlineData("1FB66B")]
    [InlineData("1FC3DB"), InlineData("3A6BF0"), InlineData("9B4DF2"), InlineData("F55CA8")]
    public void A_players_colour_keeps_its_hue_in_sun_and_shade(string hex)
    {
        Look();
        // The sun shines towards positive x, so the left side of the ball is lit and the right
        // side lies in shade.
        Shine(new Colour(1, 0.92f, 0.78f), 1.15f, new Vector3(1, -0.5f, 0.3f));
        var colour = Colour.FromHex(hex)!.Value;
        var ball = new GameObject("Ball").Add<MeshRenderer>();
        ball.Transform.Position = new Vector3(0, 0, 2.2f);
        // With radius 1 at distance 2.2 the ball spans about pixels 4 to 60, so the samples from
        // 12 to 54 all fall on it.
        ball.Mesh = MeshKit.Sphere(1, 32);
        ball.SharedMaterial = Material.Make("KerfuffleZoo/Surface/VinylOrMetal");
        ball.SharedMaterial!.SetColour("_BaseColor", colour);
        var picture = Draw();

        foreach (var x in new[] { 12, 20, 28, 36, 44, 52 })
        {
            var seen = picture[x, 24];
            // Hue runs from 0 to 1 here, hence the factor 360 to get degrees.
            var away = MathF.Abs(Maths.AngleBetween(colour.ToHsv().Hue * 360, seen.ToHsv().Hue * 360));
            Assert.True(away < 8, $"{hex} at {x} is seen as {seen.ToHex()}, {away:0} degrees away");
        }
        Assert.True(picture[12, 24].ToHsv().Value > picture[52, 24].ToHsv().Value + 0.15f, "one side should lie in shade");
        Assert.True(picture[54, 24].ToHsv().Value > 0.25f, "the shade should not be black");
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_fading_wall_far_away_has_the_haze_of_a_solid_one()
    {
        Look().Far = 1000;
        // The walls meet at x = 0: pixel 20 lies on the solid one and pixel 44 on the other.
        var solid = Wall(-20, "Toybox/Lit");
        var clear = Wall(20, "Toybox/Lit");
        clear.SetFloat("_SrcBlend", 5);
        clear.SetFloat("_DstBlend", 10);
        clear.SetKeyword("_SURFACE_TYPE_TRANSPARENT", true);
        clear.Queue = 3000;
        var picture = Draw();
        // The second wall is blended but still has full alpha, so both must show the same hazed
        // black.
        Assert.True(((Vector4)picture[20, 32] - (Vector4)picture[44, 32]).Length() < 0.02f, $"{picture[20, 32]} and {picture[44, 32]}");
        Assert.True(picture[20, 32].B > 0.5f, "black walls should have turned pale in the haze");

        clear.SetColour("_BaseColor", new Colour(0, 0, 0, 0.5f));
        var half = Draw()[44, 32];
        // Half alpha over a black background halves the light in linear values, not in the stored
        // ones: 0.6 is about 0.32 linear, half of it 0.16, which goes back to about 0.44 rather
        // than 0.3.
        Assert.Equal(MathF.Pow(0.5f * LinearColour.ToLinear(picture[44, 32].B), 1 / 2.2f), half.B, 0.02f);

        static Material Wall(float x, string shader)
        {
            var material = Material.Make(shader)!;
            material.SetColour("_BaseColor", Colour.Black);
            Box(new Vector3(x, 0, 120), new Vector3(40, 60, 1), material);
            return material;
        }
    }

    [Fact]
    public void Large_things_hide_only_what_lies_behind_their_drawn_sides()
    {
        Look();
        Plain("Ground", new Vector3(0, 0, 30), new Vector3(100, 100, 1), new Colour(0, 1, 0));
        // The eye is within both, and sees their walls from behind.
        Plain("Walls", Vector3.Zero, new Vector3(14), new Colour(1, 0, 0));
        // A negative scale turns the triangles' winding round, yet the insides must remain undrawn
        // and hide nothing.
        Plain("Mirrored walls", Vector3.Zero, new Vector3(12), new Colour(1, 0, 0)).Transform.LocalScale = new Vector3(-1, 1, 1);
        // Seen from outside, so this one must be drawn in spite of its mirrored winding.
        Plain("Mirrored", new Vector3(1.5f, 1, 4), new Vector3(2, 2, 1), new Colour(0, 0, 1)).Transform.LocalScale = new Vector3(-1, 1, 1);
        var lattice = Plain("Lattice", new Vector3(0, -1, 4), new Vector3(4, 1.8f, 0.01f), new Colour(1, 0, 1)).SharedMaterial!;
        lattice.SetKeyword("_ALPHATEST_ON", true);
        // The left texel has alpha 0 and the right one 255, so the ground shows through the left
        // half. Smoothing off keeps the border between them hard.
        lattice.SetTexture("_BaseMap", new Texture(2, 1, [255, 255, 255, 0, 255, 255, 255, 255]) { Smooth = false });

        var picture = Draw();
        // Upper left, upper right, lower left and lower right: the ground, the mirrored box, the
        // lattice's hole and its solid half.
        Assert.Equal("green blue green pink", $"{Seen(16, 48)} {Seen(48, 48)} {Seen(16, 16)} {Seen(48, 16)}");

        // Pink has to be tested first, since it would also match red and blue.
        string Seen(int x, int y) => picture[x, y] switch
        {
            { R: > 0.7f, B: > 0.7f } => "pink",
            { R: > 0.7f } => "red",
            { G: > 0.7f } => "green",
            { B: > 0.7f } => "blue",
            var other => other.ToHex(),
        };

        static MeshRenderer Plain(string name, Vector3 at, Vector3 size, Colour colour)
        {
            var material = Material.Make("Toybox/Unlit")!;
            material.SetColour("_BaseColor", colour);
            var box = Box(at, size, material);
            box.GameObject.Name = name;
            return box;
        }
    }

    [Fact]
    public void An_occluder_casts_a_shadow()
    {
        var camera = Look();
        camera.Transform.Position = new Vector3(0, 4, 0);
        // Looking down from 4 m, one metre on the floor is 32 / (4 * 0.577), about 14 pixels.
        camera.Transform.Forward = -Vector3.UnitY;
        Box(new Vector3(0, -0.5f, 0), new Vector3(20, 1, 20), Material.Lit(Colour.White)).CastsShadows = false;
        Box(new Vector3(0, 1, 0), new Vector3(0.8f, 0.1f, 0.8f), Material.Lit(new Colour(0, 0, 0)));
        Surroundings.AmbientIntensity = 0;
        Surroundings.ReflectionIntensity = 0;

        // The sun comes from the left, a spot from below in the picture, a bulb from the upper right: shadows lie opposite.
        var sun = Shine(Colour.White, 1, new Vector3(1, -1, 0));
        // The plate hangs 1 m above the floor and the sun falls at 45 degrees, so the shadow lies
        // 1 m to the right: 32 + 14 = 46.
        Shade(10, 46, 32);
        // Otherwise the sun would light up the lamp's shadow.
        sun.Destroy();

        var lamp = new GameObject("Lamp").Add<Light>();
        lamp.CastsShadows = true;
        lamp.Intensity = 30;
        lamp.Range = 20;
        lamp.Kind = LightKind.Spot;
        lamp.SpotAngle = 90;
        lamp.Transform.Position = new Vector3(0, 4, -3);
        lamp.Transform.LookAt(Vector3.Zero);
        Shade(20, 32, 44);

        lamp.Kind = LightKind.Point;
        lamp.Transform.Position = new Vector3(3, 4, 0);
        Shade(44, 20, 32);
        Assert.Empty(Complaints);

        // Expects shadow at (x, y) and light at the diagonal pixel (lit, lit), which lies clear of
        // the shadow.
        static void Shade(int lit, int x, int y)
        {
            var picture = Draw();
            Assert.True(picture[x, y].G < 0.15f, $"no shadow at {x}, {y}: {picture[x, y]}");
            Assert.True(picture[lit, lit].G > 0.5f, $"no light at {lit}: {picture[lit, lit]}");
        }
    }

    [Fact]
    public void A_degenerate_object_does_not_black_out_the_picture_under_bloom()
    {
        var camera = Look();
        camera.Profile = new VolumeProfile();
        // Bloom spreads each pixel over its neighbours, so a single NaN could blacken a wide area,
        // even the sound box in the middle.
        camera.Profile.Add<Bloom>().Intensity = 0.5f;
        Shine(Colour.White, 1, new Vector3(0, 0, 1));
        Box(new Vector3(0, 0, 4), Vector3.One, Material.Lit(Colour.White));
        // Zero height leaves a matrix that can't be inverted; the next two lines bring NaN in
        // through a colour and a lamp.
        Box(new Vector3(1.2f, -1, 5), Vector3.One, Material.Lit(Colour.White)).Transform.LocalScale = new Vector3(1, 0, 1);
        Box(new Vector3(-1.2f, 1, 5), Vector3.One, Material.Lit(new Colour(float.NaN, 1, 1)));
        new GameObject("Lamp").Add<Light>(static lamp => (lamp.Kind, lamp.Intensity) = (LightKind.Point, float.NaN));
        Assert.True(Draw()[32, 32].G > 0.5f);
    }

    [Fact]
    public void Distant_meshes_use_coarser_detail_levels_as_the_settings_say()
    {
        Look();
        var thing = Box(new Vector3(0, 0, 5), Vector3.One, Material.Make("Toybox/Unlit")!);
        // The full box reaches about 6 pixels from the middle and the small one less than 1, so
        // pixel 36 tells them apart. The last step has no mesh and leaves nothing to see.
        thing.Details = [new DetailStep(0.25f, MeshKit.Box(new Vector3(0.1f), 0)), new DetailStep(0.1f, null)];
        Assert.Equal((true, true), (Seen(32), Seen(36)));
        PictureSettings.DetailBias = 0.8f;
        Assert.Equal((true, false), (Seen(32), Seen(36)));
        PictureSettings.DetailBias = 0.1f;
        Assert.Equal((false, false), (Seen(32), Seen(36)));

        static bool Seen(int x) => Draw()[x, 32].G > 0.5f;
    }

    [Fact]
    public void Fewer_triangles_are_drawn_where_they_are_off_by_less_than_half_a_pixel()
    {
        // 64 pixels show some 6 m there, so that 3 cm are a third of one; no triangle is left to draw.
        Look();
        var thing = Box(new Vector3(0, 0, 5), Vector3.One, Material.Make("Toybox/Unlit")!);
        thing.Mesh!.Far = new FarTriangles(0.03f, [[]]);
        Assert.True(Draw()[32, 32].G < 0.5f);
        // At 2 m, 3 cm are about 0.8 of a pixel, more than half, so the full mesh must return.
        thing.Transform.Position = new Vector3(0, 0, 2);
        Assert.True(Draw()[32, 32].G > 0.5f);
    }

    [Fact]
    public void Every_setting_changes_the_next_frame_without_complaint()
    {
        Look();
        Shine(Colour.White, 1, new Vector3(1, -1, 1));
        // The levels are 4, 2 and 1 pixels wide; skipping two below leaves the smallest, which has
        // the same grey.
        var picture = new Texture(4, 4, [.. Enumerable.Repeat((byte)200, 64)], mips: true);
        var material = Material.Lit(Colour.White);
        material.SetTexture("_BaseMap", picture);
        Box(new Vector3(0, 0, 3), Vector3.One, material);
        foreach (var name in new[] { "m_MainLightShadowsSupported", "m_AdditionalLightShadowsSupported", "m_SoftShadowsSupported" })
            PictureSettings.Find(name)!.Set(false);
        PictureSettings.Find("m_MainLightShadowmapResolution")!.Set(100000);
        PictureSettings.Find("m_MSAA")!.Set(8);
        PictureSettings.MipsSkipped = 2;
        PictureSettings.Anisotropic = false;
        Assert.True(Draw()[32, 32].G > 0.3f);
        // The excessive shadow size of 100000 must have been limited to 4096.
        Assert.Equal((4096, 8), (PictureSettings.SunShadowSize, PictureSettings.Multisampling));
        Assert.Null(PictureSettings.Find("m_Unheard"));
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// Forward is the direction in which the light travels, not the way to the sun.
    /// </summary>
    static Light Shine(Colour colour, float intensity, Vector3 forward)
    {
        var sun = new GameObject("Sun").Add<Light>();
        sun.Sun = sun.CastsShadows = true;
        sun.Colour = colour;
        sun.Intensity = intensity;
        sun.Transform.Forward = forward;
        return sun;
    }
}
