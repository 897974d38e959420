/*
 * Checks which callbacks a component gets and in which order, and what becomes of objects that are
 * destroyed, copied, moved or built from a template. The order cases form a table: each plays a
 * short life with Recorder components, and the theory compares the lines, joined with spaces, with
 * the expected text. Recorder.Lines is static and outlives a test, so the constructor empties it,
 * and a case clears it again where only the later part of a life counts. The other tests mainly
 * ask the objects themselves.
 */
namespace Tests.engine;

public class LifecycleTests : EngineTest
{
    public LifecycleTests() => Recorder.Lines.Clear();

    /// <summary>
    /// On an active object loaded, attached, created and enabled come inside Add; started waits for
    /// the next step or frame.
    /// </summary>
    static readonly Dictionary<string, (Action Live, string Expected)> Lives = new()
    {
        ["active"] = (static () =>
        {
            new GameObject("a").Add<Recorder>();
            Steps(1);
        }, "a.loaded a.attached a.created a.enabled a.started a.step a.frame a.late"),

        ["inactive, then switched on and off"] = (static () =>
        {
            // While the object is inactive only OnLoaded runs, and the first Steps(1) adds
            // nothing; the rest comes with SetActive(true).
            var a = new GameObject("a");
            a.SetActive(false);
            a.Add<Recorder>();
            Steps(1);
            a.SetActive(true);
            Steps(1);
            a.SetActive(false);
            Steps(1);
        }, "a.loaded a.attached a.created a.enabled a.started a.step a.frame a.late a.disabled"),

        ["added switched off"] = (static () =>
        {
            // Switched off before it is created, the component is created without being enabled,
            // and so destroyed without being disabled.
            var a = new GameObject("a").Add<Recorder>(static r => r.Enabled = false);
            Steps(1);
            a.Destroy();
        }, "a.loaded a.attached a.created a.destroyed"),

        ["never created"] = (static () =>
        {
            // A component that was not created isn't told of its destruction either.
            var a = new GameObject("a");
            a.SetActive(false);
            a.Add<Recorder>();
            a.Destroy();
        }, "a.loaded"),

        ["added inside created"] = (static () =>
            new GameObject("a").Add<Recorder>(static r => r.WhenCreated = static r => new GameObject("b", r.Transform).Add<Recorder>()),
            "a.loaded a.attached a.created b.loaded b.attached b.created b.enabled a.enabled"),

        ["destroyed inside created"] = (static () =>
        {
            // The object goes while its own callback is running, so enabled is left out, and
            // disabled with it.
            new GameObject("a").Add<Recorder>(static r => r.WhenCreated = static r => r.GameObject.Destroy());
            Steps(1);
        }, "a.loaded a.attached a.created a.destroyed"),

        ["enabled in mid-pass joins the next one"] = (static () =>
        {
            // a's OnFrame switches b on in the middle of the frame pass. b wakes, starts and joins
            // the late pass of the same frame, but its first OnFrame comes in the second one.
            // Frames of 0.001 s hold no step.
            var b = new GameObject("b");
            b.SetActive(false);
            new GameObject("a").Add<Recorder>(r => r.WhenFrame = _ => b.SetActive(true));
            b.Add<Recorder>();
            Recorder.Lines.Clear();
            Frames(2, 0.001);
        }, "a.started a.frame b.attached b.created b.enabled b.started a.late b.late a.frame b.frame a.late b.late"),

        ["disabled in mid-pass gets no more calls"] = (static () =>
        {
            // Declared first because a's hook refers to it, yet added second, so that a's OnFrame
            // runs before b has had its turn.
            Recorder? b = null;
            new GameObject("a").Add<Recorder>(r => r.WhenFrame = _ => b!.Enabled = false);
            b = new GameObject("b").Add<Recorder>();
            Recorder.Lines.Clear();
            Frames(1, 0.001);
        }, "a.started b.started a.frame b.disabled a.late"),

        ["a template's tree stands before anything runs"] = (static () => Pair().Instantiate(),
            "a.loaded b.loaded a.attached b.attached a.created b.created a.enabled b.enabled"),

        ["destroyed while a neighbour destroys itself"] = (static () =>
        {
            var a = new GameObject("a");
            // The first recorder destroys itself from OnDisabled while the object is already
            // taking it down. Both write as "a", and two pairs of lines mean that neither is told
            // twice.
            a.Add<Recorder>(static r => r.WhenDisabled = static r => r.Destroy());
            a.Add<Recorder>();
            Recorder.Lines.Clear();
            a.Destroy();
        }, "a.disabled a.destroyed a.disabled a.destroyed"),

        ["destroyed from the root down"] = (static () =>
        {
            var root = Pair().Instantiate()!;
            Recorder.Lines.Clear();
            root.Destroy();
        }, "a.disabled a.destroyed b.disabled b.destroyed"),
    };

    /// <summary>
    /// Only the key goes to the theory, which looks up the script and the expected text in the
    /// table.
    /// </summary>
    public static TheoryData<string> Names => [.. Lives.Keys];

    /// <summary>
    /// Two levels show how callbacks travel: Instantiate takes each callback through a and b before
    /// the next one begins, while Destroy finishes a before it turns to b.
    /// </summary>
    static Template Pair() => new("pair", static () =>
    {
        var root = new GameObject("a");
        root.Add<Recorder>();
        new GameObject("b", root.Transform).Add<Recorder>();
        return root;
    });

    [Theory]
    [MemberData(nameof(Names))]
    public void Lifecycle_callbacks_run_in_order(string name)
    {
        Lives[name].Live();
        Assert.Equal(Lives[name].Expected, string.Join(" ", Recorder.Lines));
        // An exception in a callback is logged and not passed on, so it would show here and not as
        // a throw.
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_destroyed_object_equals_null_wherever_it_is_still_referenced()
    {
        var thing = new GameObject("thing");
        var component = thing.Add<Recorder>();
        var other = new GameObject("other");
        var list = new List<GameObject> { thing };
        var table = new Dictionary<GameObject, int> { [thing] = 1 };
        // On a variable of type object, == null compares plain references and misses the
        // destruction, so Exists has to be asked.
        object behind = component;
        thing.Destroy();
        other.Destroy();

        Assert.True(thing == null);
        Assert.True(component == null);
        Assert.True(list[0] == null);
        Assert.False(EngineObject.Exists(behind));
        // Both are destroyed and equal null, yet they don't equal each other.
        Assert.False(thing == other);
        // The key is still found, so its hash code and its equality with itself must outlast the
        // destruction.
        Assert.True(table.Remove(thing!));

        var orphan = new GameObject("orphan").Transform;
        // A destroyed parent counts as none: the orphan stays a root and stays active.
        orphan.SetParent(thing!.Transform);
        Assert.True(orphan.Parent == null && orphan.GameObject.Active);

        // Calls on a destroyed object must do nothing and log nothing. If the delayed call ran in
        // the two steps, its exception would turn up in Complaints.
        thing!.SetActive(false);
        thing.Transform.Position = Vector3.One;
        thing.Transform.SetParent(new GameObject("parent").Transform);
        component!.Later(static () => throw new InvalidOperationException(), 0);
        component.Enabled = false;
        thing.Destroy();
        Steps(2);
        Assert.True(Find.ByName("thing") == null);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_child_moved_out_while_its_parent_goes_lives_on()
    {
        var parent = new GameObject("parent");
        var child = new GameObject("child", parent.Transform);
        child.Add<Recorder>();
        // Runs in the middle of the parent's destruction, before the children are reached, so the
        // child can still leave.
        parent.Add<Recorder>(r => r.WhenDestroyed = _ => child.Transform.SetParent(null));
        parent.Destroy();
        Recorder.Lines.Clear();
        Steps(1);
        Assert.True(child != null && child.Active);
        Assert.Contains("child.frame", Recorder.Lines);
    }

    [Fact]
    public void A_throwing_callback_is_logged_and_the_next_component_goes_on()
    {
        new GameObject("a").Add<Recorder>(static r => r.WhenFrame = static _ => throw new InvalidOperationException("bang"));
        new GameObject("b").Add<Recorder>();
        Steps(1);
        // a comes first in the pass, so this line shows that the pass went on after the throw.
        Assert.Contains("b.frame", Recorder.Lines);
        Assert.Contains(Complaints, static line => line.Contains("bang"));
    }

    [Fact]
    public void A_recipe_that_throws_gives_nothing_and_leaves_nothing()
    {
        var template = new Template("broken", static () =>
        {
            // Stands already when the recipe throws, so Instantiate has to take it back. The
            // search below includes inactive objects, or one that is merely asleep would be
            // missed.
            new GameObject("left over").Add<Recorder>();
            throw new InvalidOperationException("no");
        });
        Assert.True(template.Instantiate() == null);
        Assert.Empty(Find.All<Recorder>(inactive: true));
        Assert.Single(Complaints);
    }

    [Fact]
    public void A_template_is_placed_before_it_wakes()
    {
        var parent = new GameObject("parent").Transform;
        parent.Position = new Vector3(10, 0, 0);
        var template = new Template("t", static () =>
        {
            var thing = new GameObject("t") { Tag = "tag", Layer = 3 };
            thing.Transform.LocalPosition = Vector3.UnitY;
            // The tag takes on X as OnCreated sees it, which tells where the object stood when it
            // woke.
            thing.Add<Recorder>(static r => r.WhenCreated = static r => r.GameObject.Tag += r.Transform.Position.X);
            return thing;
        });
        // UnitY has an X of 0, hence tag0. A world position of 7 gives tag7 even under a parent at
        // 10, a local one 10 + 7 = 17. The inactive instance has had no OnCreated, so its tag
        // stays bare.
        Assert.Equal("tag0", template.Instantiate()!.Tag);
        Assert.Equal("tag7", template.Instantiate(new Vector3(7, 0, 0))!.Tag);
        Assert.Equal("tag7", template.Instantiate(new Vector3(7, 0, 0), parent: parent)!.Tag);
        Assert.Equal("tag17", template.Instantiate(new Vector3(7, 0, 0), parent: parent, local: true)!.Tag);
        Assert.Equal("tag", template.Instantiate(active: false)!.Tag);
        Assert.True(template.Specimen!.Scene is null && !template.Specimen.Active);
        // Five instances, one of them inactive; the specimen belongs to no scene and isn't
        // counted.
        Assert.Equal(5, Find.All<Recorder>(inactive: true).Count);
    }

    [Fact]
    public void A_copy_keeps_references_inside_the_tree_and_leaves_subscriptions_behind()
    {
        var outside = new GameObject("outside");
        var source = new GameObject("source");
        var child = new GameObject("child", source.Transform);
        source.Transform.Position = new Vector3(1, 2, 3);
        source.Add<Links>(links =>
        {
            links.Inside = child;
            links.Outside = outside;
            links.Many = [child.Transform, outside.Transform];
            links.Said += static () => { };
        });
        source.Add<AudioSource>().Clip = new AudioClip("squeak", new float[8]);

        var copy = source.Copy();
        var twin = copy.Get<Links>()!;
        Assert.Equal(source.Transform.Position, copy.Transform.Position);
        // A reference into the copied tree is turned to the counterpart in the copy, one that
        // leads out stays as it is, and the list is treated item by item.
        Assert.Same(copy.Transform.GetChild(0).GameObject, twin.Inside);
        Assert.Same(outside, twin.Outside);
        Assert.Equal([twin.Inside!.Transform, outside.Transform], twin.Many);
        Assert.False(twin.AnybodyListens);
        Assert.Equal("squeak", copy.Get<AudioSource>()!.Clip!.Name);
    }

    /// <summary>
    /// Holds references in a field, in a list behind a property and in an event. An event can be
    /// read only inside its own class, hence AnybodyListens.
    /// </summary>
    class Links : Component
    {
        public GameObject? Inside, Outside;
        public List<Transform> Many { get; set; } = [];
        public event Action? Said;
        public bool AnybodyListens => Said is not null;
    }

    [Fact]
    public void A_transform_keeps_its_world_pose_under_a_new_parent()
    {
        var parent = new GameObject("parent").Transform;
        parent.Position = new Vector3(3, 0, 1);
        parent.EulerAngles = new Vector3(10, 80, 0);
        // The same on each axis, because an uneven scale under a turned parent would shear the
        // child, and its pose could not be kept. The child ends up with half the local scale.
        parent.LocalScale = new Vector3(2, 2, 2);
        var child = new GameObject("child").Transform;
        child.Position = new Vector3(-1, 4, 2);
        child.EulerAngles = new Vector3(30, 200, 350);
        child.SetParent(parent);

        Near(new Vector3(-1, 4, 2), child.Position);
        // 350 has to come back as 350: −10 is the same turn but would miss by 360.
        Near(new Vector3(30, 200, 350), child.EulerAngles, 0.01f);
        Near(Vector3.One, child.WorldScale);
        // Right must be up × forward; in a mirrored pose the sign would be the opposite.
        Near(child.Right, Vector3.Cross(child.Up, child.Forward));
        Near(new Vector3(5, 6, 7), child.PointToLocal(child.PointToWorld(new Vector3(5, 6, 7))), 1e-3f);
    }

    /// <summary>
    /// A NaN fails too, because its comparison is false.
    /// </summary>
    static void Near(Vector3 expected, Vector3 actual, float within = 1e-4f) =>
        Assert.True((expected - actual).Length() < within, $"{expected} was expected, {actual} came");
}
