/*
 * Checks the wardrobe's contents and how ActorCostume puts costumes on, changes them and takes
 * them off. The constructor dresses a figure, turns on the growing of meshes and counts in sets
 * how often a costume has gone on. Items grow in tasks. Wear waits for these before it asks for
 * the costume, so a test can look at the result right after the call, while a bare SetCostumeSeq
 * leaves the wearer waiting for its items.
 */
using Costumes;
using KZ.Content;
using KZ.Show;

namespace Tests.game.costumes;

/// <summary>A doll that is really dressed, with meshes.</summary>
public sealed class DressingTests : CostumeTest
{
    readonly ActorCostume wearer;
    int sets;

    public DressingTests()
    {
        var doll = new FigureDoll("Doll");
        ToyFigure.Dress(doll.Root);
        wearer = doll.Root.Get<ActorCostume>()!;
        wearer.GrowsMeshes = true;
        wearer.OnCostumeSet += () => sets++;
    }

    [Fact]
    public void The_wardrobe_has_what_other_code_asks_for()
    {
        var items = Pool.CostumeDatabase!.GetAllCostumeObjects();
        // Except leaves the ids that no item has, so a failure names what is missing.
        Assert.Empty(new ushort[] { 266, 192, 275, 25, 128, 48, 93, 89, 32, 125, 91, 198, 57 }
            .Except(items.Select(static item => item.Id)));
        Assert.Empty(new[] { "welderGloves", "securityPants" }.Except(items.Select(static item => item.Name)));
        Assert.All(Enum.GetValues<CostumeSlot>(), slot => Assert.True(items.Count(item => item.Slot == slot) >= 4));
        Assert.All(items, static item => Assert.True(item.Grow().Result.Mesh.Positions.All(Maths.IsFinite), item.Name));
        // An item must claim to take a dye exactly when it has a material called User; those where
        // the two differ are listed.
        Assert.Empty(items.Where(static item => item.TakesDye != item.Grow().Result.Materials.Contains("User"))
            .Select(static item => item.Name));
        Assert.All(
            ["BEAR", "CHICKEN", "DINO", "CAT", "Pirate", "Scuba", "Hobo", "Trucker", "Construction 01", "Construction 02", "Security",
                "Security female", "FOOD PRODUCTION 1", "FOOD PRODUCTION 2"],
            static name => Assert.NotNull(Preset(name)));
    }

    [Fact]
    public void Every_preset_goes_on_whole_and_leaves_the_crew_to_be_seen_from_all_sides()
    {
        Assert.All(Pool.m_CostumePresetDatabase!.CostumePresets.Skip(1), preset =>
        {
            Wear(preset.CostumeSaveEntry);
            // Equal counts show that no item of a preset was unknown or pushed out by another in
            // its slot.
            Assert.Equal(preset.CostumeSaveEntry.CostumeSaveItemList.Count, wearer.Items.Count());
            // From each side at least half of what is seen must have the crew's two colours, and
            // at least a fifth the costume colour.
            foreach (var seen in ColourShares.Of(wearer.GameObject))
                Assert.True(seen.Primary + seen.Costume >= 0.5f && seen.Costume >= 0.2f, $"{preset.Name}: {seen}");
        });
    }

    [Fact]
    public void The_old_costume_stays_until_the_latest_request_has_grown()
    {
        Wear(Preset("FROG"));
        // Nothing waits for the lion's items here, so the frog stays on. It no longer counts as
        // the costume asked for, hence the false below.
        wearer.SetCostumeSeq(Preset("LION"));
        Assert.Equal(("FROG", false), (wearer.SaveEntry.Name, wearer.KZTieneTraje(Preset("FROG"))));
        Wear(Preset("FROG"));
        // The lion's items are ready only after the frog was asked for again. The overtaken
        // request must not go on in the next frames, so sets stays at 2.
        Grow(Preset("LION"));
        Frames(3);
        Assert.Equal((true, 2), (wearer.KZTieneTraje(Preset("FROG")), sets));
    }

    [Fact]
    public void A_hundred_changes_leave_nothing_behind()
    {
        // Taken before any costume goes on, to compare with once the last one is off.
        var (bare, skin) = (wearer.GetAllInChildren<Transform>().Count, wearer.Body!.Mesh!);
        var materials = new List<Material>();
        for (var i = 0; i < 100; i++)
        {
            // The last two changes also cut the body triangles that the costume hides, so the body
            // mesh is replaced and must be given back later.
            Wear(Preset(i % 2 == 0 ? "LION" : "CAT"), i >= 98 ? new RemoveUnseenMesh() : null);
            materials.AddRange(wearer.Items.SelectMany(item => Look(item.Name).SharedMaterials));
        }
        Assert.InRange(wearer.Body.Mesh!.TriangleCount, 1, skin.TriangleCount - 1000);
        Assert.False(wearer.Ears!.Active || wearer.Tail!.Active);
        // An empty entry undresses the doll and counts as a change too, which makes 101.
        Wear(new CostumeSaveEntry());
        Assert.Equal((bare, skin, 101), (wearer.GetAllInChildren<Transform>().Count, wearer.Body.Mesh, sets));
        // A destroyed material compares equal to null although the list still holds its reference.
        Assert.All(materials, static material => Assert.True(material == null));
    }

    [Fact]
    public void A_dye_is_one_items_own_the_later_of_a_slot_counts_and_unknown_items_are_left_out()
    {
        wearer.SetCostumeTint(new Colour(1, 0, 0));
        // The numbers are pairs of item and dye. Item 1 gives way to item 5, which comes later for
        // the same slot, 9999 is unknown and causes the one complaint, and 300 has no dye.
        Wear(new CostumeSaveEntry([1, 0, 9999, 0, 5, 8, 300, 0], includesColorIds: true));
        Assert.Equal(["lionHood", "furrySuit"], wearer.Items.Select(static item => item.Name));
        // Dye 8 colours the hood's User material and not the suit's, while the Costume material
        // follows the wearer's tint.
        Assert.Equal(Pool.DyeDatabase!.GetColorOjectWithID(8)!.GetColor(0), ColourOf("lionHood", "User"));
        Assert.NotEqual(ColourOf("lionHood", "User"), ColourOf("furrySuit", "User"));
        Assert.Equal(new Colour(1, 0, 0), ColourOf("furrySuit", "Costume"));
        Assert.Single(Complaints);

        Colour ColourOf(string item, string material) => Look(item).SharedMaterials.Single(one => one.Name == material)
            .GetColour("_BaseColor");
    }

    [Fact]
    public void What_is_put_on_unseen_shows_with_its_wearer_and_nothing_else_does()
    {
        // The head is switched off by itself, apart from the wearer, so showing the wearer again
        // must leave it off.
        wearer.Head!.Enabled = false;
        wearer.ShouldDraw = false;
        Wear(Preset("BEAR"));
        Assert.DoesNotContain(wearer.GetAllInChildren<Renderer>(), static renderer => renderer.Enabled);
        wearer.ShouldDraw = true;
        Assert.Equal((true, true, false), (Look("bearHood").Enabled, wearer.Body!.Enabled, wearer.Head.Enabled));
    }

    static CostumeSaveEntry Preset(string name) => Pool.m_CostumePresetDatabase!.GetCostumeByPresetName(name)!;

    /// <summary>
    /// Blocks until the items have grown. An id without an item counts as done, so unknown items do
    /// not stop a test.
    /// </summary>
    internal static void Grow(CostumeSaveEntry entry) => Task.WaitAll(entry.CostumeSaveItemList
        .Select(static item => Pool.CostumeDatabase!.GetCostumeObjectWithID(item.ItemId)?.Grow() ?? Task.CompletedTask));

    Renderer Look(string item) => wearer.Transform.Find(item)!.Get<Renderer>()!;

    void Wear(CostumeSaveEntry entry, RemoveUnseenMesh? remover = null)
    {
        Grow(entry);
        wearer.SetCostumeSeq(entry, null, remover);
    }
}
