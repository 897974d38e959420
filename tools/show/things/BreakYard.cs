using KZ.Content;
using Skein.StateSync.Routers;

namespace KZ.Show;

/// <summary>A stage with one of each thing that gives way or breaks: panes, crates, a plank bridge, a bending post, a hanging sign.</summary>
public static class BreakYard
{
    public const string Key = "BreakYard";

    public static void Register() => new StageRow(Key, Build).Register();

    /// <summary>Puts a thing somewhere and sets it flying.</summary>
    public static void Hurl(string name, Vector3 from, Vector3 velocity)
    {
        var body = Find.ByName(name).Live()?.Get<Body>();
        if (body == null) return;
        body.Teleport(from, Maths.FromEuler(20, 30, 0));
        (body.Velocity, body.Spin) = (velocity, default);
    }

    static void Build()
    {
        new GameObject("Interactions").Add<InteractableObjectManager>();
        StageThings.AddToStage();
        Block("Floor", new(0, -0.5f, 0), new(30, 1, 20), Stuff.Felt.Dyed(Dyes.Sage));
        Block("Wall", new(0, 1.5f, 5), new(30, 3, 0.6f), Stuff.Cardboard);

        Breakables.Pane("Pane", new(2.2f, 2)).Transform.Position = new Vector3(-6, 1, 1);
        Breakables.Pane("Rosy pane", new(1.4f, 2), Dyes.Pink).Transform.SetPose(new(-3.8f, 1, 1), Maths.FromEuler(0, 25, 0));
        for (var i = 0; i < 3; i++) Place(Toys.Crate(), $"Crate {i + 1}", new(-2.2f + i * 0.9f, 0.3f, -1.5f));
        Block("Brick", new(-1.3f, 0.5f, 2), new(1), Stuff.Wood.Dyed(Dyes.Coral)).Breakable();
        Place(Toys.Ball(), "Ball", new(-5, 0.35f, -4));
        Place(Toys.Die(), "Die", new(9, 0.5f, -1));

        foreach (var x in (ReadOnlySpan<float>)[0.6f, 4.9f]) Block("Pier", new(x, 0.6f, 0), new(1, 1.2f, 2), Stuff.Wood.Dyed(Dyes.Slate));
        for (var i = 0; i < 4; i++)
            Loose($"Plank {i + 1}", new(1.55f + i * 0.8f, 1.13f, 0), new(0.74f, 0.14f, 2), Stuff.Wood, 30).Hanging(Strength.Weak).Sounding(Clatter.Wood);
        Loose("Post", new(6.6f, 0.95f, -1.5f), new(0.25f, 1.8f, 0.25f), Stuff.Tin, 40).Bending(Strength.Weak / 2, new(0, -0.9f, 0)).Sounding(Clatter.Tin);

        Block("Beam", new(3, 5.2f, 3), new(4, 0.4f, 0.4f), Stuff.Wood.Dyed(Dyes.Walnut));
        var sign = Loose("Sign", new(3, 2.6f, 3), new(2.4f, 0.9f, 0.2f), Stuff.Wood.Dyed(Dyes.Ochre), 80);
        sign.Add<RigidbodySyncRouter>().GameObject.Sounding(Clatter.Wood);
        Cables.Tie("Left yarn", new(new(2, 4.95f, 3)), new(new(2, 3.1f, 3), sign.Get<Body>()));
        Cables.Tie("Right yarn", new(new(4, 4.95f, 3)), new(new(4, 3.1f, 3), sign.Get<Body>()));

        foreach (var type in new[] { SpawnPoints.Start, SpawnPoints.Respawn }) SpawnPoints.Ring(type, 8, new(0, 0, -6.5f), new(7, 2));
        GameCamera.AddView(new(0, 0.6f, 0), new Vector3(0, 8, -18));
        if (!Application.Headless) Hour.Noon.Build();
    }

    static void Place(GameObject thing, string name, Vector3 at) => (thing.Name, thing.Transform.Position) = (name, at);

    static GameObject Loose(string name, Vector3 centre, Vector3 size, Stuff stuff, float mass) =>
        Block(name, centre, size, stuff).Add<Body>(body => body.Mass = mass).GameObject;

    static GameObject Block(string name, Vector3 centre, Vector3 size, Stuff stuff)
    {
        var block = StageBlocks.Solid(name, centre, size, isTarget: centre.Y > 0);
        if (!Application.Headless)
            block.Add<MeshRenderer>(look => (look.Mesh, look.SharedMaterial) = (stuff.Dress(MeshKit.Box(size, stuff.Bevel)), stuff.Material));
        return block;
    }
}
