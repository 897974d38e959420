/*
 * Puts the physics through 3000 random operations and then checks that nothing was logged and that
 * the solver holds no leftovers. The test keeps the number of objects between roughly 30 and 70:
 * Make adds below that range, a plain destroy thins out above it, and Disturb changes one in
 * between. Vandal adds changes from inside contact, trigger and joint callbacks. Test, Make,
 * Disturb and Vandal draw from one seeded Random, so one more draw anywhere shifts the choices
 * that follow it.
 */
namespace Tests.engine.physics;

/// <summary>A long random life in which everything is made, tied, moved, switched and destroyed at any moment.</summary>
public class WildTests : PhysicsTest
{
    readonly Random random = new(7);
    readonly List<GameObject> things = [];

    [Fact]
    public void Random_operations_log_no_error_and_leave_nothing_in_the_solver()
    {
        Ground();
        for (var i = 0; i < 3000; i++)
        {
            // Disturb and Vandal destroy objects without touching this list, so the dead ones,
            // which compare equal to null, must go before Any can pick them.
            things.RemoveAll(static thing => thing == null);
            if (things.Count < 30) Make();
            else if (things.Count > 70) Any().Destroy();
            else Disturb(Any(), Any());
            // Up to four operations pile up between two steps, so an object can be made, changed
            // and destroyed before the solver has run once.
            if (i % 4 == 0) Steps(1);
        }
        Assert.Empty(Complaints);

        // Inactive objects count too, because Disturb may have left some switched off.
        foreach (var place in Find.All<Transform>(inactive: true)) place.GameObject.Destroy();
        Steps(2);
        // The solver keeps one body of its own for joints to the world.
        var world = Simulation.World;
        var left = (world.RigidBodies.Count, world.DynamicTree.Proxies.Count, world.RawData.Constraints.Length, world.RawData.Contacts.Length);
        Assert.Equal((1, 0, 0, 0), left);
    }

    GameObject Any() => things[random.Next(things.Count)];

    Vector3 Place() => new(random.NextSingle() * 10 - 5, random.NextSingle() * 6 + 0.5f, random.NextSingle() * 10 - 5);

    void Make()
    {
        var thing = new GameObject("Thing");
        thing.Transform.Position = Place();
        // Three objects in four get a body, and a fifth of those are kinematic; the rest stay a
        // collider without a body.
        if (random.Next(4) > 0) thing.Add<Body>(body => body.Kinematic = random.Next(5) == 0);
        if (random.Next(2) == 0) thing.Add<BoxCollider>(box => box.Trigger = random.Next(4) == 0);
        else thing.Add<MeshCollider>(mesh => mesh.Mesh = Meshes.Cube());
        if (random.Next(3) == 0) thing.Add<Vandal>().Random = random;
        things.Add(thing);
    }

    /// <summary>
    /// Both arguments may be the same object, and body or collider may be missing. A case whose
    /// guard fails falls to the default, which switches collisions between two layers instead.
    /// </summary>
    void Disturb(GameObject thing, GameObject other)
    {
        var (body, collider) = (thing.Get<Body>(), thing.Get<Collider>());
        switch (random.Next(12))
        {
            case 0: thing.SetActive(!thing.ActiveSelf); break;
            case 1: thing.Transform.Position = random.Next(5) == 0 ? new Vector3(999999) : Place(); break;
            case 2: thing.Transform.LocalScale = new Vector3(0.5f + random.NextSingle(), 1, 1); break;
            case 3 when other.Get<Body>() is { } end && end != body:
                // The break force is 0, 5000 or 10000.
                if (random.Next(2) == 0) thing.Add<FixedJoint>(joint => (joint.Connected, joint.BreakForce) = (end, random.Next(3) * 5000));
                else thing.Add<HingeJoint>(joint => joint.Connected = end);
                break;
            // Destroys the joint if there is one, otherwise the whole object.
            case 4: (thing.Get<Joint>() as EngineObject ?? thing).Destroy(); break;
            case 5 when body != null: body.Kinematic = !body.Kinematic; break;
            case 6 when body != null: body.Destroy(); break;
            case 7 when collider != null: collider.Trigger = !collider.Trigger; break;
            case 8 when collider != null: collider.Destroy(); break;
            case 9: thing.Layer = random.Next(4); break;
            case 10 when body != null: body.MoveTo(Place()); break;
            default: Physics.SetCollide(random.Next(4), random.Next(4), random.Next(3) > 0); break;
        }
    }

    sealed class Vandal : Component
    {
        public Random Random = null!;

        protected override void OnContactBegan(Contact contact)
        {
            if (Random.Next(10) == 0) contact.OtherObject.Transform.Position += new Vector3(0, 2, 0);
            if (Random.Next(20) == 0) GameObject.Destroy();
        }

        protected override void OnJointBroke(Joint joint, float force) => GameObject.Destroy();
        protected override void OnTriggerEntered(Collider other) => other.Destroy();
    }
}
