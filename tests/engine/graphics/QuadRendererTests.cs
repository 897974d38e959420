/*
 * Draws lines into a 64 by 64 picture and checks single pixels, for what hides a line and for the
 * shape of its bends.
 */
namespace Tests.engine.graphics;

public sealed class QuadRendererTests : PictureTest
{
    [Fact]
    public void A_line_without_a_material_faces_the_camera_and_hides_behind_what_is_nearer()
    {
        Look();
        var line = new GameObject("Line").Add<LineRenderer>();
        line.Points = [new Vector3(-5, 0, 4), new Vector3(5, 0, 4)];
        line.Width = 0.5f;
        line.Colour = new Colour(1, 0, 0);
        var before = Draw();
        Box(new Vector3(-1, 0, 2), new Vector3(1, 1, 0.2f), Material.Make("Toybox/Unlit")!);
        var after = Draw();

        Assert.True(before[32, 32].R > 0.5f && before[32, 32].G < 0.1f);
        Assert.True(before[32, 45].R < 0.1f);
        Assert.True(before[10, 32].G < 0.1f && after[10, 32].G > 0.5f);
        Assert.True(after[40, 32].G < 0.1f);
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData(0, -3, 0.35f, 0.35f)]
    [InlineData(-3, -3, 0.08f, 0.03f)]
    public void A_bend_in_a_line_has_no_notch_outside(float endX, float endY, float outsideX, float outsideY)
    {
        var camera = Look();
        (camera.Orthographic, camera.OrthographicSize) = (true, 1);
        var line = new GameObject("Line").Add<LineRenderer>();
        // The repeated point makes a segment of no length, which has no direction and must not
        // spoil the join.
        line.Points = [new Vector3(-3, 0, 4), new Vector3(0, 0, 4), new Vector3(0, 0, 4), new Vector3(endX, endY, 4)];
        line.Width = 1;
        var picture = Draw();
        // One unit is 32 pixels here, so (0.35, 0.35) is pixel (43, 43), in the corner that the
        // rectangle of neither segment covers.
        Assert.True(picture[32 + (int)(outsideX * 32), 32 + (int)(outsideY * 32)].R > 0.5f);
        // A full mitre on the sharp second bend would reach x 1.2 and light this pixel at about
        // (0.7, 0.27), so the join has to end earlier.
        Assert.True(picture[54, 40].R < 0.1f);
    }
}
