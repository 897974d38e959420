/*
 * Plays 1000 random games with a small crowd of objects and checks that each Witness had a whole
 * life. Act makes one random change, and a Witness callback may call Act again, so changes also
 * fall into the middle of others. The shared state is static and renewed for each seed; the seed
 * in the message replays a failure.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Tests.engine;

/// <summary>Objects come, go and move in any order, also out of each other's callbacks.</summary>
public partial class RandomLifeTests : EngineTest
{
    static Random random = new(0);
    static List<Witness> witnesses = [];
    static List<GameObject> things = [];
    static int depth;

    /// <summary>
    /// Attached, created, rounds of enabled, started and disabled, then destroyed. "acesdedx" fits,
    /// and so do "a" and "acx"; "acesx" doesn't, because the disabled is missing.
    /// </summary>
    [GeneratedRegex("^(a(c(es*d)*x)?)?$")]
    private static partial Regex WholeLife { get; }

    [Fact]
    public void Every_component_gets_all_its_lifecycle_callbacks_in_order()
    {
        for (var seed = 0; seed < 1000; seed++)
        {
            random = new Random(seed);
            witnesses = [];
            things = [];
            depth = 0;
            for (var step = 0; step < 60; step++)
            {
                for (var i = 0; i < 4; i++) Act();
                Steps(1);
                Assert.All(witnesses, one => Assert.True(one == null || one.Running == (one.Enabled && one.GameObject.Active), $"seed {seed}, step {step}"));
            }
            // From here on Write returns before it can call Act; otherwise a callback could change
            // the list under the foreach.
            depth = int.MaxValue;
            foreach (var thing in things)
                if (thing != null) thing.Destroy();
            Assert.All(witnesses, one => Assert.True(one == null && WholeLife.IsMatch(one!.Life.ToString()), $"seed {seed}: {one.Life}"));
            Assert.Empty(Scenes.Active.Roots);
        }
    }

    static void Act()
    {
        things.RemoveAll(static thing => thing == null);
        if (things.Count < 10)
        {
            Make();
            return;
        }
        GameObject one = things[random.Next(things.Count)], other = things[random.Next(things.Count)];
        switch (random.Next(10))
        {
            case 0 or 1: Make(other.Transform); break;
            // Only the top of the copy enters the list; its children go when it goes.
            case 2: things.Add(one.Copy()); break;
            case 3 or 4: one.Destroy(); break;
            case 5: one.SetActive(!one.ActiveSelf); break;
            // An object must not go below its own descendant, which would close a loop.
            case 6: if (!other.Transform.IsBelow(one.Transform)) one.Transform.SetParent(random.Next(3) == 0 ? null : other.Transform); break;
            case 7: if (one.Get<Witness>() is { } switched) switched.Enabled = !switched.Enabled; break;
            case 8: if (one.Get<Witness>() is { } gone) gone.Destroy(); break;
            default: one.Add<Witness>(); break;
        }
    }

    static void Make(Transform? parent = null)
    {
        var thing = new GameObject("thing", parent);
        // Listed before it gets its Witness, so that an Act inside the first callbacks can already
        // pick it.
        things.Add(thing);
        thing.Add<Witness>();
    }

    class Witness : Component
    {
        public readonly StringBuilder Life = new();

        public Witness() => witnesses.Add(this);

        void Write(char what)
        {
            Life.Append(what);
            // About one callback in twelve acts, at most three deep, so a chain of changes comes
            // to an end.
            if (depth >= 3 || random.Next(12) > 0) return;
            depth++;
            Act();
            depth--;
        }

        protected override void OnAttached() => Write('a');
        protected override void OnCreated() => Write('c');
        protected override void OnEnabled() => Write('e');
        protected override void OnStarted() => Write('s');
        protected override void OnDisabled() => Write('d');
        protected override void OnDestroyed() => Write('x');
    }
}
