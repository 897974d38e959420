/*
 * Tests single fixtures of the dam without loading the stage: the swinging door, the check of
 * spawn points and the component that lets overlapping pieces lie still. Each test builds the few
 * objects it needs, advances them by steps, frames or seconds and compares positions or angles.
 */
using KZ.Content;
using KZ.Networking.Utils.Spawn;
using KZ.Stages.Dam;

namespace Tests.content.dam;

public sealed class DamFixtureTests : EngineTest
{
    /// <summary>
    /// The door takes 40 steps for its 105 degrees. Halfway in time, at step 20, it has done three
    /// quarters, 78.75, and at 60 it has gone no further.
    /// </summary>
    [Theory]
    [InlineData(20, -78.75f)]
    [InlineData(40, -105)]
    [InlineData(60, -105)]
    public void A_door_swings_fastest_near_its_frame(int steps, float degrees)
    {
        var door = new GameObject("Door").Add<KZPuertaBatiente>();
        door.Abrir();
        Steps(steps);
        Assert.Equal(degrees, Maths.AngleBetween(0, door.Transform.EulerAngles.Y), 0.1f);
    }

    [Theory]
    [InlineData(1, 0.1f, true, 0)]
    [InlineData(1, 0.2f, true, 0.2f)]
    [InlineData(3e38f, 9, true, 1)]
    [InlineData(-5, -5, false, 0)]
    [InlineData(1, float.NaN, false, 0)]
    public void A_door_jumps_to_a_record_only_when_far_behind_and_never_out_of_its_range(float target, float opening, bool opens, float now)
    {
        var door = new GameObject("Door").Add<KZPuertaBatiente>();
        // A record is two floats, the target and then the opening. A lag of 0.1 is left to the
        // swing, 0.2 is jumped; 9 is cut to 1, and NaN leaves the door shut.
        door.LeerEstado(new BinaryReader(new MemoryStream([.. BitConverter.GetBytes(target), .. BitConverter.GetBytes(opening)])));
        Assert.Equal((opens, now), (door.Abierta, door.Apertura));
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(1, false)]
    public void A_point_without_ground_moves_next_to_one_that_has_or_else_goes(float floor, bool stays)
    {
        new GameObject("Floor").Add<BoxCollider>(box => box.Size = new Vector3(floor, 1, floor));
        Transform good = Point(new(0, 0.7f, 0)), bad = Point(new(20, 5, 0));
        new GameObject("Check").Add<KZDamSpawnsSeguros>();
        Frames(1);
        Assert.Equal((new Vector3(0, 0.7f, 0), stays), (good.Position, bad.GameObject.Active));
        // The new place is 1.2 beside the good point. A floor of 4 reaches 2 from its centre and
        // carries it; a floor of 1 reaches 0.5, so the point is switched off.
        Assert.True(!stays || Vector3.Distance(bad.Position, new(1.2f, 0.7f, 0)) < 0.01f);

        static Transform Point(Vector3 at) => new GameObject("Point") { Transform = { Position = at } }.Add<KZSpawnPoint>().Transform;
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0.4f)]
    public void Overlapping_pieces_lie_still_and_touch_again_a_moment_after_they_are_free(bool jointed, float moment)
    {
        var pile = new GameObject("Pile");
        Body one = Crate(0), other = Crate(0.7f);
        var joint = jointed ? one.GameObject.Add<FixedJoint>(made => (made.Connected, made.Collides) = (other, true)) : null;
        // Added once the crates and the joint exist, as it deals with the overlaps it finds.
        pile.Add<KZIgnorarSolapesIniciales>();
        if (joint != null)
        {
            Seconds(2);
            joint.Snap();
        }
        // Stops 0.1 short of the moment, when the crates must still overlap unmoved. With a joint,
        // time counts from the snap, not from the start.
        Seconds(moment - 0.1f);
        Assert.Equal(0.7f, other.Position.X - one.Position.X, 0.001f);
        Seconds(1);
        Assert.True(other.Position.X - one.Position.X > 0.9f);

        Body Crate(float x) => new GameObject("Crate", pile.Transform) { Transform = { Position = Vector3.UnitX * x } }
            .Add<BoxCollider>().GameObject.Add<Body>(static body => body.UsesGravity = false);
    }
}
