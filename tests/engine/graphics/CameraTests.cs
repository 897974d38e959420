/*
 * Checks what cameras draw, by reading single pixels of small pictures: image steps, layers,
 * stacking, scaled worlds, scene surroundings and cameras that draw into textures. A test sets up
 * cameras with Look and things with Box, calls Draw, and compares pixels, mostly ending with a
 * check that nothing was logged. Pixel rows count upwards from the bottom, and 64 pixels span the
 * picture. One further test needs no picture and checks the conversions between world and pixels.
 */
namespace Tests.engine.graphics;

public sealed class CameraTests : PictureTest
{
    /// <summary>
    /// A component on the camera's own object that draws the picture once more through the fade
    /// material.
    /// </summary>
    sealed class FadeStep : Component, IImageStep
    {
        public readonly Material Fade = Material.Make("Hidden/Fade")!;
        public void Draw(CameraPicture picture) => picture.Draw(Fade);
    }

    [Theory]
    [InlineData(0f, 0.5f)]
    [InlineData(0.5f, 0.25f)]
    [InlineData(1f, 0f)]
    public void A_fade_covers_the_picture_but_not_the_overlays(float amount, float seen)
    {
        var camera = Look(Colour.Grey);
        camera.GameObject.Add<FadeStep>().Fade.SetFloat("_fadeAmount", amount);
        // A white overlay in the lower left corner; pixel (5, 5) lies in it and must stay at 1
        // while the grey behind fades, as 0.5 * (1 - 0.5) = 0.25.
        new QuadBatch { Visible = true }.Add(Vector2.Zero, new Vector2(10, 10), Colour.White);
        var picture = Draw();

        Assert.Equal(seen, picture[40, 40].G, 0.01f);
        Assert.Equal(1f, picture[5, 5].G, 0.01f);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Cameras_see_their_layers_and_stacked_ones_stay_sharp_and_clear()
    {
        GlobalValues.SetFloat("_SkyFogMaxDepth", 1);
        var camera = Look(Colour.Black);
        camera.Backdrop = Backdrop.Sky;
        // Masks are bits: 1 shows layer 0 and 2 shows layer 1, so each camera sees just one of the
        // boxes below.
        camera.Mask = 1;
        var over = Look();
        over.Stacked = true;
        over.Depth = 1;
        over.Mask = 2;
        BackgroundBlur.Camera = camera;
        BackgroundBlur.Enabled = true;
        BackgroundBlur.Amount = 1;

        var red = Material.Make("Toybox/Unlit")!;
        red.SetColour("_BaseColor", new Colour(1, 0, 0));
        Box(new Vector3(-0.5f, 0, 2), new Vector3(0.5f, 0.5f, 0.1f), red);
        Box(new Vector3(0.5f, 0, 2), new Vector3(0.5f, 0.5f, 0.1f), red).GameObject.Layer = 1;
        var picture = Draw();

        var hidden = picture[18, 32];
        // The box is pure red, so green here can only come from what was laid over it.
        Assert.True(hidden.G > 0.4f, $"haze and blur should cover the first camera's box: {hidden}");
        var clear = picture[46, 32];
        Assert.True(clear is { R: > 0.85f, G: < 0.02f }, $"the stacked camera's box should stand clear: {clear}");
        // The box's left edge, x = 0.25 at depth 1.95, falls at about pixel 32 + 0.25 * 32 / (1.95
        // * 0.577) = 39, between the two pixels read.
        Assert.True(picture[38, 32].G > 0.4f && picture[40, 32].G < 0.1f, "its edge should be sharp");
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData(Upscaling.Smooth)]
    [InlineData(Upscaling.Sharpened)]
    public void A_smaller_world_fills_the_picture_and_canvases_stay_sharp(Upscaling filter)
    {
        (PictureSettings.RenderScale, PictureSettings.Upscaling) = (0.25f, filter);
        // Without antialiasing, the soft pixels counted below come from the upscaling.
        Look(Colour.Black).Antialiasing = Antialiasing.None;
        var white = Material.Make("Toybox/Unlit")!;
        // Spans x from 0 to 2, so its left edge runs down the middle of the picture.
        Box(new Vector3(1, 0, 2), new Vector3(2, 8, 0.1f), white);
        // At depth 1 the quads reach about 11 pixels up and down from the middle, so row 4 shows
        // the box's edge alone.
        var before = new QuadBatch { Visible = true, Space = QuadSpace.World };
        before.Add(new Vector2(-0.2f), new Vector2(0, 0.2f), new Colour(1, 0, 0));
        before.Add(new Vector2(0, -0.2f), new Vector2(0.2f), new Colour(0, 1, 0));
        before.Matrix = Matrix4x4.CreateTranslation(0, 0, 1);
        var picture = Draw();

        // The world's edge runs over several pixels; that of the quads before it does not.
        Assert.InRange(Enumerable.Range(26, 12).Count(x => picture[x, 4].R is > 0.05f and < 0.95f), 2, 10);
        // Red must turn to green exactly between pixels 31 and 32, which a quad drawn at a quarter
        // of the size and enlarged would not do.
        Assert.Equal((1, 0, 0, 1), (picture[31, 32].R, picture[31, 32].G, picture[32, 32].R, picture[32, 32].G));
        Assert.True(picture[8, 4].G < 0.02f && picture[60, 4].G > 0.9f);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_scene_brings_its_own_ambient_light_and_haze()
    {
        Scenes.Register("night", static () => Surroundings.SetAmbient(Colour.Black));
        Scenes.Register("day", static () => { });
        // Read before any load. The scene "day" sets nothing, so getting this value back after
        // "night" shows that loading resets the ambient light.
        var day = Surroundings.AmbientSky;
        Go("night");
        Assert.Equal(Colour.Black, Surroundings.AmbientSky);
        Go("day");
        Assert.Equal(day, Surroundings.AmbientSky);

        static void Go(string scene)
        {
            var before = Surroundings.AmbientSky;
            var load = Scenes.Load(scene);
            // Holds the scene back once it is loaded: the old surroundings must last until
            // Activate is set, or the light would change under the scene still shown.
            load.Activate = false;
            for (var i = 0; i < 3; i++) Engine.Frame(0.02);
            Assert.True(load.Waiting);
            Assert.Equal(before, Surroundings.AmbientSky);
            load.Activate = true;
            for (var i = 0; i < 2; i++) Engine.Frame(0.02);
        }
    }

    [Fact]
    public void A_camera_draws_into_a_texture_that_surfaces_show()
    {
        var screen = new CameraTexture(16, 16);
        var inside = Look(new Colour(0.1f, 0.5f, 0.1f));
        inside.Target = screen;
        inside.Mask = 1;
        var red = Material.Make("Toybox/Unlit")!;
        red.SetColour("_BaseColor", new Colour(0.5f, 0, 0));
        Box(new Vector3(0, 0.6f, 2), Vector3.One, red);

        // Sees only layer 1, the wall, so red can reach this picture only by way of the texture.
        Look().Mask = 2;
        var show = Material.Make("Toybox/Unlit")!;
        show.SetTexture("_BaseMap", screen);
        var wall = Box(new Vector3(0, 0, 3), Vector3.One, show);
        wall.GameObject.Layer = 1;
        // A plain square with known coordinates, (0, 0) at the lower left, shows the texture
        // upright: the box above the middle must appear above the middle again.
        wall.Mesh = new Mesh
        {
            Positions = [new(-2, -2, 0), new(-2, 2, 0), new(2, 2, 0), new(2, -2, 0)],
            Coordinates = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
            SubMeshes = [[0, 1, 2, 0, 2, 3]],
            Bounds = new Bounds(Vector3.Zero, new Vector3(2)),
        };
        wall.Mesh.Changed();
        var picture = Draw();

        Assert.True(screen.Read()![8, 10].R > 0.45f, "the camera should see the box above the middle");
        Assert.True(picture[32, 40].R > 0.45f && picture[32, 10].G > 0.45f, $"the wall should show it: {picture[32, 40]} {picture[32, 10]}");
        inside.Enabled = false;
        inside.Background = new Colour(0, 0, 0.5f);
        // The camera is off, so this direct call is what brings the new blue into the texture. The
        // corner read next is clear of the red box.
        inside.Draw();
        Assert.True(screen.Read()![1, 1].B > 0.45f, "a camera that is off draws on demand");
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Points_go_from_the_world_to_pixels_and_back()
    {
        var camera = Look();
        camera.Transform.Position = new Vector3(1, 2, 3);
        camera.Transform.EulerAngles = new Vector3(10, 30, 0);
        var point = new Vector3(3, 2.5f, 9);
        foreach (var flat in new[] { false, true })
        {
            camera.Orthographic = flat;
            // The third component holds the depth along the view, without which ScreenToWorld
            // could not find the point again.
            var pixel = camera.WorldToScreen(point);
            Assert.True(Vector3.Distance(point, camera.ScreenToWorld(pixel)) < 0.001f);
            var (origin, direction) = camera.ScreenToRay(new Vector2(pixel.X, pixel.Y));
            // The cross product vanishes when the point lies on the ray's line.
            Assert.True(Vector3.Cross(direction, point - origin).Length() < 0.001f);
        }
        camera.Orthographic = false;

        // The rays to the far corners, as fogs rebuild places from depths: one metre deep for each metre along.
        camera.Transform.SetPose(Vector3.Zero, Quaternion.Identity);
        Assert.True(Matrix4x4.Invert(camera.View * camera.Projection, out var back));
        // Clip depth 1 is the far plane. Dividing by W undoes the perspective, and dividing by Far
        // scales the ray to depth 1, where a field of view of 60 degrees reaches tan 30 = 0.577 to
        // each side.
        var corner = Vector4.Transform(new Vector4(1, -1, 1, 1), back);
        var ray = new Vector3(corner.X, corner.Y, corner.Z) / corner.W / camera.Far;
        Assert.True(Vector3.Distance(new Vector3(0.577f, -0.577f, 1), ray) < 0.01f, $"{ray}");
        Assert.Equal(new Vector3(32, 32, 5), Round(camera.WorldToScreen(camera.Transform.Position + camera.Transform.Forward * 5)));
    }

    /// <summary>
    /// Assert.Equal compares vectors exactly, so rounding removes the last digits' noise.
    /// </summary>
    static Vector3 Round(Vector3 v) => new(MathF.Round(v.X, 3), MathF.Round(v.Y, 3), MathF.Round(v.Z, 3));
}
