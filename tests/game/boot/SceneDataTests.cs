/*
 * Checks that stage data registers its spawnable templates when it loads and takes them back when
 * it unloads. NetObjectRegistery counts the holders of a template, so several stage data can share
 * one. Data builds such objects around the one crate, with or without an overrides cache, which
 * has to be loaded before callers are answered.
 */
using KZ.Core;
using KZ.Data.Loading;
using Wire;

namespace Tests.game.boot;

public class SceneDataTests : EngineTest
{
    readonly Template crate = new("Crate", static () => new GameObject("Crate").Add<NetworkIdentity>().GameObject);

    public SceneDataTests()
    {
        Assets.Register("entry", static () => new TextAsset(""));
        Assets.Register("overrides", static () => new AddressableDataCache(new AddressableDataCache.AssetData("Entry", new("entry"))));
    }

    [Fact]
    public void A_template_stays_registered_until_the_last_stage_data_that_has_it_is_unloaded()
    {
        var (one, other, never) = (Data(), Data(), Data());
        one.LoadData();
        other.LoadData();
        one.Unload();
        // This one was never loaded, so its unload must not lower the count that the other still
        // holds.
        never.Unload();
        Assert.Equal("Registery 1\nCrate : 1\n", NetObjectRegistery.DebugInfo);
        other.Unload();
        Assert.Empty(NetObjectRegistery.Templates);
    }

    [Fact]
    public void Stage_data_waits_for_its_overrides_and_answers_early_and_late_callers()
    {
        var data = Data(new AssetReference("overrides"));
        var answers = 0;
        data.LoadData(() => answers++);
        data.LoadData(() => answers++);
        // Without a frame the overrides are still on their way: nobody is answered and the
        // progress stands at half.
        Assert.Equal((0, 0.5f), (answers, data.PercentComplete));
        Frames(2);
        data.LoadData(() => answers++);
        // The third caller comes after the end and is answered inside its call. Three calls still
        // register the crate once, as the count of 1 shows.
        Assert.Equal(3, answers);
        Assert.NotNull(data.Overrides!.GetData<TextAsset>("entry"));
        Assert.Equal("Registery 1\nCrate : 1\n", NetObjectRegistery.DebugInfo);
    }

    [Fact]
    public void Unloading_while_the_overrides_load_registers_nothing_afterwards()
    {
        // Another reference keeps the asset loaded.
        Resources.LoadLoadedAsset(new AssetReference("overrides"), null, out _, null);
        var data = Data(new AssetReference("overrides"));
        data.LoadData();
        data.Unload();
        Frames(3);
        Assert.Empty(NetObjectRegistery.Templates);
    }

    /// <summary>
    /// The second spawnable has no template, so it must be passed over: the registry lists the
    /// crate alone.
    /// </summary>
    SceneData Data(AssetReference? overrides = null) =>
        new() { SpawnList = new SpawnList { Spawnables = [new(SpawnType.Object, crate), new(SpawnType.Object, null)] }, OverridesRef = overrides };
}
