using KZ.Networking.Components.Client;
using KZ.Show;
using KZ.View.Controllers;
using Skein.Components;
using Voriz;

namespace Tests.game.camera;

/// <summary>The stage's camera when a round is decided, and when the winners' view takes over.</summary>
public sealed class RoundEndTests : GameTest
{
    public RoundEndTests()
    {
        Play();
        Seconds(5);
    }

    [Theory]
    [InlineData(12)]
    [InlineData(26)]
    public void The_camera_glides_nearer_once_the_round_is_decided(float leastDistance)
    {
        // As a large stage frames its crowd.
        Find.First<KerfuffleZooGroupComposer>()!.m_MinimumDistance = leastDistance;
        Seconds(1);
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

    [Theory]
    [InlineData(6, false)] // lies on the floor
    [InlineData(9, true)] // falls off the edge, and out of the picture
    public void The_camera_glides_to_where_the_winner_is_lost_as_well(float aside, bool falls)
    {
        var winner = Actor.CachedActors[0];
        // From farther away, the winner would count as carried off.
        winner.Put(new(3, winner.bodyHandeler.Ball.Position.Y, 0));
        NetRoundOrganiser.Instance!.InvokeOnGameEnded();
        Seconds(1);
        var place = new Vector3(aside, winner.bodyHandeler.Ball.Position.Y, 0);
        winner.Put(place);
        if (!falls) winner.statusHandeler.TryKill(true);
        for (var (step, last) = (0, Camera.Main!.Transform.Position); step < 150; (step, last) = (step + 1, Camera.Main.Transform.Position))
        {
            Steps(1);
            Assert.InRange(Vector3.Distance(Camera.Main.Transform.Position, last), 0, 0.5f);
        }
        Assert.Equal(Actor.ActorState.Dead, winner.actorState);
        var seen = Camera.Main.WorldToView(place);
        Assert.InRange(seen.X, 0.3f, 0.7f);
        Assert.InRange(seen.Y, 0.1f, 0.9f);
    }

    [Fact]
    public void The_camera_goes_to_the_dropped_rival_who_has_beaten_the_last_player()
    {
        var player = Actor.CachedActors[0];
        Find.First<KZClientItemSpawnInterface>()!.RequestAIActorSpawn(new Vector3(7, 1, 0));
        Steps(3);
        var rival = Actor.CachedActors.Find(actor => actor != player)!;
        player.statusHandeler.TryKill(true);
        NetRoundOrganiser.Instance!.InvokeOnGameEnded();
        Seconds(3);
        Assert.False(rival.IsLimp);
        var seen = Camera.Main!.WorldToView(rival.bodyHandeler.Chest.Position);
        Assert.InRange(seen.X, 0.3f, 0.7f);
        Assert.InRange(seen.Y, 0.1f, 0.9f);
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
