/*
 * Gathers the static resets of colours, costume pool and saves into one Hooks object.
 */
namespace KZ.Core;

static class CostumesHooks
{
    /// <summary>
    /// Every read builds a new object.
    /// </summary>
    public static Hooks All => new()
    {
        StaticResets =
        [
            Data.ColorCacheHandler.ResetStatics,
            Costumes.CostumePool.ResetStatics,
            SaveLoad.ResetStatics,
        ],
    };
}
