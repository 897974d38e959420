/*
 * Draws two overlapping quads over an empty scene and checks their order, colour and clipping by
 * single pixels.
 */
namespace Tests.engine.graphics;

public sealed class QuadTests : PictureTest
{
    [Fact]
    public void Overlay_quads_come_in_order_with_their_colours_unchanged_and_clipped()
    {
        Look(new Colour(0.2f, 0.2f, 0.2f));
        var batch = new QuadBatch { Visible = true };
        var orange = new Colour(1, 0.5f, 0.25f);
        batch.Add(new Vector2(0, 0), new Vector2(32, 64), orange);
        // The second vector is the far corner, not a size: the clip ends at y 16, so (20, 20)
        // stays orange although the white quad reaches over it.
        batch.Clip(new Vector2(8, 8), new Vector2(64, 16));
        batch.Add(new Vector2(0, 0), new Vector2(64, 64), Colour.White);
        var picture = Draw();

        Near(orange, picture[4, 40]);
        Near(orange, picture[4, 12]);
        Near(Colour.White, picture[20, 12]);
        Near(Colour.White, picture[50, 12]);
        Near(orange, picture[20, 20]);
        // The clip set between the two quads splits them into two runs.
        Assert.Equal(2, batch.Runs);
        Assert.Empty(Complaints);
    }

    static void Near(Colour wanted, Colour seen) => Assert.True(((Vector4)wanted - (Vector4)seen).Length() < 0.01f, $"wanted {wanted}, saw {seen}");
}
