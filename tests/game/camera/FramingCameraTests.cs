/*
 * Checks where the self-framing stage cameras come to rest. Targets stands at x = -20, 10 and 10,
 * whose mean is 0, so the expected position is simply a multiple of the offset from the origin.
 */
using KZ.View;

namespace Tests.game.camera;

/// <summary>The simple cameras that frame tagged targets by themselves.</summary>
public sealed class FramingCameraTests : EngineTest
{
    static readonly Vector3 Offset = new(0, 5, -10);

    /// <summary>Places targets round the origin; the first lies 20 m from it, the last 10.</summary>
    static void Targets()
    {
        foreach (var x in (float[])[-20, 10, 10]) new GameObject("Target") { Tag = CameraTargets.Tag }.Transform.Position = new(x, 0, 0);
    }

    /// <summary>
    /// With the same targets the two kinds back off by different amounts, four offsets and two.
    /// </summary>
    [Theory]
    [InlineData(typeof(StageCamera), 4)]
    [InlineData(typeof(StageCameraLumbervaneCopy), 2)]
    public void A_stage_camera_waits_for_targets_and_backs_off_by_their_spread(Type kind, float zoom)
    {
        var camera = (StageCamera)new GameObject("Camera").Add(kind);
        camera.offset = Offset;
        Frames(3);
        // With no targets the camera must not move at all, not even to its offset.
        Assert.Equal(default, camera.Transform.Position);
        Targets();
        Seconds(1);
        Assert.InRange(Vector3.Distance(Offset * zoom, camera.Transform.Position), 0, 0.01f);
        Assert.InRange(Maths.Angle(-Offset, camera.Transform.Forward), 0, 0.1f);
    }

    [Fact]
    public void A_physics_camera_settles_at_its_offset_and_outlives_its_targets()
    {
        Targets();
        var camera = new GameObject("Camera");
        camera.Add<Body>(static body => (body.UsesGravity, body.Drag) = (false, 12));
        camera.Add<PhysicsStageCamera>(static mover => mover.offset = Offset);
        Seconds(4);
        // Once the targets are gone the camera has to stay at twice the offset instead of drifting
        // or returning to the origin.
        foreach (var target in Find.AllByTag(CameraTargets.Tag)) target.Destroy();
        Seconds(1);
        Assert.InRange(Vector3.Distance(Offset * 2, camera.Transform.Position), 0, 0.1f);
    }
}
