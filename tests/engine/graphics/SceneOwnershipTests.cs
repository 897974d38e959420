/*
 * Loads scenes repeatedly to check how long the assets they make stay alive. Cube and Textured
 * make them and note them in the list, whose length also tells how often they ran. Stage and Show
 * put them before a camera, and Load runs four frames after its request, so that the change of
 * scene is over before a test looks at Gpu.Count, the list or a picture.
 */
namespace Tests.engine.graphics;

public sealed class SceneOwnershipTests : PictureTest
{
    // Holding on to everything keeps the collector from doing the scenes' work.
    readonly List<Asset> made = [];

    [Fact]
    public void Fifty_loads_of_two_scenes_leave_as_many_graphics_objects_as_the_first_two()
    {
        Assets.Register("wallpaper", Textured);
        Scenes.Register("need", () => Stage(Assets.Find<Material>("wallpaper")!, Cube()), "wallpaper");
        Scenes.Register("share", () => Stage(Textured(), SceneAssets.Share("wheel", Cube)));
        var counts = new List<int>();
        for (var i = 0; i < 50; i++)
        {
            Load(i % 2 == 0 ? "need" : "share");
            // These are made after the load, outside the scene's own function, and must still go
            // with that scene.
            Show(Textured(), Cube());
            Draw();
            counts.Add(Gpu.Count);
        }
        // Loads 0 and 48 are "need", 1 and 49 are "share", so like is compared with like.
        Assert.Equal(counts[..2], counts[^2..]);
    }

    [Fact]
    public void A_shared_asset_survives_a_reload_and_goes_with_the_last_scene_that_uses_it()
    {
        Scenes.Register("share", () => SceneAssets.Share("wheel", Cube));
        Scenes.Register("other", static () => { });
        Load("share");
        Load("share");
        // The second load finds the mesh under its key, so Cube has run once. After "other", which
        // does not ask for the mesh, it has to run again.
        Assert.Single(made);
        Load("other");
        Load("share");
        Assert.Equal(2, made.Count);
    }

    [Fact]
    public void A_kept_object_is_still_drawn_after_the_scene_that_made_its_mesh_and_texture_has_gone()
    {
        Scenes.Register("first", () => Stage(Textured(), Cube()));
        Scenes.Register("second", static () => Look());
        Load("first");
        Scenes.Move(Find.All<MeshRenderer>()[0].GameObject, Scenes.Kept);
        Load("second");
        // Blue is left out of the comparison; red and green tell the texture from the black
        // background.
        Assert.Equal(new Colour(1, 0, 0), Draw()[32, 32], static (a, b) => MathF.Abs(a.R - b.R) + MathF.Abs(a.G - b.G) < 0.3f);
    }

    static void Load(string key)
    {
        Scenes.Load(key);
        Frames(4);
    }

    static void Stage(Material material, Mesh mesh)
    {
        Look();
        Show(material, mesh);
    }

    static void Show(Material material, Mesh mesh) => Box(new Vector3(0, 0, 4), Vector3.One, material).Mesh = mesh;

    Mesh Cube()
    {
        made.Add(MeshKit.Box(Vector3.One, 0));
        return (Mesh)made[^1];
    }

    Material Textured()
    {
        var material = Material.Make("Toybox/Unlit")!;
        material.SetTexture("_BaseMap", new Texture(1, 1, [255, 0, 0, 255]));
        made.Add(material);
        return material;
    }
}
