/*
 * Checks how saved costumes are written, read back, copied and cut to size. Store keeps them by
 * index, and Pool lists them ahead of the presets. The file holds Base64 text in UTF-16; StartWith
 * can replace it, then starts the game again and reloads the pool. Saving finishes later than the
 * call, so tests wait for Storage.IsReady before they rely on the files.
 */
using System.Text;
using Costumes;
using KZ.Networking.Objects;
using Voriz;

namespace Tests.game.costumes;

public sealed class StoreTests : CostumeTest
{
    static string SaveFile => Path.Combine(Saves, "costumes.dat");

    /// <summary>
    /// Builds a fresh entry at each read, so a test can alter one and compare it with another. The
    /// numbers are pairs of item and colour: item 7 in colour 2, item 9 in colour 0.
    /// </summary>
    static CostumeSaveEntry Lion =>
        new([7, 2, 9, 0], includesColorIds: true) { Name = "Löwe", Voice = "DOF", CloudData = new() { id = "secret" } };

    [Fact]
    public void Saved_costumes_outlive_a_restart_and_come_before_the_presets()
    {
        // A null index appends and returns the new index, here 0 and then 1; a given index
        // overwrites. Deleting index 0 later moves Leo from 1 to 0.
        Assert.Equal(0, Store.SetCostumeSaveAtIndex(null, new CostumeSaveEntry { Name = "gone" }));
        Assert.Equal(1, Store.SetCostumeSaveAtIndex(null, Lion));
        Assert.Equal(1, Store.SetCostumeSaveAtIndex(1, new CostumeSaveEntry(Lion) { CloudData = null, Name = "Leo" }));
        Assert.False(Store.DeleteCostumeSaveAtIndex(2));
        Assert.True(Store.DeleteCostumeSaveAtIndex(0));
        Until(static () => Storage.IsReady && File.Exists(SaveFile));
        StartWith(null);

        // Indexes outside the list give the first costume: both -5 and CostumeCount yield Leo.
        var worn = Pool.GetCostumeEntry(-5)!;
        Assert.Equal([new(7, 2), new(9)], worn.CostumeSaveItemList);
        Assert.Equal(("Leo", "DOF"), (worn.Name, worn.Voice));
        Assert.Equal(("PLAIN", "Leo"), (Pool.GetCostumeEntry(1)!.Name, Pool.GetCostumeEntry(Pool.CostumeCount)!.Name));
        // Leo was written without cloud data, yet the id of the entry it replaced is kept. A
        // NetCostume made from the costume does not carry that id.
        Assert.Equal("secret", Store.GetCostumeSaveAtIndex(0)!.CloudData!.id);
        Assert.Equal("", new NetCostume(worn).CloudData.id);
        Assert.NotNull(Pool.BruiserResources!.GetData<Template>("Player"));
    }

    [Fact]
    public void Writing_into_an_entry_changes_neither_pool_nor_store()
    {
        var given = Lion;
        Store.SetCostumeSaveAtIndex(null, given);
        Pool.AddUserCostumeSaveAt(0, given);
        CostumeSaveEntry[] handedOut = [given, Store.GetCostumeSaveAtIndex(0)!, Store.GetCostumeSaveList()[0], Pool.GetCostumeEntry(0)!];
        // Reversing the list of each entry handed in or out shows whether store or pool still
        // shares it.
        foreach (var entry in handedOut) entry.CostumeSaveItemList.Reverse();
        Pool.m_CostumePresetDatabase!.GetCostumeByPresetName("PLAIN")!.CostumeSaveItemList.Add(new(1));

        // Makes sure that the reversal did change the entry, since Match minds the order;
        // otherwise the next asserts would prove nothing.
        Assert.False(Lion.Match(given));
        Assert.True(Lion.Match(Store.GetCostumeSaveAtIndex(0)) && Lion.Match(Pool.GetCostumeEntry(0)));
        Assert.Empty(Pool.GetCostumeEntry(1)!.CostumeSaveItemList);
    }

    [Fact]
    public void A_full_store_takes_no_new_costume_but_still_replaces()
    {
        Expect("max number of slots");
        // Fills indexes 0 to 63. After that both null and 64 would need a new slot and give null,
        // while 63 can still be replaced.
        for (var i = 0; i < 64; i++) Assert.Equal(i, Store.SetCostumeSaveAtIndex(null, Lion));
        Assert.Null(Store.SetCostumeSaveAtIndex(null, Lion));
        Assert.Null(Store.SetCostumeSaveAtIndex(64, Lion));
        Assert.Equal(63, Store.SetCostumeSaveAtIndex(63, Lion));
    }

    /// <summary>
    /// The cases are text that is no Base64, JSON cut short, an item id that is too large, JSON
    /// without the list of entries, and a bare null.
    /// </summary>
    [Theory]
    [InlineData("no base64!", false)]
    [InlineData("{\"CostumeSaveEntries\":[{\"Name\":\"cut", true)]
    [InlineData("{\"CostumeSaveEntries\":[{\"CostumeSaveItemList\":[{\"ItemId\":70000}]}]}", true)]
    [InlineData("{\"Other\":1}", true)]
    [InlineData("null", true)]
    public void A_damaged_file_is_kept_aside_and_the_store_begins_empty(string text, bool encoded)
    {
        var bytes = StartWith(encoded ? Base64Util.Base64Encode(text) : text);
        Assert.Contains(Complaints, static line => line.Contains("costumes.bad"));
        Assert.Equal(0, Store.SetCostumeSaveAtIndex(null, Lion));
        // The new save must be on disk before the comparison, which shows that it left the
        // set-aside copy untouched.
        Until(static () => Storage.IsReady);
        Assert.Equal(bytes, File.ReadAllBytes(Path.Combine(Saves, "costumes.bad")));
    }

    [Fact]
    public void A_costume_from_a_file_or_a_peer_is_cut_to_size()
    {
        var items = string.Join(',', Enumerable.Repeat("""{"ItemId":1,"ColorId":13}""", 40));
        StartWith(Base64Util.Base64Encode($$"""
            {"CostumeSaveEntries":[{"Name":"{{new string('x', 99)}}","Voice":"99","CostumeSaveItemList":[{{items}}]},
            null,{"Name":null,"Voice":null,"CostumeSaveItemList":null}]}
            """));
        var sent = new NetCostume
        {
            Name = new string('x', 99),
            Voice = (Actor.Voice)16,
            NetCostumeArticles = [.. Enumerable.Repeat(new NetCostumeArticle { ItemId = 1, ColorId = 13 }, 40)],
        };
        // Both ways in obey the same limits: 99 letters become 64, 40 items become 32, and the
        // unknown voice and colour 13 fall back to the defaults.
        foreach (var entry in new[] { Pool.GetCostumeEntry(0)!, sent.ExtractCostumeEntry() })
        {
            Assert.Equal((64, ""), (entry.Name.Length, entry.Voice));
            Assert.Equal(Enumerable.Repeat(new CostumeSaveEntry.CostumeSaveItem(1), 32), entry.CostumeSaveItemList);
        }
        // The null in the list is skipped, so the entry with null fields comes second and turns
        // into an empty costume.
        Assert.True(new CostumeSaveEntry().Match(Pool.GetCostumeEntry(1)));
        Assert.Equal(2, Pool.UserCostumeCount);
    }

    /// <summary>Starts the game again, on another content of the file if one is given; gives its bytes.</summary>
    byte[] StartWith(string? text)
    {
        if (text is not null) Files.Replace(SaveFile, Encoding.Unicode.GetBytes(text));
        // Read before the restart, which may move a damaged file away.
        var bytes = File.ReadAllBytes(SaveFile);
        StartAgain();
        LoadPool();
        return bytes;
    }
}
