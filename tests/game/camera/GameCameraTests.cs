/*
 * Checks the camera of a running game: which actors and objects it follows, how smoothly it moves,
 * and how markers, blur and angle changes affect it. Begin starts a round and lets it run for a
 * second, so that the players stand before anything is measured. Most tests act on an actor or on
 * the target group handler, advance the physics by steps, and then read the group members or the
 * camera itself. A step is 0.02 s.
 */
using KZ.Core;
using KZ.Show;
using Voriz;

namespace Tests.game.camera;

public class GameCameraTests : GameTest
{
    static void Begin(int players = 1)
    {
        Play(players: players);
        Seconds(1);
    }

    static Transform Target(Actor actor) => actor.bodyHandeler.CameraTarget.PartTransform!;

    [Fact]
    public void Everybody_who_lives_is_in_the_picture_and_the_dead_leave_it()
    {
        Begin(5);
        var actors = Actor.CachedActors.ToList();
        Assert.Equal(5, actors.Count);
        // Neighbours walk in opposite directions, which spreads the five and forces the camera to
        // widen its picture.
        for (var i = 0; i < actors.Count; i++) actors[i].inputHandler!.SetAnalogueInput("HoriMove", i % 2 == 0 ? 0.5f : -0.5f);
        Seconds(0.8);
        foreach (var actor in actors) actor.inputHandler!.SetAnalogueInput("HoriMove", 0);
        Seconds(2);

        var camera = Camera.Main!;
        foreach (var actor in actors.Where(static actor => actor != null && actor.actorState != Actor.ActorState.Dead))
        {
            // View coordinates run from 0 to 1 across the picture and Z is positive in front of
            // the camera. The 3 percent margin keeps chests off the very edge.
            var seen = camera.WorldToView(actor.bodyHandeler.Chest.Position);
            Assert.True(seen.Z > 0 && seen.X is > 0.03f and < 0.97f && seen.Y is > 0.03f and < 0.97f, $"{seen}");
        }

        var pool = CMTargetGroupPool.Instance!;
        var fallen = actors.First(static actor => actor != null && actor.actorState != Actor.ActorState.Dead);
        var group = pool.GetTargetGroup(0)!;
        var target = Target(fallen);
        fallen.statusHandeler.TryKill(true);
        // The dead are not dropped at once. After three steps the target is still a member, half a
        // second later its radius is shrinking, and after one more second it has left the group.
        Steps(3);
        Assert.True(pool.Tracking(target, group.group));
        Seconds(0.5);
        Assert.InRange(group.group.Members[group.IndexOf(target)].Radius, 0.2f, 0.8f);
        Seconds(1);
        Assert.False(pool.Tracking(target, group.group));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_stage_stays_in_the_picture_when_the_only_player_falls()
    {
        Begin();
        var camera = Camera.Main!;
        // Every body gets the same shift, so the limbs keep their places relative to each other.
        foreach (var body in Actor.CachedActors[0].bodyHandeler.GetAllRigidbodies()) body.Position += new Vector3(6, 0, 0);
        // Samples the picture every 0.2 s for 5 s, so that a short loss of the stage during the
        // fall is caught as well.
        for (var i = 0; i < 25; i++)
        {
            Steps(10);
            var seen = camera.WorldToView(Vector3.Zero);
            Assert.True(camera.Transform.Position.Y > 2 && seen.X is > 0 and < 1 && seen.Y is > 0 and < 1, $"{i * 0.2} s: {seen} from {camera.Transform.Position}");
        }
    }

    [Fact]
    public void The_picture_goes_along_with_one_who_lands_and_stays_when_one_falls_off()
    {
        Begin(2);
        var falls = Actor.CachedActors[0];
        var ground = falls.bodyHandeler.Ball.Position.Y;
        // Dropped from 3 m above the stage, the player lands and lives, so the target must be back
        // at the chest.
        falls.Put(new Vector3(5, ground + 3, -2));
        Seconds(2);
        Assert.InRange(Vector3.Distance(Target(falls).Position, falls.bodyHandeler.Chest.Position), 0, 0.5f);

        // This place is beyond the edge. The player dies below, but the target must stay near the
        // height of the ground and not pull the camera down.
        falls.Put(new Vector3(9, ground, -2));
        Seconds(2);
        Assert.Equal(Actor.ActorState.Dead, falls.actorState);
        Assert.InRange(Target(falls).Position.Y, ground - 1.5f, ground + 1);
    }

    [Fact]
    public void The_picture_does_not_twitch_when_one_who_fell_fast_lands_and_is_followed_again()
    {
        Begin();
        var falls = Actor.CachedActors[0];
        falls.Put(falls.bodyHandeler.Ball.Position + Vector3.UnitY * 4);
        Steps(2);
        // Both start at the same place, so the first comparison has a valid history.
        Vector3 last = Target(falls).DrawnPosition, before = last;
        for (var step = 0; step < 100; step++)
        {
            Steps(1);
            var place = Target(falls).DrawnPosition;
            // Measures how far a place lies from the middle of its two neighbours, which is 0 for
            // even motion. Places 0, 0.2 and 0.4 give 0; places 0, 0 and 0.4 give 0.2 and fail.
            // Fast falling is therefore allowed, but a sudden change of speed is not.
            Assert.InRange(Vector3.Distance(last, (before + place) / 2), 0, 0.1f);
            (before, last) = (last, place);
        }
    }

    [Fact]
    public void A_new_member_fades_in_also_across_a_refill()
    {
        Begin();
        var handler = CMTargetGroupHandler.Instance!;
        handler.newTargetInterpolateTime = 1;
        var group = CMTargetGroupPool.Instance!.GetTargetGroup(0)!;
        var prop = new GameObject("Prop").Transform;
        handler.AddTrackedObject(new CMTrackedObject(prop, false, 2, 1, null));
        Seconds(0.5);
        // Refilling the group halfway through the fade must not restart it. The prop has reached
        // half of its weight of 2, the player keeps a full weight of 1, and 0.6 s later the fade
        // of one second is over.
        handler.RefreshCrews();
        Assert.Equal(1, Weight(prop), 0.1f);
        Assert.Equal(1, Weight(Target(Actor.CachedActors[0])));
        Seconds(0.6);
        Assert.Equal(2, Weight(prop));

        // The index is looked up on every call, since a refill may change the order of the
        // members.
        float Weight(Transform member) => group.group.Members[group.IndexOf(member)].Weight;
    }

    [Fact]
    public void The_picture_glides_to_one_who_joins_during_the_round()
    {
        Begin();
        Seconds(1);
        var late = new GameObject("Late").Transform;
        late.Position = new(14, 1, 0);
        CMTargetGroupHandler.Instance!.AddTrackedObject(new CMTrackedObject(late, false, 1, 1, null));
        var camera = Camera.Main!;
        // Compares each step with the one before: the camera may move 0.3 m per step at most, so
        // it cannot jump to the newcomer, yet it must have them in the picture after 3 s.
        for (var (step, last) = (0, camera.Transform.Position); step < 150; (step, last) = (step + 1, camera.Transform.Position))
        {
            Steps(1);
            Assert.InRange(Vector3.Distance(camera.Transform.Position, last), 0, 0.3f);
        }
        Assert.InRange(camera.WorldToView(late.Position).X, 0, 1);
    }

    [Fact]
    public void The_first_crew_brings_the_group_of_all_who_live()
    {
        Expect("no TargetGroups available");
        Begin(8);
        var pool = CMTargetGroupPool.Instance!;
        // The group of all who live comes first in the list although crew 0 owns the object named
        // TargetGroup_0. Eight crews and that one group make nine, and setting up crew 3 again
        // adds none.
        Assert.Equal([CMTrackingInfo.AllLivingID, 0], pool.ActiveTargetGroups.Take(2).Select(static record => record.trackingInfo.CrewID));
        Assert.Equal("TargetGroup_0", pool.ActiveTargetGroups[1].group.GameObject.Name);
        Assert.Equal(9, pool.ActiveTargetGroups.Count);
        pool.SetupTargetGroup(3);
        Assert.Equal(9, pool.ActiveTargetGroups.Count);
    }

    [Fact]
    public void The_most_important_marker_that_is_on_places_the_camera()
    {
        Begin();
        var camera = Global.Instance.GlobalCam!;
        GlobalCameraMarker Marker(float x, int priority)
        {
            var thing = new GameObject("marker");
            thing.Transform.Position = new Vector3(x, 0, 0);
            return thing.Add<GlobalCameraMarker>(marker =>
            {
                marker.priority = priority;
                marker.CameraOffsets = [new() { TargetOffset = new Vector3(x, 1, 1) }, new() { TargetOffset = new Vector3(x, 2, 2), IsDefaultOffset = true }];
            });
        }

        // Priorities are 5, 7, 7 and 6. Of the two with 7 the later one wins, giving x = 3, and
        // its default offset (3, 2, 2) is used instead of the first in its list. Turning off a
        // marker that is not in charge changes nothing; turning off the winners in turn leads to 2
        // and then to 4.
        var low = Marker(1, 5);
        var high = Marker(2, 7);
        var equal = Marker(3, 7);
        Marker(4, 6);
        Assert.Equal(new Vector3(3, 2, 2), camera.CameraScriptRef!.orbitRotation);
        low.Enabled = false;
        Assert.Equal(3, camera.CameraScriptRef.orbitRotation.X);
        equal.Enabled = false;
        Assert.Equal(2, camera.CameraScriptRef.orbitRotation.X);
        high.Enabled = false;
        Assert.Equal(4, camera.CameraScriptRef.orbitRotation.X);
    }

    [Fact]
    public void The_blur_glides_there_and_is_off_again_when_it_is_gone()
    {
        Begin();
        var camera = Global.Instance.GlobalCam!;
        var told = 0;
        Application.CanDraw = true;
        camera.SetBlur(1, 0.2f);
        // The glide of 0.2 s takes ten steps, so five steps are about halfway and fifteen are past
        // the end.
        Steps(5);
        Assert.InRange(camera.BlurAmount, 0.1f, 0.9f);
        Steps(10);
        Assert.Equal(1, camera.BlurAmount);
        // With a duration of 0 the blur ends at once, the callback runs exactly once, and the
        // effect is switched off rather than left on with an amount of 0.
        camera.SetBlur(0, 0, onComplete: () => told++);
        Steps(3);
        Assert.Equal((0, 1, false), (camera.BlurAmount, told, KZ.View.Effects.KawaseBlur.EnableBlur));
    }

    [Fact]
    public void A_touch_steps_to_the_next_angle_and_the_picture_slides_there()
    {
        Begin();
        var follow = Find.First<OffsetFollow>()!;
        var before = follow.Offset;
        CMVcamTargeter.RequestCycleAngle();
        // After half a second the offset is on its way; after 1.3 s it has to have arrived at the
        // new angle.
        Steps(25);
        Assert.NotEqual(before, follow.Offset);
        Steps(40);
        Assert.Equal(17, follow.Offset.X, 2);
    }
}
