/*
 * Drives a follow camera over simulated time and checks where it ends up and what it shows. Rig
 * builds the scene: a camera with a brain, a target group, and a virtual camera that follows and
 * looks at that group. Each test gives the group its members, lets time run with Seconds or Steps,
 * or calls Refresh directly, and then reads the camera or the group's bounds.
 */
namespace Tests.engine.cameras;

public class CameraTests : EngineTest
{
    static (Camera Camera, VirtualCamera Virtual, TargetGroup Group) Rig(Action<KerfuffleZooGroupComposer>? fill = null)
    {
        var camera = new GameObject("camera").Add<CameraBrain>().Get<Camera>()!;
        var group = new GameObject("group").Add<TargetGroup>();
        var shown = new GameObject("virtual");
        shown.Add<OffsetFollow>(static follow => follow.Offset = new Vector3(0, 10, -20));
        // The defaults come first and fill last, so that a test can override them.
        shown.Add<KerfuffleZooGroupComposer>(composer =>
        {
            composer.m_AdjustmentMode = AdjustmentMode.DollyOnly;
            composer.m_MinimumDistance = 5;
            fill?.Invoke(composer);
        });
        return (camera, shown.Add<VirtualCamera>(virtual_ => virtual_.LookAt = virtual_.Follow = group.Transform), group);
    }

    static TargetMember At(float x, float z, float weight = 1) =>
        new(new GameObject("member") { Transform = { Position = new Vector3(x, 0, z) } }.Transform, weight, 0.5f);

    [Theory]
    [InlineData(3)]
    [InlineData(12)]
    [InlineData(12, 7)]
    public void A_group_stays_in_the_picture_however_wide_it_spreads_and_wherever_most_of_it_stands(float spread, int crowd = 1)
    {
        var (camera, _, group) = Rig();
        // Index 0 is the left end and index 1 the first of the crowd on the right; the width below
        // is measured between these two, so the order matters.
        group.Members = [At(-spread, 0), .. Enumerable.Range(0, crowd).Select(_ => At(spread, 2)), At(0, -spread / 2)];
        Seconds(4);
        foreach (var member in group.Members)
        {
            var seen = camera.WorldToView(member.Transform!.Position);
            Assert.InRange(seen.X, 0.05f, 0.95f);
            Assert.InRange(seen.Y, 0.05f, 0.95f);
        }
        var width = camera.WorldToView(group.Members[1].Transform!.Position).X - camera.WorldToView(group.Members[0].Transform!.Position).X;
        // The upper bound alone would let the camera back away without limit; the lower one
        // demands that the group fills the picture.
        Assert.InRange(width, 0.35f, 0.9f);
    }

    [Fact]
    public void A_member_without_weight_is_left_out_while_another_has_some()
    {
        var (_, _, group) = Rig();
        group.Members = [At(0, 0), At(100, 0, weight: 0)];
        group.Refresh();
        Assert.Equal(0.5f, group.Bounds.Extents.X, 3);
        group.Members = [];
        group.Refresh();
        // With no weight anywhere, both members count: centres 100 apart give a half width of at
        // least 50.
        group.Members = [At(0, 0, weight: 0), At(100, 0, weight: 0)];
        group.Refresh();
        Assert.True(group.Bounds.Extents.X > 50);
    }

    [Fact]
    public void The_picture_glides_when_a_member_is_destroyed()
    {
        var (camera, _, group) = Rig();
        group.Members = [At(0, 0), At(20, 0)];
        Seconds(3);
        var (before, last) = (camera.Transform.Position, camera.Transform.Position);
        group.Members[1].Transform!.GameObject.Destroy();
        // The loop's last clause stores the position only after the check, so each step is
        // compared with the one before.
        for (var step = 0; step < 150; step++, last = camera.Transform.Position)
        {
            Steps(1);
            Assert.InRange(Vector3.Distance(last, camera.Transform.Position), 0, 1);
        }
        // The group's middle moves from 10 to 0, and the smaller group lets the camera come closer
        // too.
        Assert.True(Vector3.Distance(before, last) > 10);
    }

    [Fact]
    public void The_more_important_camera_is_blended_in()
    {
        var (camera, first, group) = Rig();
        group.Members = [At(0, 0)];
        Steps(2);
        var before = camera.Transform.Position;
        var other = new GameObject("other").Add<VirtualCamera>(static other => other.Priority = 20);
        other.Transform.Position = new Vector3(100, 0, 0);
        Seconds(1);
        // After one second the blend must be well under way but not done; after 2.1 it has
        // arrived.
        Assert.InRange(camera.Transform.Position.X, before.X + 30, 70);
        Seconds(1.1);
        Assert.Equal(100, camera.Transform.Position.X, 2);
        other.Enabled = false;
        Seconds(2.1);
        // Compared with the virtual camera's present state, as it may have moved on since the
        // start.
        Assert.Equal(first.State.Position.X, camera.Transform.Position.X, 2);
    }

    [Fact]
    public void One_point_is_framed_from_the_least_distance()
    {
        var (camera, _, group) = Rig(static composer => composer.m_AdjustmentMode = AdjustmentMode.DollyThenZoom);
        // A single point without radius has no size, so the minimum distance of 5 from Rig
        // decides.
        group.Members = [At(3, 0) with { Radius = 0 }];
        Seconds(1);
        Assert.Equal(5, (camera.Transform.Position - new Vector3(3, 0, 0)).Length(), 2);
        Assert.Equal(3, camera.FieldOfView, 2);
    }
}
