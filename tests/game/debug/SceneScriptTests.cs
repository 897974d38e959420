/*
 * Tries small scene scripts on objects built in the test. Scripts that answer to keys share one
 * table and one theory, while those that take pictures, move the camera or show the frame rate
 * have tests of their own. Keys go through Press, which also lets go of them and gives the script
 * some frames to react.
 */
using KZ.CoreDebug;
using Tests.engine.graphics;

namespace Tests.game.debug;

public sealed class SceneScriptTests : PictureTest
{
    /// <summary>
    /// Fit puts the script on the test's box, Keys are those it answers to, and HasActed tells its
    /// effect from the object alone. HasActed must be false before the keys: "grow", for one, needs
    /// TransitionTest to have brought the scale down to zero by then.
    /// </summary>
    static readonly Dictionary<string, (Action<GameObject> Fit, Key[] Keys, Func<GameObject, bool> HasActed)> Scripts = new()
    {
        ["delete"] = (static it => it.Add<DeleteOnKeyPress>(), [Key.LeftCtrl, Key.Digit1], static it => it == null),
        ["hide wins"] = (static it => it.Add<ToggleRenderer>(), [Key.LeftCtrl, Key.Digit1, Key.Digit2], static it => !it.Get<Renderer>()!.Enabled),
        ["swap"] = (static it => it.Add<ToggleOnKeyPress>(swap => (swap.object1, swap.object2) = (it, new("Other"))), [Key.Tab],
            static it => !it.Active),
        ["tags"] = (static it => it.Add<ShowTags>().GameObject.Tag = "Cant Climb", [Key.F12],
            static it => it.Get<Renderer>()!.SharedMaterial!.Colour == new Colour(1, 0, 0)),
        ["grow"] = (static it => it.Add<TransitionTest>(), [Key.Enter], static it => it.Transform.LocalScale.X > 0),
    };

    readonly Keyboard keyboard;

    public SceneScriptTests()
    {
        keyboard = InputDevices.Keyboard ?? new Keyboard();
        if (!keyboard.Present) InputDevices.Add(keyboard);
    }

    public static IEnumerable<object[]> Names => Scripts.Keys.Select(static name => new object[] { name });

    [Theory]
    [MemberData(nameof(Names))]
    public void A_script_acts_at_its_keys_and_not_before(string name)
    {
        var (fit, keys, hasActed) = Scripts[name];
        var shared = Material.Lit(Colour.White);
        var thing = Box(default, Vector3.One, shared).GameObject;
        fit(thing);
        // For the scripts that want LeftCtrl as well, Digit1 alone shows that half of the
        // combination is not enough.
        Press(Key.Digit1);
        Assert.False(hasActed(thing));
        Press(keys);
        Assert.True(hasActed(thing));
        // The box was given this very material, so the script that turns it red must do so on
        // another one, or whatever shares the material would change too.
        Assert.Equal(Colour.White, shared.Colour);
    }

    [Fact]
    public void Each_sweep_writes_one_picture_for_each_bruiser()
    {
        for (var i = 0; i < 3; i++) new GameObject("Bruiser").Tag = "Actor";
        Look().GameObject.Add<TakeGrab>();
        // Deleting the files after each sweep makes the second one write its own, with numbers
        // that start again at 0.
        for (var sweep = 0; sweep < 2; sweep++)
        {
            Press(Key.Enter);
            var files = Directory.GetFiles(Application.UserFolder, "*.png");
            Assert.Equal(["Screenshot0.png", "Screenshot1.png", "Screenshot2.png"], files.Select(Path.GetFileName).Order());
            Array.ForEach(files, File.Delete);
        }
    }

    [Fact]
    public void The_tracker_leaves_the_camera_alone_without_bruisers_and_a_touch_fixes_it()
    {
        var camera = Look();
        (camera.GameObject.Tag, camera.Transform.Position) = ("MainCamera", Vector3.One);
        var thing = new GameObject("Script");
        thing.Add<HijackedCameraTracker>().track = true;
        thing.Add<SetupSceneForVideo>().camPos = Vector3.UnitX;
        thing.Add<BoxCollider>();
        var ball = new GameObject("Ball");
        ball.Transform.Position = new Vector3(0, 2, 0);
        ball.Add<SphereCollider>();
        ball.Add<Body>();
        // After five steps the ball, dropped from a height of 2, is still falling. Within the next
        // second it touches the box collider, which moves the camera to camPos and destroys the
        // script's object.
        Steps(5);
        Assert.Equal(Vector3.One, camera.Transform.Position);
        Seconds(1);
        Assert.Equal((Vector3.UnitX, true), (camera.Transform.Position, thing == null));
    }

    [Fact]
    public void The_frame_rate_is_a_dash_until_there_are_frames()
    {
        KZ.Content.Interface.InterfaceContent.Register();
        var label = RectArea.Create("Rate").GameObject.Add<Label>();
        label.GameObject.Add<FPS>();
        Assert.Equal("FPS: -", label.Text);
        Seconds(1.2);
        Assert.Equal("FPS: 50.00", label.Text);
    }

    /// <summary>
    /// The keys are down for one frame and up for four, so that what a press starts has time to
    /// show.
    /// </summary>
    void Press(params Key[] keys)
    {
        keyboard.Queue(keys);
        Frames(1);
        keyboard.Queue();
        Frames(4);
    }
}
