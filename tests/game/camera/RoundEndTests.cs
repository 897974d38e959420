using KZ.View.Controllers;
using Skein.Components;

namespace Tests.game.camera;

/// <summary>What the stage's camera does when a round is decided, and when the view takes over.</summary>
public sealed class RoundEndTests : GameTest
{
    public RoundEndTests()
    {
        Play();
        Seconds(5);
    }

    [Fact]
    public void The_camera_glides_nearer_once_the_round_is_decided()
    {
        var before = Distance();
        NetRoundOrganiser.Instance!.InvokeOnGameEnded();
        for (var (step, last) = (0, before); step < 200; (step, last) = (step + 1, Distance()))
        {
            Steps(1);
            Assert.InRange(last - Distance(), -0.1f, 0.25f);
        }
        Assert.InRange(Distance(), 5, before - 4);

        static float Distance() => Vector3.Distance(Camera.Main!.Transform.Position, Find.First<VirtualCamera>()!.LookAt!.Position);
    }

    [Fact]
    public void The_virtual_camera_is_off_while_the_view_stops_the_tracking()
    {
        var camera = Find.First<VirtualCamera>()!;
        ViewController.Instance!.OverrideStopTracking = true;
        Steps(1);
        Assert.False(camera.Enabled);
        ViewController.Instance.OverrideStopTracking = false;
        Steps(1);
        Assert.True(camera.Enabled);
    }
}
