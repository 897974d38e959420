using System.Runtime.CompilerServices;
using KZ.Content;

namespace Tests.content.kit;

/// <summary>A server may play for days, and never sees the menu.</summary>
public sealed class StageMemoryTests : GameTest
{
    [Fact]
    public void A_stage_that_is_left_for_the_same_one_leaves_the_memory()
    {
        var first = Load();
        for (var again = 0; again < 2; again++) Load();
        GC.Collect();
        Assert.All(first, static root => Assert.False(root.IsAlive));
    }

    /// <summary>Loads a stage and returns its objects. The separate call leaves no references on the stack.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static List<WeakReference> Load()
    {
        var old = Scenes.Active;
        SceneLoader.LoadScene(Trucks.Key);
        Until(() => Scenes.Active != old);
        Seconds(0.5);
        return [.. Scenes.Active.Roots.Select(static root => new WeakReference(root.GameObject))];
    }
}
