using System.Runtime.CompilerServices;
using KZ.Content;
using KZ.Gamemodes;
using KZ.UI.Menu;

namespace Tests.game.rules;

public sealed class LeftoverTests : MatchTest
{
    [Fact]
    public void A_match_that_is_over_does_not_stay_in_memory()
    {
        var things = Played();
        UntilMenu();
        Seconds(1);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        // Some buffers may still hold the last thing that they were used for, but nothing of what belonged to it.
        var left = things.Where(static thing => thing.Reference.IsAlive).Select(static thing => thing.Name).ToList();
        Assert.True(left.Count < 10, $"{left.Count} of {things.Count}: {string.Join(' ', left)}");
    }

    // In a call of its own, so that no leftover on the stack keeps a thing.
    [MethodImpl(MethodImplOptions.NoInlining)]
    static List<(string Name, WeakReference Reference)> Played()
    {
        Play(Containers.Key, GameModeEnum.Melee, players: 4);
        Seconds(5);
        Kill(1);
        var things = Find.All<Component>(inactive: true).Where(static component => component.GameObject.Scene != Scenes.Kept)
            .Select(static component => (component.GetType().Name, new WeakReference(component))).ToList();
        PauseManager.Instance!.OnReturnToMenu();
        return things;
    }
}
