/*
 * Gives physics tests their common ground. The constructor switches parallel solving off, the
 * helpers build an object with its collider and, where it shall move, its body, and Near compares
 * points with a tolerance. Witness is put on an object to record the callbacks it gets, in order,
 * for a test to read after stepping.
 */
namespace Tests.engine.physics;

/// <summary>Small scenes for the physics tests: a ground, crates, balls, and somebody who listens.</summary>
public abstract class PhysicsTest : EngineTest
{
    /// <summary>
    /// xUnit makes a new instance for each test, so this also undoes a test that switched it on.
    /// </summary>
    protected PhysicsTest() => Physics.Parallel = false;

    /// <summary>A fixed box whose upper side lies at height 0.</summary>
    protected static BoxCollider Ground(float size = 50)
    {
        var ground = new GameObject("Ground");
        ground.Transform.Position = new Vector3(0, -0.5f, 0);
        return ground.Add<BoxCollider>(box => box.Size = new Vector3(size, 1, size));
    }

    /// <summary>
    /// The place is set before the body is added, so the body starts there and not at the origin. A
    /// solid cube has the inertia mass * size² / 6, on which several expected spins rest.
    /// </summary>
    protected static Body Crate(Vector3 position, float mass = 10, float size = 1)
    {
        var crate = new GameObject("Crate");
        crate.Transform.Position = position;
        crate.Add<BoxCollider>(box => box.Size = new Vector3(size));
        return crate.Add<Body>(body => body.Mass = mass);
    }

    protected static Body Ball(Vector3 position, float radius = 0.25f, float mass = 5)
    {
        var ball = new GameObject("Ball");
        ball.Transform.Position = position;
        ball.Add<SphereCollider>(sphere => sphere.Radius = radius);
        return ball.Add<Body>(body => body.Mass = mass);
    }

    /// <summary>
    /// Written as &lt;= so that NaN fails: any comparison with it is false.
    /// </summary>
    protected static void Near(Vector3 expected, Vector3 actual, float tolerance = 1e-3f) =>
        Assert.True(Vector3.Distance(expected, actual) <= tolerance, $"expected {expected}, got {actual}");
}

/// <summary>Writes down what it is told.</summary>
public sealed class Witness : Component
{
    /// <summary>
    /// One line for each beginning or end, in the order of the calls. Stays come again and again
    /// and are only counted, which keeps these lists short enough to compare whole.
    /// </summary>
    public readonly List<string> Heard = [];
    public readonly List<Contact> Begun = [];
    public int Stays, TriggerStays;

    protected override void OnContactBegan(Contact contact)
    {
        Heard.Add($"began {contact.Other.Name}");
        Begun.Add(contact);
    }

    protected override void OnContactStay(Contact contact) => Stays++;
    protected override void OnContactEnded(Contact contact) => Heard.Add($"ended {contact.Other.Name}");
    protected override void OnTriggerEntered(Collider other) => Heard.Add($"entered {other.Name}");
    protected override void OnTriggerStay(Collider other) => TriggerStays++;
    protected override void OnTriggerExited(Collider other) => Heard.Add($"exited {other.Name}");
    protected override void OnJointBroke(Joint joint, float force) => Heard.Add($"broke {joint != null}");
}
