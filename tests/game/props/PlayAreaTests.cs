/*
 * Checks which points count as inside the stage, first with no play area, then with a cube and a
 * sphere added and the cube switched off again.
 */
using KZ.Game.PlayArea;

namespace Tests.game.props;

public class PlayAreaTests : EngineTest
{
    [Fact]
    public void A_point_outside_every_play_area_is_out_of_the_stage()
    {
        Assert.NotNull(PlayAreaCache.InPlayArea(new Vector3(50, 0, 0)));
        Assert.Null(PlayAreaCache.InPlayArea(new Vector3(50.01f, 0, 0)));

        var box = new GameObject("box");
        box.Transform.Position = new Vector3(100, 0, 0);
        box.Transform.EulerAngles = new Vector3(0, 45, 0);
        box.Transform.LocalScale = new Vector3(10);
        var cube = box.Add<PlayAreaCube>();
        // The origin was inside while no area existed; the first area replaces that default.
        Assert.Null(PlayAreaCache.InPlayArea(Vector3.Zero));
        // The 45 degree turn is ignored. With half a side of 5 this point is a corner of the
        // unturned box, and x = 105.1 is outside, though a turned cube would reach 107.07.
        Assert.Same(cube, PlayAreaCache.InPlayArea(new Vector3(105, 5, -5)));
        Assert.Null(PlayAreaCache.InPlayArea(new Vector3(105.1f, 0, 0)));

        new GameObject("ball").Add<PlayAreaSphere>(static ball => ball._range = 10);
        // The limit lies between 17 and 17.5, beyond the range of 10.
        Assert.NotNull(PlayAreaCache.InPlayArea(new Vector3(17, 0, 0)));
        Assert.Null(PlayAreaCache.InPlayArea(new Vector3(17.5f, 0, 0)));

        box.SetActive(false);
        Assert.Null(PlayAreaCache.InPlayArea(new Vector3(100, 0, 0)));
    }
}
