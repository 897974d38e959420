/*
 * Draws stuffs into a picture of 96 by 96 pixels and judges them by the colours of single pixels.
 * Look sets up the camera and comes first in each test, Show puts a mesh with its material before
 * it, and Contrast measures how much neighbouring pixels differ. The tests cover patterns on cut
 * meshes, fine detail far away, see-through materials and fog.
 */
using KZ.Content;
using Tests.engine.graphics;

namespace Tests.content.kit;

public class StuffTests() : PictureTest(96, 96)
{
    static Stuff Striped => Stuff.Wood.Printed(Print.Stripes(Dyes.Plum, 0.3f));

    [Fact]
    public void A_pattern_stays_on_its_piece_when_that_is_moved_merged_and_cut()
    {
        var camera = Look();
        // Dressed only here, before merging and cutting, so the cells must carry the pattern along
        // in their mesh.
        var piece = Striped.Dress(MeshKit.Box(3, 3, 1));
        var alone = Show(piece, Striped, new(0, 0, 4));
        var before = Draw();
        Assert.True(Contrast(before) > 0.15f, "the stripes are not seen");

        alone.Enabled = false;
        var away = new Vector3(1.13f, 0.4f, 0);
        // The sphere is 50 up and out of sight, but it gives the merged mesh other bounds and
        // another centre than the piece had.
        var cells = MeshCells.Cut(MeshKit.Merge("Merged", new MeshPart(MeshKit.Sphere(), new(0, 50, 0)), new MeshPart(piece, away)), 2);
        foreach (var cell in cells) Show(cell, Striped, new(0, 0, 4));
        // The camera moves by the same offset as the piece, so both pictures should match.
        camera.Transform.Position = away;
        var after = Draw();

        Assert.True(cells.Count > 2);
        for (var x = 24; x < 72; x++) Assert.Equal(before[x, 40].G, after[x, 40].G, 0.03f);
    }

    [Theory]
    [InlineData("Knit"), InlineData("Rubber"), InlineData("Canvas"), InlineData("Sand"), InlineData("Wood")]
    public void Detail_that_is_finer_than_a_pixel_fades_instead_of_shimmering(string name)
    {
        Look();
        LightPreset.Noon.Build();
        var stuff = Striped with { Name = name };
        // A wall 900 wide at a distance of 40 leaves no edge in view that Contrast could mistake
        // for detail.
        Show(stuff.Dress(MeshKit.Box(900, 900, 1)), stuff, new(0, 0, 40));
        var far = Contrast(Draw());
        Assert.True(far < 0.025f, $"neighbouring pixels differ by {far}");
    }

    [Fact]
    public void A_stuff_made_see_through_follows_the_alpha_of_its_base_colour()
    {
        // The background is pure blue and the felt red, so the blue of the middle pixel tells how
        // much shines through. At alpha 0.25 three quarters of the background's light remain.
        Look(new Colour(0, 0, 1));
        var stuff = Stuff.Felt.Dyed(new(1, 0, 0));
        var renderer = Show(stuff.Dress(MeshKit.Box(3, 3, 1)), stuff, new(0, 0, 4));
        Assert.InRange(Draw()[48, 48].B, 0, 0.2f);

        renderer.SharedMaterial = KZ.Game.Tool.KZFadeableObject.CrearMaterialFade(stuff.Material);
        renderer.SharedMaterial!.Colour = Colour.White.WithAlpha(0.25f);
        Assert.Same(stuff.Material.Shader, renderer.SharedMaterial.Shader);
        Assert.InRange(Draw()[48, 48].B, 0.7f, 0.95f);
    }

    [Fact]
    public void The_stages_fog_replaces_the_engines_and_shows_the_settings_that_were_pushed_last()
    {
        Look();
        // A black wall gives back no light, so the colour measured on it is the fog's.
        Box(new(0, 0, 50), new(200, 200, 1), Material.Lit(Colour.Black));
        (LightPreset.Noon with { Fog = new(1, 0, 0), FogDistance = 100 }).Build();
        var once = Draw()[48, 48];

        OpaqueSurfaceFogRendererFeature.Install();
        var fog = Assert.Single(RenderFeature.All, static feature => feature.Name.Contains("Fog"));
        // Were the engine's fog still drawn beneath the installed one, the red would be stronger
        // than before.
        Assert.Equal(once.R, Draw()[48, 48].R, 0.02f);
        Assert.InRange(once.R, 0.4f, 0.8f);

        var settings = Find.All<OpaqueSurfaceFogSceneSettings>().Single();
        ((OpaqueSurfaceFogRendererFeature)fog).UpdateSettings(settings.settings with { fogColor = new(0, 1, 0) });
        Assert.Equal(once.R, Draw()[48, 48].G, 0.03f);
        // Pushes the scene's own red settings again, which must win over the green ones given to
        // the feature directly.
        settings.UpdateSettings();
        Assert.Equal(once.R, Draw()[48, 48].R, 0.02f);
        Assert.Equal(new Vector4(-1, 1, 1, 0) * new Vector4(0.577f, 0.577f, 1, 0), GlobalValues.GetVector("_ViewDirTL"), static (a, b) =>
            Vector4.Distance(a, b) < 0.01f);
    }

    static MeshRenderer Show(Mesh mesh, Stuff stuff, Vector3 at)
    {
        var renderer = Box(at, Vector3.One, stuff.Material);
        renderer.Mesh = mesh;
        return renderer;
    }

    /// <summary>
    /// The greatest step in green between neighbours in row 44, from columns 30 and 31 to columns
    /// 65 and 66.
    /// </summary>
    static float Contrast(Picture picture) => Enumerable.Range(30, 36).Max(x => MathF.Abs(picture[x, 44].G - picture[x + 1, 44].G));
}
