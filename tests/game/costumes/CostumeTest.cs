/*
 * Gives costume tests a pool they can use at once: the constructor instantiates a template whose
 * node WardrobeContent fills, then runs the engine until the pool reports that its asynchronous
 * loading has finished.
 */
using Costumes;
using KZ.Content;
using Tests.game.platform;

namespace Tests.game.costumes;

/// <summary>The platform and a costume pool that has loaded.</summary>
public abstract class CostumeTest : PlatformTest
{
    protected CostumeTest() => LoadPool();

    protected static CostumePool Pool => CostumePool.I!;
    protected static CostumeSaveLoad Store => SaveLoad.I!.CostumeSaveLoad;

    protected static void LoadPool()
    {
        new Template("Costumes", static () =>
        {
            var node = new GameObject("Costumes");
            WardrobeContent.Pool(node);
            return node;
        }).Instantiate();
        Until(static () => Pool.HasFinishedAsyncLoading());
    }
}
