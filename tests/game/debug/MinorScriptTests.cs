/*
 * Checks two small scripts in a bare engine: one that hides the debug interface and may take over
 * the camera, and one that pushes a body by keys.
 */
namespace Tests.game.debug;

public sealed class MinorScriptTests : EngineTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_hijacker_hides_the_debug_interface_after_four_seconds_and_takes_the_camera_if_told(bool hijack)
    {
        var (camera, overlay) = (new GameObject("Camera") { Tag = "MainCamera" }.Add<Camera>(), new GameObject("DebugUI"));
        camera.GameObject.Add<CameraBrain>();
        new GameObject("Hijacker").Add<CameraHijacker>(made => (made.hijack, made.cameraPosition) = (hijack, Vector3.One));
        // The two waits end at 3.8 and 4.2 s, on either side of the four-second mark.
        Seconds(3.8);
        Assert.True(overlay.Active);
        Seconds(0.4);
        Assert.Equal((false, hijack, hijack), (overlay.Active, camera.Get<CameraBrain>() == null, camera.Transform.Position == Vector3.One));
    }

    [Fact]
    public void Keys_push_a_body_in_its_own_directions()
    {
        var (hands, thing) = (new Hands(), new GameObject("Thing"));
        thing.Transform.Rotation = Maths.FromEuler(0, 90, 0);
        thing.Add<SphereCollider>();
        var body = thing.Add<Body>(static made => (made.UsesGravity, made.Mass) = (false, 1));
        thing.Add<CharacterMovement>().movementForce = 2;
        Seconds(0.5);
        Assert.Equal(Vector3.Zero, body.Velocity);
        hands.Keyboard.Queue(Key.W, Key.A);
        Seconds(1);
        // Force 2 on mass 1 for one second gives a speed of 2 per key. Turned by 90 degrees, the
        // body's forward is world +X and its left +Z, hence (2, 0, 2).
        Assert.InRange(Vector3.Distance(new(2, 0, 2), body.Velocity), 0, 0.2f);
    }
}
