using KZ.Data.Loading;
using Skein.StateSync.Routers;

namespace KZ.Content;

/// <summary>The toys that lie about on stages or are dropped there, each complete with shape, mass, look, sound and sync.</summary>
public static partial class Toys
{
    const string Folder = "Toys/";

    // The index of a thing is its id on the network, and decides its digit key: the first seven have 1 to 7, the eighth has 9. Its name
    // decides how the summon bar shows it, and its lift keeps it clear of the ground where it is dropped. The ninth must be the ordinary
    // computer bruiser.
    static (string Name, SpawnType Type, float Lift, Func<GameObject> Build)[] Droppable =>
    [
        ("Tiny computer bruiser", SpawnType.Actor, 0.3f, static () => Bot(0.8f)), ("Big computer bruiser", SpawnType.Actor, 0.4f, static () => Bot(1.25f)),
        ("Wooden box", SpawnType.Object, 0.35f, Crate), ("Skittle", SpawnType.Object, 0.4f, Skittle),
        ("Large beach ball", SpawnType.Object, 0.65f, BeachBall), ("Crayon", SpawnType.Object, 0.2f, Crayon),
        ("Ruler", SpawnType.Object, 0.15f, Ruler), ("Die", SpawnType.Object, 0.55f, Die),
        ("Computer bruiser", SpawnType.Actor, 0.3f, static () => Bot(1)),
        ("Ball", SpawnType.Object, 0.4f, static () => Ball()), ("Cushion", SpawnType.Object, 0.25f, Cushion),
    ];

    /// <summary>The things that players can drop onto a stage.</summary>
    public static SpawnInfo[] Spawnables =>
        [.. Droppable.Select(static thing => new SpawnInfo(thing.Type, BuiltIn.Get<Template>(Folder + thing.Name), thing.Lift * Vector3.UnitY))];

    /// <summary>A wooden crate that bursts into its boards.</summary>
    public static GameObject Crate() => Toy("Crate", Clatter.Wood, 18, static () => ToyProps.Crate(0.6f), Cuboid(0.6f, 0.6f, 0.6f))
        .Breakable(fragments: static () => SharedAssets.GetOrAdd(Folder + "Crate boards", static () => ToyProps.BrokenCrate(0.6f)));

    public static GameObject Ball(float radius = 0.34f)
    {
        var ball = Toy("Ball", Clatter.Rubber, 6, () => ToyProps.Ball(radius), Sphere(radius), $"Ball {radius}");
        ball.Get<Body>()!.Bounciness = 0.6f;
        return ball;
    }

    /// <summary>A skittle that stands on its flat foot until somebody bumps into it.</summary>
    public static GameObject Skittle() => Toy("Skittle", Clatter.Wood, 8, ToyProps.Skittle, static toy =>
    {
        toy.Add<CapsuleCollider>(static belly =>
        {
            belly.Centre = new Vector3(0, -0.12f, 0);
            belly.Radius = 0.135f;
            belly.Height = 0.42f;
        });
        toy.Add<CapsuleCollider>(static neck =>
        {
            neck.Centre = new Vector3(0, 0.18f, 0);
            neck.Radius = 0.08f;
            neck.Height = 0.34f;
        });
        toy.Add<BoxCollider>(static foot => (foot.Centre, foot.Size) = (new Vector3(0, -0.32f, 0), new Vector3(0.15f, 0.06f, 0.15f)));
    });

    public static GameObject Cushion()
    {
        var cushion = Toy("Cushion", Clatter.Cloth, 5, ToyProps.Cushion, Cuboid(0.84f, 0.24f, 0.84f));
        cushion.Get<InteractableObject>()!.damageModifier = InteractableObject.Damage.Ignore;
        return cushion;
    }

    public static GameObject BeachBall()
    {
        var ball = Toy("Beach ball", Clatter.Rubber, 4, static () => ToyProps.BeachBall(0.6f), Sphere(0.6f));
        var body = ball.Get<Body>()!;
        body.Bounciness = 0.92f;
        body.Drag = 0.25f;
        return ball;
    }

    public static GameObject Crayon() => Toy("Crayon", Clatter.Cardboard, 10, ToyProps.Crayon, static toy =>
        toy.Add<CapsuleCollider>(static stick =>
        {
            stick.Axis = 0;
            stick.Radius = 0.11f;
            stick.Height = 1.4f;
        }));

    public static GameObject Ruler() => Toy("Ruler", Clatter.Wood, 20, ToyProps.Ruler, Cuboid(3, 0.08f, 0.55f));

    public static GameObject Die() => Toy("Die", Clatter.Plastic, 60, ToyProps.Die, Cuboid(1, 1, 1)).Add<Crushing>().GameObject;

    internal static void Register()
    {
        foreach (var (name, _, _, build) in Droppable) BuiltIn.Register(Folder + name, () => new Template(name, build));
    }

    static GameObject Bot(float size)
    {
        var bot = BruiserTemplate.Build();
        bot.Transform.LocalScale = new Vector3(size);
        return bot;
    }

    /// <param name="lookName">The key of the mesh, for toys that share a name but not a look.</param>
    static GameObject Toy(string name, Clatter clatter, float mass, Func<Mesh> look, Action<GameObject> shape, string? lookName = null)
    {
        var toy = new GameObject(name) { Tag = ElevatorBreak.HarmfulProp };
        shape(toy);
        toy.Add<InteractableObject>(static record => record.damageModifier = InteractableObject.Damage.Object);
        toy.Add<Body>(body => (body.Mass, body.SpinLimit) = (mass, 20));
        toy.Add<RigidbodySyncRouter>();
        toy.Sounding(clatter).Floating(clatter);
        if (Application.Headless) return toy;

        var renderer = toy.Add<MeshRenderer>();
        renderer.Mesh = SharedAssets.GetOrAdd(Folder + (lookName ?? name), look);
        renderer.SharedMaterial = SharedAssets.GetOrAdd(Folder + "Paint", static () => ToySet.Paint("Toy"));
        renderer.ShadesGround = true;
        return toy;
    }

    static Action<GameObject> Cuboid(float width, float height, float depth) =>
        toy => toy.Add<BoxCollider>(box => box.Size = new Vector3(width, height, depth));

    static Action<GameObject> Sphere(float radius) => toy => toy.Add<SphereCollider>(sphere => sphere.Radius = radius);
}
