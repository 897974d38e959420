/*
 * Builds a stage in an offscreen window, reboots headless, builds it again and compares the two
 * descriptions line by line. Build loads the stage, and its local handler Describe writes a line
 * for each collider and placed component. The dice are started alike before both loads, so that
 * random choices do not make the lists differ.
 */
using KZ.App;
using KZ.Content;

namespace Tests.content.kit;

/// <summary>A stage on a headless host against the same one in a window.</summary>
public sealed class EveryMachineTests() : GameTest(GameStart.WithoutMenu() with { Offscreen = true, Width = 16, Height = 16 })
{
    const string Mixed = "Mixed";

    public static TheoryData<string> Keys => [Mixed, .. Stages.All.Select(static stage => stage.Key)];

    [Theory]
    [MemberData(nameof(Keys))]
    public void A_headless_and_a_drawn_build_have_the_same_colliders_and_ids(string key)
    {
        var drawn = Build(key);
        // Without this a first build that was already headless would be compared with its own like
        // and prove nothing.
        Assert.False(Application.Headless);
        Reboot("-headless");
        Assert.Equal(drawn, Build(key));
    }

    /// <summary>Scenery lies before, between and inside what counts.</summary>
    static void BuildMixed(Stage stage)
    {
        // Paths hold sibling indexes, so scenery that a headless build left out without keeping
        // its place would shift the lines of all that follows.
        stage.VisualOnly(() => stage.Ball("Moon", new(0, 9, 9), 1, Stuff.Paper).With<Bobbing>());
        stage.Ball("Balloon", new(0, 5, 3), 1, Stuff.Rubber).With<Bobbing>().Scenery();
        var cart = stage.Group("Cart");
        cart.Cylinder("Wheel", new(0, -2, 0), 0.5f, 0.2f, Stuff.Rubber).With<Turning>().Scenery();
        cart.Rail("Rail", 1, Stuff.Tin, new(-3, 0, 2), new(3, 0, 2));
        stage.Starts(cart.Floor("Bed", x: 4, z: 3, top: 0, Stuff.Tin).Spot());
        stage.AnyToys(3, on: stage.Floor("Table", (5, 12), 4, 0, Stuff.Wood));
        cart.Driven();
        stage.KillFloor("Deep", below: -6);
    }

    static List<string> Build(string key)
    {
        if (key == Mixed) new StageRow(Mixed, BuildMixed).Register();
        List<string> lines = [];
        // The handler is added before the load, so that it cannot miss it, and removed afterwards,
        // so that the next build is not described twice.
        Scenes.Loaded += Describe;
        Dice.StartRun(1);
        Scenes.Load(key);
        Until(() => lines.Count > 0);
        Scenes.Loaded -= Describe;
        return lines;

        void Describe(Scene scene, LoadMode _)
        {
            var parts = new List<Component>();
            Find.All(scene, parts, inactive: true);
            // Shards are skipped. A placed component that is no collider still gets a line, with
            // nothing where the bounds would be.
            lines.AddRange(parts.Where(static part => part is Collider or IPlaced && !(part is Collider debris && KZ.Shard.Is(debris)))
                .Select(static part =>
                $"{PathOf(part.Transform)} {part.GetType().Name} {part.GameObject.PlacementId} {(part as Collider).Live()?.Bounds}"));
        }
    }

    // Goes up to the root first: a "Bed" at index 0 in a root "Cart" at index 2 gives "/2 Cart/0
    // Bed". The index tells siblings of one name apart.
    static string PathOf(Transform? at) => at == null ? "" : $"{PathOf(at.Parent)}/{at.Index} {at.Name}";
}
