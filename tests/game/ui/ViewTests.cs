/*
 * Checks headset views, helpers that follow the viewer, elements kept within bounds, and mouse
 * clicks on a collider. The headset tests build their scene through Headset, which installs a
 * runtime with a fixed head pose, so that expected positions can be worked out from the anchor and
 * that pose. Each test then lets frames or seconds pass before it reads the result.
 */
using KZ.View;
using KZ.View.Controllers;
using KZ.View.Effects;
using KZ.View.UI;

namespace Tests.game.ui;

public sealed class ViewTests : EngineTest
{
    sealed class Runtime : IHeadsetRuntime
    {
        /// <summary>
        /// The entry flagged true stands second, so the expected "Maker" shows that the first one
        /// is not simply taken.
        /// </summary>
        public IReadOnlyList<HeadsetDevice> Devices => [new("Left eye", "Hand", false), new("Headset", "Maker", true)];
        public (Vector3 Position, Quaternion Rotation) Head => (new Vector3(0.1f, 0, 0), Quaternion.Identity);
        public void Recentre() { }
    }

    /// <summary>
    /// The runtime and the anchors are in place before the view is added. The anchor is both
    /// pitched by 30 and yawed by 90 degrees, which lets a test see that the yaw is kept and the
    /// tilt dropped.
    /// </summary>
    static (T View, CameraAnchor Anchor) Headset<T>() where T : ViewController, new()
    {
        Headsets.Runtime = new Runtime();
        var rig = new GameObject("Rig") { Tag = "MainCamera" };
        rig.Add<Camera>();
        rig.Add<CameraAnchors>();
        var anchor = new GameObject("Anchor").Add<CameraAnchor>();
        anchor.Transform.SetPose(new Vector3(5, 0, 0), Maths.FromEuler(30, 90, 0));
        var view = rig.Add<T>();
        Frames(2);
        return (view, anchor);
    }

    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.001f, $"{actual}, not {expected}");

    [Fact]
    public void A_headset_changes_its_anchor_behind_a_blink_and_stays_level()
    {
        var (view, anchor) = Headset<XRController>();
        Assert.Equal("Maker", VRUtils.GetVRDeviceType());
        view.Anchors!.ChangeToAnchor(anchor);
        // At 0.2 s the rig still stands at zero, at 0.34 s the blink covers at least 0.8, and at
        // 0.74 s the change is over.
        Seconds(0.2);
        Near(Vector3.Zero, view.Transform.Position);
        Seconds(0.14);
        Assert.InRange(view.GetInChildren<BlinkFade>()!.Amount, 0.8f, 1);
        Seconds(0.4);
        // The yaw of 90 degrees turns forward into +X and right into -Z: 1.6 ahead adds to X, and
        // the head's 0.1 to the right becomes -0.1 in Z. With the pitch kept, Y would be 0.8 off.
        Near(new Vector3(5 + 1.6f, 0, -0.1f), view.GetUIPosition());
        Assert.Equal((false, 0f, "VRCamera"), (view.ChangingPoint, view.GetInChildren<BlinkFade>()!.Amount, Camera.Main!.Name));
    }

    [Fact]
    public void A_console_headset_doubles_the_way_of_the_head()
    {
        var (view, anchor) = Headset<PSVRViewController>();
        view.Anchors!.ChangeToAnchor(anchor);
        Frames(5);
        // The head's 0.1 counts twice, and the yaw turns it into -0.2 in Z.
        Near(new Vector3(5, 0, -0.2f), view.Transform.Position);
    }

    [Fact]
    public void Bound_elements_stay_inside_and_apart()
    {
        var room = RectArea.Create("Room").Pin(Vector2.Zero, Vector2.Zero, Vector2.Zero, new Vector2(100, 50));
        var elements = new Vector2[] { new(90, 48), new(2, 20), new(8, 20) }
            .Select(at => RectArea.Create("Element", room).Pin(Vector2.Zero, Vector2.Zero, at, new Vector2(20, 4))).ToList();
        room.GameObject.Add<BoundUIController>();
        Frames(2);
        // The first is pulled in from the corner. The second and third would overlap at height 20,
        // so the second drops by 9, its height of 4 and a gap of 5, while the third stays.
        Assert.Equal([new(75, 41), new(8, 11), new(8, 20)], elements.Select(static element => element.AnchoredPosition));
    }

    [Fact]
    public void Helpers_face_the_viewer_copy_its_pose_and_frame_a_rectangle()
    {
        var (view, anchor) = Headset<XRController>();
        view.Anchors!.ChangeToAnchor(anchor);
        var (facing, turned, twin) = (new GameObject("Facing"), new GameObject("Turned"), new GameObject("Twin"));
        facing.Add<AlwaysFaceCamera>().Transform.Position = new Vector3(5, 0, 7);
        turned.Add<OrientateToCamera>();
        twin.Add<Camera>().FieldOfView = 11;
        twin.Add<MatchMainCameraLocation>().MatchFOV = true;
        var target = RectArea.Create("Target").Pin(Vector2.Zero, Vector2.Zero, Vector2.One, new Vector2(100, 50));
        var frame = RectArea.Create("Frame");
        frame.GameObject.Add<VRUIObjectSurround>(made => (made._targetObject, made._targetEffect) = (target, new Vector2(10)));
        Seconds(1);
        // Facing looks along the line from the viewer to itself, thus away from the viewer; Turned
        // takes the viewer's own level direction.
        Near(Vector3.UnitZ, facing.Transform.Forward);
        Near(Vector3.UnitX, turned.Transform.Forward);
        Near(anchor.Transform.Position, twin.Transform.Position);
        Assert.Equal((view.ActiveCamera!.FieldOfView, new Vector2(110, 60)), (twin.Get<Camera>()!.FieldOfView, frame.Size));
    }

    [Fact]
    public void The_mouse_presses_a_button_through_its_collider()
    {
        var hands = new Hands();
        new GameObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        var thing = new GameObject("Button");
        thing.Transform.Position = new Vector3(0, 0, 5);
        thing.Add<BoxCollider>();
        var clicks = 0;
        thing.Add<Button>().Clicked.Add(() => clicks++);
        thing.Add<ButtonCameraAdaption>();
        Steps(1);
        hands.Click(Vector2.Zero);
        // The first click, in the corner, must miss; only this one, in the middle of the screen,
        // meets the collider straight ahead.
        hands.Click(ScreenArea.Size / 2);
        Assert.Equal(1, clicks);
    }
}
