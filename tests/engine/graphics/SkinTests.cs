/*
 * Checks that skinned meshes are drawn where their bones are, and that moving things and loading
 * scenes do not pile up graphics objects. Tube builds the skin that three of the tests use: a
 * square tube with two bones and one blend shape. The pose tests move its bones and look at
 * pixels. The other two run some frames first and then compare the counters of Gpu.
 */
namespace Tests.engine.graphics;

public sealed class SkinTests : PictureTest
{
    [Fact]
    public void A_bent_tube_is_drawn_where_its_bones_are_as_it_is_baked()
    {
        var camera = Look();
        var skin = Tube(out var lower, out var upper);
        // The bones go to x 100 while the skin's own object stays where it was made, so the tube
        // is seen only if drawing and culling follow the bones.
        lower.Position = new Vector3(100, -1, 4);
        // The upper bone stands at the middle of the tube, one unit above the lower one. A turn of
        // 60 degrees about z takes its direction (0, 1) to about (-0.87, 0.5), which is up and to
        // the left.
        upper.SetPose(new Vector3(100, 0, 4), Maths.FromEuler(0, 0, 60));
        skin.SetBlend(0, 100);
        camera.Transform.Position = new Vector3(100, 0, 0);
        var drawn = Draw();

        var baked = new Mesh();
        skin.Bake(baked);
        // The skin must be off, or it would cover a wrongly baked copy in the second picture.
        skin.Enabled = false;
        var still = new GameObject("Still").Add<MeshRenderer>();
        // The baked vertices are relative to the skin's object, so the copy takes over its pose.
        still.Transform.SetPose(skin.Transform.Position, skin.Transform.Rotation);
        still.Mesh = baked;
        still.SharedMaterials = skin.SharedMaterials;
        var copy = Draw();

        var differences = 0;
        var seen = 0;
        for (var y = 0; y < 64; y++)
            for (var x = 0; x < 64; x++)
            {
                if (drawn[x, y].G > 0.5f) seen++;
                if (MathF.Abs(drawn[x, y].G - copy[x, y].G) > 0.2f) differences++;
            }
        // Without this, two empty pictures would count as equal.
        Assert.True(seen > 150, $"only {seen} pixels of the tube are seen");
        Assert.True(differences < 10, $"{differences} pixels differ");
        Assert.True(drawn[20, 38].G > 0.5f && drawn[32, 50].G < 0.1f, "the upper half should lean to the left");
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Two_pictures_in_one_frame_show_two_poses()
    {
        var camera = Look();
        camera.Target = new CameraTexture(64, 64);
        Tube(out var lower, out var upper);
        (lower.Position, upper.Position) = (new Vector3(-1, -1, 4), new Vector3(-1, 0, 4));
        // No engine frame runs between the two pictures, so the pose has to be taken anew at each
        // Draw of the camera and not once a frame.
        camera.Draw();
        Assert.True(camera.Target.Read()![18, 32].G > 0.5f);
        (lower.Position, upper.Position) = (new Vector3(1, -1, 4), new Vector3(1, 0, 4));
        camera.Draw();
        Assert.True(camera.Target.Read()![45, 32].G > 0.5f);
    }

    [Fact]
    public void Motion_makes_no_new_graphics_objects()
    {
        var sun = new GameObject("Sun").Add<Light>();
        sun.CastsShadows = true;
        sun.Transform.Forward = new Vector3(0.3f, -1, 0.3f);
        Look().Backdrop = Backdrop.Sky;
        var screen = Look();
        screen.Target = new CameraTexture(32, 32);
        screen.Profile = new VolumeProfile();
        screen.Profile.Add<Bloom>().Intensity = 1;
        Camera.Main!.Profile = screen.Profile;
        var (near, far) = (Box(new Vector3(0, -1, 6), Vector3.One, Material.Lit(Colour.White)), Box(new Vector3(0, -1, 6), Vector3.One, Material.Lit(Colour.White)));
        near.ShadesGround = far.ShadesGround = true;
        // Shadows, sky, bloom and the second target make what they need in these frames, before
        // the count is taken.
        Frames(5);
        var made = Gpu.Made;
        for (var i = 0; i < 20; i++)
        {
            // Over 20 frames the box moves 4 units in x and in z, which changes the shadows and
            // the order of the two boxes in depth.
            far.Transform.Position += new Vector3(0.2f, 0, 0.2f);
            Frames(1);
        }
        Assert.Equal(made, Gpu.Made);
    }

    [Fact]
    public void Twenty_scene_loads_leave_no_more_graphics_objects_than_two()
    {
        Scenes.Register("toy", static () =>
        {
            Look();
            Look().Target = new CameraTexture(16, 16);
            Tube(out _, out _).SetBlend(0, 50);
            var line = new GameObject("Line").Add<LineRenderer>();
            line.Points = [new Vector3(-1, 0, 4), new Vector3(1, 0, 4)];
            line.SharedMaterial = Material.Make("Toybox/Particle");
        });
        var counts = new List<int>();
        for (var i = 0; i < 20; i++)
        {
            Scenes.Load("toy");
            for (var frame = 0; frame < 6; frame++) Engine.Frame(0.02);
            counts.Add(Gpu.Count);
        }
        // The second load is the measure because it is the first one that has an earlier scene to
        // clear away.
        Assert.True(counts[19] <= counts[1], string.Join(' ', counts));
    }

    static SkinnedRenderer Tube(out Transform lower, out Transform upper)
    {
        lower = new GameObject("Lower").Transform;
        upper = new GameObject("Upper").Transform;
        var mesh = MeshKit.Sweep([new Vector3(0, 0, 0), new Vector3(0, 0.5f, 0), new Vector3(0, 1, 0), new Vector3(0, 1.5f, 0), new Vector3(0, 2, 0)],
            [new Vector2(0.2f, 0.2f), new Vector2(0.2f, -0.2f), new Vector2(-0.2f, -0.2f), new Vector2(-0.2f, 0.2f)]).Copy();
        // A bind pose takes a vertex from the mesh to its bone: the upper bone sits at y 1, hence
        // the shift by -1.
        mesh.BindPoses = [Matrix4x4.Identity, Matrix4x4.CreateTranslation(0, -1, 0)];
        // Rings above the middle follow bone 1 and those below it bone 0. The ring at y 1 takes
        // half of each, so the bend is shared; the margin of 0.01 allows for rounding.
        mesh.Weights = Array.ConvertAll(mesh.Positions, static at =>
            at.Y > 1.01f ? new BoneWeight(1, 1) : at.Y < 0.99f ? new BoneWeight(0, 1) : new BoneWeight(0, 0.5f, 1, 0.5f));
        // The shape adds x once more, so at weight 100 a side at 0.2 moves to 0.4 and the tube is
        // twice as wide. The normals keep their values.
        mesh.BlendShapes = [new BlendShape("Wide", Array.ConvertAll(mesh.Positions, static at => new Vector3(at.X, 0, 0)), new Vector3[mesh.Normals.Length])];
        // Comes after the last of the new arrays, so that the mesh takes them up together.
        mesh.Changed();
        var skin = new GameObject("Skin").Add<SkinnedRenderer>();
        skin.Mesh = mesh;
        skin.Bones = [lower, upper];
        skin.SharedMaterial = Material.Make("Toybox/Unlit");
        return skin;
    }
}
