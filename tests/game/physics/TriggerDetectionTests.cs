/*
 * Checks when a trigger reports that something has come or gone, for bruisers and for a list of
 * objects. Each test calls Setup on the gate built in the constructor, moves bodies in or out by
 * setting their positions, and compares the words its callbacks add to heard.
 */
using KZ.Utils;
using Tests.game.character;
using Voriz;

namespace Tests.game.physics;

/// <summary>Bruisers that enter a trigger and leave it again.</summary>
public sealed class TriggerDetectionTests : BruiserTest
{
    readonly List<string> heard = [];
    readonly TriggerDetection detection;

    public TriggerDetectionTests()
    {
        var gate = new GameObject("Gate");
        gate.Transform.Position = new Vector3(0, 1, 20);
        // The box reaches 1.5 to each side of its centre, so along Z it covers 18.5 to 21.5.
        gate.Add<BoxCollider>(box => (box.Size, box.Trigger) = (new Vector3(3), true));
        detection = gate.Add<TriggerDetection>();
    }

    [Fact]
    public void A_bruiser_comes_and_goes_as_a_whole()
    {
        detection.Setup(_ => heard.Add("in"), _ => heard.Add("out"), false);
        var bruiser = Bruiser(settles: 0.2);
        Assert.Empty(heard);
        Move(bruiser, 20);
        Assert.Equal(["in"], heard);
        Move(bruiser, -20);
        Assert.Equal(["in", "out"], heard);

        // A bruiser that is destroyed inside has left, too.
        Move(bruiser, 20);
        bruiser.GameObject.Destroy();
        Steps(3);
        Assert.Equal(["in", "out", "in", "out"], heard);
    }

    [Fact]
    public void Trigger_detection_reports_each_listed_object_and_no_other()
    {
        // Moved by 10 all three lie inside the gate, for X from -1 to 1 is within its 1.5. Only
        // the list keeps the stranger silent.
        var (one, other, stranger) = (Crate(new(-1, 0.3f, 10)), Crate(new(0, 0.3f, 10)), Crate(new(1, 0.3f, 10)));
        detection.Setup(() => heard.Add("in"), () => heard.Add("out"), one.GameObject, other.GameObject);
        foreach (var crate in (ReadOnlySpan<Body>)[one, other, stranger]) crate.Position += new Vector3(0, 0, 10);
        Steps(3);
        Assert.Equal(["in", "in"], heard);
        other.Position -= new Vector3(0, 0, 10);
        Steps(3);
        Assert.Equal(["in", "in", "out"], heard);
    }

    static void Move(Actor bruiser, float z)
    {
        // The same shift for each body keeps the pose. Many bodies cross the border, yet one "in"
        // is expected.
        foreach (var body in bruiser.GetAllInChildren<Body>()) body.Position += new Vector3(0, 0, z);
        Steps(3);
    }
}
