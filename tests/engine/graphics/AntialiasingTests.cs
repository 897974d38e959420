/*
 * Draws twelve tilted bars on grey and lets AntialiasingOrder compare the antialiasing kinds on
 * them. Faint and nearly level edges are included so that the order must hold for more than bold
 * steps.
 */
namespace Tests.engine.graphics;

public sealed class AntialiasingTests() : EngineTest(new EngineOptions { Offscreen = true, Width = 320, Height = 180 })
{
    [Fact]
    public void Every_kind_comes_nearer_to_a_picture_of_four_times_the_size_and_a_higher_quality_nearer_still()
    {
        var camera = new GameObject("Camera").Add<Camera>();
        (camera.Backdrop, camera.Background) = (Backdrop.Colour, new Colour(0.3f, 0.3f, 0.3f));
        // Bars from bold to faint, and from steep to nearly level.
        for (var bar = 0; bar < 12; bar++)
        {
            // Column is bar % 4 and row bar / 4: bar 6 gets brightness 0.2, a tilt of 9 degrees
            // and the place (2.4, 0).
            var paint = Material.Make("Toybox/Unlit")!;
            paint.Colour = Colour.Lerp(camera.Background, Colour.White, (bar % 4) switch { 0 => 1, 1 => 0.5f, 2 => 0.2f, _ => 0.14f });
            var drawn = new GameObject("Bar").Add<MeshRenderer>(it => (it.Mesh, it.SharedMaterial) = (MeshKit.Box(4, 0.6f, 0.01f, 0), paint));
            drawn.Transform.SetPose(new(bar % 4 * 4.8f - 7.2f, bar / 4 * 3.4f - 3.4f, 10), Maths.FromEuler(0, 0, (bar / 4) switch { 0 => 35, 1 => 9, _ => 2 }));
        }
        Frames(1);
        AntialiasingOrder.Check(camera, 320, 180);
    }
}
