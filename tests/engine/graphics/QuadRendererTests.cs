namespace Tests.engine.graphics;

public sealed class QuadRendererTests : PictureTest
{
    [Fact]
    public void A_line_faces_the_camera_and_hides_behind_what_is_nearer()
    {
        Look();
        var line = new GameObject("Line").Add<LineRenderer>();
        line.SharedMaterial = Material.Make("Toybox/Particle");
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
}
