/*
 * Builds a room with a rug and a row of blocks, then puts the input manager and InputToys on one
 * object. InputToys looks at all users in each frame and makes an InputToy for each one at the
 * first input. With "--picture" among the arguments, InputFakePlayers plugs in pads that play
 * instead of people.
 */
using KZ.Input;

namespace KZ.Show;

/// <summary>Gives each device that is touched a toy to steer. For a picture, eight virtual pads play.</summary>
public sealed class InputPlayroom : ShowScene
{
    public override string Name => "input";
    public override string Shows => "one toy a player: move, hop, double-tap to spin, pull the cable";

    public override void Build()
    {
        Sun(new Colour(1, 0.95f, 0.86f), 0.95f, new Vector3(0.5f, -0.85f, 0.45f));
        Look(new Vector3(0, 7.4f, -11.5f), new Vector3(0, 0.3f, 0.5f), 29);

        Thing("Floor", new(0, -0.3f, 0.5f), MeshKit.Box(new Vector3(13, 0.6f, 9), 0.12f, 3), new(0.87f, 0.74f, 0.56f));
        // The scale makes an oval of the disc, about 5.3 m by 3.3 m from the middle, close to the
        // bounds that InputToy keeps to.
        Thing("Rug", new(0, 0.01f, 0), MeshKit.Cylinder(3.9f, 0.06f, 0.03f, 64), new(0.55f, 0.7f, 0.72f)).Transform.LocalScale = new Vector3(1.35f, 1, 0.85f);
        // Lies 0.02 higher than the rug, so that the two tops don't share a plane and flicker.
        Thing("Rug's heart", new(0, 0.03f, 0), MeshKit.Cylinder(2.9f, 0.06f, 0.03f, 64), new(0.93f, 0.88f, 0.76f)).Transform.LocalScale = new Vector3(1.35f, 1, 0.85f);
        Colour[] paint = [new(0.8f, 0.52f, 0.42f), new(0.56f, 0.68f, 0.5f), new(0.5f, 0.6f, 0.74f), new(0.85f, 0.74f, 0.45f)];
        for (var i = 0; i < 9; i++)
        {
            var block = Thing("Block", new(-5.2f + i * 1.3f, 0.45f, 4.3f), MeshKit.Box(new Vector3(0.9f), 0.08f, 3), paint[i % 4]);
            // Scatters the blocks between -12 and 12 degrees, the same in each run: block 0 gets
            // -12, block 1 gets 0 and block 2 gets 12.
            block.Transform.EulerAngles = new Vector3(0, i * 37 % 25 - 12, 0);
            block.ShadesGround = true;
        }

        var manager = new GameObject("Input").Add<EngineInputSystemManager>();
        manager.GameObject.Add<InputToys>();
        if (Application.Arguments.Contains("--picture")) manager.GameObject.Add<InputFakePlayers>();
    }

    static MeshRenderer Thing(string name, Vector3 at, Mesh mesh, Colour colour)
    {
        var renderer = new GameObject(name).Add<MeshRenderer>();
        renderer.Transform.Position = at;
        renderer.Mesh = mesh;
        renderer.SharedMaterial = Material.Lit(colour, name);
        return renderer;
    }
}

/// <summary>Gives every player a toy as soon as they touch anything.</summary>
sealed class InputToys : Component
{
    /// <summary>
    /// Users who have a toy, in the order of their first touch. Nobody is taken out, so a player
    /// whose pad is unplugged keeps the toy.
    /// </summary>
    readonly List<int> seated = [];

    protected override void OnFrame()
    {
        var manager = EngineInputSystemManager.Instance;
        for (var user = 0; user < manager.GetNumUsers(); user++)
        {
            if (seated.Contains(user) || !manager.AnyInputDetectedFromUser(manager.GetUser(user))) continue;
            // The place follows the order of arrival, not the user's number: if user 3 touches
            // first, that toy gets place 0.
            var place = seated.Count;
            seated.Add(user);
            new GameObject($"Toy of player {user}").Add<InputToy>(toy =>
            {
                // Set inside the callback because InputToy.OnCreated already reads both fields.
                toy.User = manager.GetUser(user);
                toy.Number = place;
            });
        }
    }
}
