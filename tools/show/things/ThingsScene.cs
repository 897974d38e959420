/*
 * Wrecks the breakable yard by script and points the camera at it. Launch registers the yard with
 * an added pool of skittles before the base class starts the stage. Watch waits for the active
 * game and 2 seconds more, then runs Wreck, which uses the names that BreakYard gives its things.
 */
using KZ.Content;
using KZ.Environment.Breakable;
using KZ.Game;
using KZ.Misc;
using static KZ.Show.BreakYard;

namespace KZ.Show;

/// <summary>Things are thrown at everything in the yard that can give way.</summary>
public sealed class ThingsScene : GameScene
{
    public override string Name => "things";
    public override string Shows => "panes, crates, a plank bridge, a post and a sign are wrecked from 2 s on; -close X looks at that place";
    public override string Stage => BreakYard.Key;
    public override bool Ready => GameManagerNew.Instance.Live()?.CurrentState == GameManagerNew.GameState.Active;

    public override void Build()
    {
        var wrecker = new GameObject("Wrecker").Add<Wrecker>();
        wrecker.Run(Watch());
    }

    /// <summary>Breaks one of each kind within two seconds, on the server.</summary>
    public static IEnumerator<Wait> Wreck()
    {
        // Each throw is lined up with its victim: the ball starts 3 m in front of the pane at x -6
        // and, at 13 m/s, gets there in about 0.23 s.
        Hurl("Ball", new(-6, 1.3f, -2), new(0, 1, 13));
        Hurl("Crate 1", new(-3.9f, 1.2f, -1.8f), new(0, 1.5f, 12));
        Hurl("Crate 2", new(-1.3f, 1, -1.2f), new(0, 1, 11));
        Hurl("Die", new(2.75f, 3, 0), new(0, -9, 0));
        yield return 1;
        // Crate 2 and the die are thrown a second time, which is why the second before this is
        // needed.
        Hurl("Crate 2", new(-1.3f, 2.5f, -1.2f), new(0, -9, 0));
        Hurl("Die", new(7.7f, 1.5f, -1.5f), new(-8, 0, 0));
        Find.ByName("Brick")!.Get<ObjectHealth>()!.Break();
        Find.ByName("Right yarn")!.Get<Cable>()!.Links[0].Damage(6);
        yield return 1;
        Find.ByName("Left yarn")!.Get<Cable>()!.Break();
    }

    protected override void Launch(string stage)
    {
        Register(static _ => Pools.Synced("Skittles", 3, Toys.Skittle).Spawning(new(8.5f, 4, 2), 1, 2, new(1, 0, 1)));
        base.Launch(stage);
    }

    IEnumerator<Wait> Watch()
    {
        // NaN stands for no choice, since 0 and negative numbers are real places in the yard.
        var x = NetTrial.Number("-close", float.NaN);
        if (float.IsNaN(x)) Look(new(0.5f, 6, -17), new(0.5f, 1.8f, 0), 31);
        else Look(new(x + 2, 3.4f, -7.5f), new(x, 1.4f, 0.8f), 34);
        yield return Wait.Until(() => Ready);
        yield return 2;
        yield return Wait.For(Wreck());
    }

    sealed class Wrecker : Component;
}
