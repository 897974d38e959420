using KZ.Show;

namespace Tests.engine.graphics;

public sealed class AntialiasingTests() : EngineTest(new EngineOptions { Offscreen = true, Width = 320, Height = 180 })
{
    const int Times = 4;

    [Fact]
    public void Every_kind_comes_nearer_to_a_picture_of_four_times_the_size_and_a_higher_quality_nearer_still()
    {
        var camera = new GameObject("Camera").Add<Camera>();
        (camera.Backdrop, camera.Background) = (Backdrop.Colour, new Colour(0.3f, 0.3f, 0.3f));
        // Bars from bold to faint, and from steep to nearly level.
        for (var bar = 0; bar < 12; bar++)
        {
            var paint = Material.Make("Toybox/Unlit")!;
            paint.Colour = Colour.Lerp(camera.Background, Colour.White, (bar % 4) switch { 0 => 1, 1 => 0.5f, 2 => 0.2f, _ => 0.14f });
            var drawn = new GameObject("Bar").Add<MeshRenderer>(it => (it.Mesh, it.SharedMaterial) = (MeshKit.Box(4, 0.6f, 0.01f, 0), paint));
            drawn.Transform.SetPose(new(bar % 4 * 4.8f - 7.2f, bar / 4 * 3.4f - 3.4f, 10), Maths.FromEuler(0, 0, (bar / 4) switch { 0 => 35, 1 => 9, _ => 2 }));
        }
        Frames(1);
        AssertOrder(camera, 320, 180);
    }

    internal static void AssertOrder(Camera camera, int wide, int high)
    {
        camera.Antialiasing = Antialiasing.None;
        var large = PictureRows.Take(wide * Times, high * Times);
        var truth = new double[wide * high * 4];
        for (var at = 0; at < large.Pixels.Length; at++)
            truth[(at / 4 / large.Width / Times * wide + at / 4 % large.Width / Times) * 4 + at % 4] += large.Pixels[at] / (double)(Times * Times);

        var (off, fast) = (Error(Antialiasing.None), Error(Antialiasing.Fast));
        var fine = Array.ConvertAll(Enum.GetValues<AntialiasingQuality>(), quality => Error(Antialiasing.Morphological, quality));
        Assert.True(fast < off && fine[0] < off && fine[1] < fine[0] && fine[2] < fine[1], $"{off} {fast} {string.Join(' ', fine)}");

        double Error(Antialiasing kind, AntialiasingQuality quality = default)
        {
            (camera.Antialiasing, camera.AntialiasingQuality) = (kind, quality);
            return PictureRows.Take(wide, high).Pixels.Zip(truth, static (got, wanted) => (got - wanted) * (got - wanted)).Average();
        }
    }
}
