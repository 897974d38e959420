/*
 * Registers the costume assets and describes the nodes that use them. Register ties the item,
 * preset, colour and dye tables to one shared tables key, registers that key with a cache found by
 * label, then hands Pool to GlobalObject for the "Costumes" node. Pool's loader reads the same
 * Bruisers path that Register files a cache under, so both must keep to the one constant.
 */
using Costumes;
using KZ.Data.Loading;

namespace KZ.Content;

/// <summary>Registers the costume pool and its tables.</summary>
public static class WardrobeContent
{
    const string Bruisers = "Costumes/Bruisers";

    public static void Register()
    {
        Assets.Register(CostumePool.ItemsKey, Wardrobe.Items, CostumePool.TablesKey);
        Assets.Register(CostumePool.PresetsKey, Wardrobe.Presets, CostumePool.TablesKey);
        Assets.Register(CostumePool.PlayerColoursKey, Palette.PlayerColours, CostumePool.TablesKey);
        Assets.Register(CostumePool.DyesKey, Palette.Dyes, CostumePool.TablesKey);
        Assets.Register(CostumePool.TablesKey, static () => AddressableDataCache.OfLabel(CostumePool.TablesKey));
        // The template's key doubles as the entry's name and its asset reference.
        Assets.Register(Bruisers, static () => new AddressableDataCache(
            new AddressableDataCache.AssetData(BruiserTemplate.Key, new AssetReference(BruiserTemplate.Key), ResourceLoadType.ObjectTemplate)),
            BootScene.EarlyCache);
        GlobalObject.AddChild("Costumes", Pool);
    }

    /// <summary>Adds the pool's components to its node of the global object.</summary>
    public static void Pool(GameObject node)
    {
        new GameObject("Bruisers", node.Transform).Add<ResourceLoader>()._resource = new ResourceCache(Bruisers);
        new GameObject("Saves", node.Transform).Add<SaveLoad>();
        node.Add<CostumePool>();
    }
}
