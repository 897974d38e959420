/*
 * Checks how materials, shaders and their values reach the screen, and that bad input costs a log
 * line rather than the picture. Tests register tiny shaders of their own where they need to see
 * one value directly as a colour, put them on a box before the camera and read the middle pixel.
 * Others inspect a material's copy or compile the registered shaders without drawing. Complaints
 * collects what was logged, and its being empty is part of most results.
 */
namespace Tests.engine.graphics;

public sealed class MaterialTests : PictureTest
{
    static readonly Colour Red = new(1, 0, 0), Green = new(0, 1, 0), Blue = new(0, 0, 1);

    [Fact]
    public void Property_blocks_override_materials_and_those_global_values()
    {
        Look();
        // The shader has no start value here that would hide the global one.
        // Windows may have saved it.
        Shader.Register("//! shader Test/Plain\n#include \"surface\"\nuniform vec4 _Tint;\n#ifdef FRAGMENT\nvoid main() { result = vec4(_Tint.rgb, 1.0); }\n#endif\n"
            .ReplaceLineEndings("\r\n"));
        var material = Material.Make("Test/Plain")!;
        var renderer = Box(new Vector3(0, 0, 2), Vector3.One, material);

        // From here on each step adds a stronger source of the same value: global, material,
        // block, and block with an index.
        GlobalValues.SetColour("_Tint", Red);
        Seen(Red);
        material.SetColour("_Tint", Green);
        Seen(Green);
        var block = new PropertyBlock();
        block.SetColour("_Tint", Blue);
        // A name that the shader lacks must be passed over without a complaint.
        block.SetFloat("_NobodyKnowsThis", 3);
        renderer.SetBlock(block);
        Seen(Blue);
        block.Clear();
        block.SetColour("_Tint", Red);
        renderer.SetBlock(block, 0);
        Seen(Red);
        // With both blocks gone, the material's own green has to come through again.
        renderer.SetBlock(null, 0);
        renderer.SetBlock(null);
        Seen(Green);
        Assert.False(renderer.HasBlock);

        // Reading Material gives the renderer a copy of its own, so the shared material must
        // remain green.
        renderer.Material!.SetColour("_Tint", Blue);
        Seen(Blue);
        Assert.Equal(Green, material.GetColour("_Tint"));
        Assert.Contains(material.Name, renderer.Material.Name);
        Assert.Empty(Complaints);

        static void Seen(Colour wanted)
        {
            var seen = Draw()[32, 32];
            // Two of the pure colours lie 1.41 apart, so a tolerance of 0.25 can't confuse them.
            Assert.True(((Vector4)wanted - (Vector4)seen).Length() < 0.25f, $"wanted {wanted}, saw {seen}");
        }
    }

    [Fact]
    public void A_cube_map_shows_the_side_that_one_looks_at()
    {
        Look();
        Shader.Register("//! shader Test/Cube\n#include \"surface\"\nuniform samplerCube _Around;\n"
            + "#ifdef FRAGMENT\nvoid main() { result = vec4(texture(_Around, position).rgb, 1.0); }\n#endif\n");
        var material = Material.Make("Test/Cube")!;
        Box(new Vector3(0, 0, 2), Vector3.One, material);
        // Cube maps order their sides +X, -X, +Y, -Y, +Z, -Z. The camera looks along +Z, so the
        // fifth, green, must appear.
        byte[][] sides = [[255, 0, 0], [0, 0, 0], [0, 0, 0], [0, 0, 0], [0, 255, 0], [0, 0, 255]];
        material.SetTexture("_Around", new CubeTexture(1, [.. sides.SelectMany(static side => (byte[])[.. side, 255])]));
        var ahead = Draw()[32, 32];
        Assert.True(ahead is { G: > 0.8f, R: < 0.2f }, $"{ahead}");

        // A flat texture where the shader expects a cube must still draw without a log line.
        material.SetTexture("_Around", new Texture(1, 1, [255, 0, 0, 255]));
        Draw();
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_copy_takes_everything_and_values_are_not_clamped()
    {
        var source = Material.Lit(new Colour(-1, 2, 0.5f, 1.5f), "Primary");
        source.Queue = 3000;
        source.SetKeyword("_ALPHATEST_ON", true);
        source.SetTag("RenderType", "Transparent");
        source.SetTextureOffset("_BaseMap", new Vector2(0.25f, 0));
        var copy = new Material(source);

        // Values below 0 and above 1 have to survive both the making and the copying.
        Assert.Equal(new Colour(-1, 2, 0.5f, 1.5f), copy.GetColour("_BaseColor"));
        Assert.Equal((3000, true, "Transparent"), (copy.Queue, copy.HasKeyword("_ALPHATEST_ON"), copy.GetTag("RenderType")));
        Assert.Equal(new Vector2(0.25f, 0), copy.GetTextureOffset("_BaseMap"));
        Assert.Equal(Vector2.One, copy.GetTextureScale("_BaseMap"));
        Assert.True(copy.Has("_Surface"));
        Assert.False(copy.Has("_Nothing"));
        Assert.Null(Material.Make("no such shader"));
    }

    [Fact]
    public void Every_shader_compiles_in_all_its_variants_without_a_log_line()
    {
        // Guards the loop below, which would pass without testing anything if no shaders were
        // registered.
        Assert.True(Shader.All.Count > 10);
        foreach (var shader in Shader.All)
        {
            // Each keyword alone, and all of them in each variant: every mix of them would be a thousand programs.
            Compile(shader, Variant.Plain, 0);
            // Each bit of the mask is one keyword. With three keywords this compiles 1, 2 and 4,
            // and the mask for all of them is (1 << 3) - 1 = 7. An int holds the masks, so a
            // shader may have 31 keywords at most.
            for (var keyword = 0; keyword < shader.KeywordCount; keyword++) Compile(shader, Variant.Plain, 1 << keyword);
            foreach (var variant in (Variant[])[Variant.Plain, Variant.Skinned, Variant.Depth, Variant.Skinned | Variant.Depth,
                Variant.Skinned | Variant.Lamps, Variant.HardShadows | Variant.Lamps])
                Compile(shader, variant, (1 << shader.KeywordCount) - 1);
        }
        Assert.Empty(Complaints);

        static void Compile(Shader shader, Variant variant, int keywords) =>
            Assert.True(shader.Program(variant, keywords) is not null, $"{shader.Name}, {variant}, keywords {keywords}");
    }

    [Fact]
    public void An_invalid_mesh_or_renderer_is_skipped_with_one_log_line()
    {
        Look();
        var fine = Box(new Vector3(0, 0, 3), Vector3.One, Material.Make("Toybox/Unlit")!);
        // The four broken boxes stand nearer than the sound one, so any that was drawn would cover
        // it: no material, a shader that can't compile, triangles that point past the only vertex,
        // and a NaN position.
        Box(new Vector3(0, 0, 2), Vector3.One, null!);
        Box(new Vector3(0, 0, 2), Vector3.One, new Material(Shader.Register("//! shader Test/Broken\nthis is no shader")));
        var torn = Box(new Vector3(0, 0, 2), Vector3.One, Material.Lit(Red));
        torn.Mesh = new Mesh { Positions = [Vector3.Zero], SubMeshes = [[0, 1, 2]] };
        torn.Mesh.Changed();
        Box(new Vector3(0, 0, 2), Vector3.One, Material.Lit(Red)).Transform.Position = new Vector3(float.NaN, 0, 2);
        Draw();
        // The first Draw may log. The second must add nothing, or a broken thing would fill the
        // log frame by frame.
        var before = Complaints.Count;
        var picture = Draw();

        Assert.True(before == Complaints.Count, string.Join("\n---", Complaints));
        Assert.True(Complaints.Count <= 3, string.Join('\n', Complaints));
        // The sound box is white and two of the broken ones are red, so strong green shows that
        // nothing red lies before it.
        Assert.True(picture[32, 32].G > 0.9f, "the sound thing should still be drawn");
        Assert.True(fine != null);
    }
}
