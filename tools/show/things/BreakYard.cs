/*
 * Lays out a stage of breakable things and offers a way to throw them about. Register wraps Build
 * in a stage row, and a caller's extra recipe runs after it on the same stage. Hurl finds its
 * missile by name, so the names given in Build are what scripts such as ThingsScene.Wreck depend
 * on; a name that isn't found throws nothing.
 */
using KZ.Content;

namespace KZ.Show;

/// <summary>A stage with one of each thing that gives way or breaks: panes, crates, a plank bridge, a bending post, a hanging sign.</summary>
public static class BreakYard
{
    public const string Key = "BreakYard";

    /// <param name="more">Adds to the yard.</param>
    public static void Register(Action<Stage>? more = null) => new StageRow(Key, (Action<Stage>)Build + more).Register();

    /// <summary>Puts a thing somewhere and sets it flying.</summary>
    public static void Hurl(string name, Vector3 from, Vector3 velocity)
    {
        var body = Find.ByName(name).Live()?.Get<Body>();
        if (body == null) return;
        // A fixed tilt and no spin left over make each throw start alike, even when the thing is
        // still tumbling from an earlier one.
        body.Teleport(from, Maths.FromEuler(20, 30, 0));
        (body.Velocity, body.Spin) = (velocity, default);
    }

    static void Build(Stage stage)
    {
        var floor = stage.Floor("Floor", x: 14, z: (-9, 5), top: 0, Stuff.Felt.Dyed(Dyes.Sage));
        stage.Block("Wall", new(0, 0, 4.7f), new(28, 3, 0.6f), Stuff.Cardboard);
        stage.Starts(floor.Along(8, aside: -5));
        stage.KillFloor("Deep", below: -6);

        Breakables.Pane("Pane", new(2.2f, 2)).Transform.Position = new Vector3(-6, 1, 1);
        stage.Block("Rosy pane", new(-3.8f, 0, 1), new(1.4f, 2, 0.14f), Stuff.Glass.Dyed(Dyes.Coral.WithAlpha(0.4f))).Turned(0, 25, 0).Brittle();
        for (var i = 0; i < 3; i++) stage.Toy(Toys.Crate, new Vector3(-2.2f + i * 0.9f, 0, -1.5f)).Name = $"Crate {i + 1}";
        stage.Block("Brick", new(-1.3f, 0, 2), new Vector3(1), Stuff.Wood.Dyed(Dyes.Coral)).Breakable();
        stage.Toy(static () => Toys.Ball(), new Vector3(-5, 0, -4));
        stage.Toy(Toys.Die, new Vector3(9, 0, -1));

        stage.Mirror(side => stage.Block("Pier", new(2.75f + side * 2.15f, 0, 0), new(1, 1.2f, 2), Stuff.Wood.Dyed(Dyes.Slate)));
        // The piers' inner edges are at x 1.1 and 4.4. Planks 0.74 wide, 0.8 apart from 1.55 on,
        // fill 1.18 to 4.32 without touching, and their tops at 1.06 + 0.14 are level with the
        // piers at 1.2.
        for (var i = 0; i < 4; i++)
            stage.Block($"Plank {i + 1}", new(1.55f + i * 0.8f, 1.06f, 0), new(0.74f, 0.14f, 2), Stuff.Wood).Nailed(BreakForce.Weak, mass: 30);
        stage.Block("Post", new(6.6f, 0.05f, -1.5f), new(0.25f, 1.8f, 0.25f), Stuff.Tin).Bending(BreakForce.Weak / 2, mass: 40);

        stage.Block("Beam", new(3, 5, 3), new(4, 0.4f, 0.4f), Stuff.Wood.Dyed(Dyes.Walnut));
        var sign = stage.Block("Sign", new(3, 2.15f, 3), new(2.4f, 0.9f, 0.2f), Stuff.Wood.Dyed(Dyes.Ochre)).Loose(80);
        stage.Ball("Knob", new(3, 2.6f, 2.8f), 0.22f, Stuff.Plastic).Nailed(mass: 5, to: sign);
        // The upper end is a bare point just under the beam, the lower one is tied to the sign's
        // body, so the sign hangs by these two yarns.
        Cables.Tie("Left yarn", new(new(2, 4.95f, 3)), new(new(2, 3.1f, 3), sign.Body));
        Cables.Tie("Right yarn", new(new(4, 4.95f, 3)), new(new(4, 3.1f, 3), sign.Body));
        stage.VisualOnly(static () => Backdrops.Nursery(-7));
    }
}
