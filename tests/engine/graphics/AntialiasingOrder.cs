/*
 * Measures antialiasing as the mean squared error against a reference, which Check makes by
 * drawing the scene without antialiasing at four times the width and height and averaging blocks
 * of 16 pixels. The scene must stay still meanwhile, since all takes share that reference.
 */
using KZ.Show;

namespace Tests.engine.graphics;

/// <summary>A finer antialiasing comes nearer to a picture that was drawn four times as large.</summary>
static class AntialiasingOrder
{
    const int Times = 4;

    public static void Check(Camera camera, int wide, int high)
    {
        camera.Antialiasing = Antialiasing.None;
        var large = PictureRows.Take(wide * Times, high * Times);
        var truth = new double[wide * high * 4];
        // Adds each channel to its small pixel. With wide = 320, large pixel 6409 is row 5, column
        // 9, and goes to row 1, column 2.
        for (var at = 0; at < large.Pixels.Length; at++)
            truth[(at / 4 / large.Width / Times * wide + at / 4 % large.Width / Times) * 4 + at % 4] += large.Pixels[at] / (double)(Times * Times);

        var (off, fast) = (Error(Antialiasing.None), Error(Antialiasing.Fast));
        // Relies on the enum's values rising with quality, as GetValues sorts by value.
        var fine = Array.ConvertAll(Enum.GetValues<AntialiasingQuality>(), quality => Error(Antialiasing.Morphological, quality));
        Assert.True(fast < off && fine[0] < off && fine[1] < fine[0] && fine[2] < fine[1], $"{off} {fast} {string.Join(' ', fine)}");

        double Error(Antialiasing kind, AntialiasingQuality quality = default)
        {
            (camera.Antialiasing, camera.AntialiasingQuality) = (kind, quality);
            return PictureRows.Take(wide, high).Pixels.Zip(truth, static (got, wanted) => (got - wanted) * (got - wanted)).Average();
        }
    }
}
