using KZ.Content;
using KZ.Core;
using KZ.Gamemodes;
using KZ.Show;
using Tests.game.session;
using Voriz;

namespace Tests.game.camera;

/// <summary>The camera of a room's host, who has one player, before and after that one is out.</summary>
public sealed class RoomCameraTests : SessionTest
{
    [Fact]
    public void A_rival_is_in_the_picture_wherever_he_goes_and_it_comes_near_when_he_does()
    {
        Host(HostKind.Room);
        BeginRound(players: 1);
        var (own, rival) = (Actor.LocalPlayers[0], Actor.RemoteActors[0]);
        Hold(own, 0);
        Hold(rival, 15);
        Seconds(4);
        var seen = Camera.Main!.WorldToView(rival.bodyHandeler.Chest.Position);
        Assert.True(seen is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 }, $"{seen}");

        Hold(rival, 1.5f);
        Seconds(4);
        Assert.InRange(Vector3.Distance(Camera.Main.Transform.Position, own.bodyHandeler.Chest.Position), 10, 15);
    }

    [Theory]
    [InlineData(true, 5)]
    [InlineData(false, 15)]
    public void The_picture_glides_to_a_survivor_and_on_to_the_next_or_to_a_view_of_the_stage_when_nobody_is_left(bool survives, float nearest)
    {
        Host(HostKind.Room);
        BeginRound();
        var rivals = Actor.RemoteActors.ToList();
        Hold(Actor.LocalPlayers[0], -6);
        Hold(rivals[0], 15);
        Hold(rivals[1], -9);
        Seconds(4);
        Actor.LocalPlayers[0].statusHandeler.TryKill(true);
        if (survives) Glide();
        rivals[0].statusHandeler.TryKill(true);
        if (!survives) rivals[1].statusHandeler.TryKill(true);
        Glide();
        Assert.InRange(Vector3.Distance(Camera.Main!.Transform.Position, Find.First<VirtualCamera>()!.LookAt!.Position), nearest, 31);
    }

    [Fact]
    public void A_player_who_comes_back_is_in_the_picture_again()
    {
        HostRoomOn(Arena.Key, GameModeEnum.KingOfTheHill);
        BeginRound(players: 1);
        Hold(Actor.RemoteActors[0], 15);
        Actor.LocalPlayers[0].statusHandeler.TryKill(true);
        Seconds(1);
        Until(static () => Actor.LocalPlayers.Exists(static own => own != null && own.actorState != Actor.ActorState.Dead));
        Glide();
        var seen = Camera.Main!.WorldToView(Actor.LocalPlayers[0].bodyHandeler.Chest.Position);
        Assert.True(seen is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 }, $"{seen}");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whom_it_follows_is_named_unless_the_player_has_switched_that_off(bool wanted)
    {
        Global.Instance.UIManager!.SpectatingUI = wanted;
        Host(HostKind.Room);
        new ScriptedClient().Enter(3).Load();
        UntilRound();
        Actor.LocalPlayers[0].statusHandeler.TryKill(true);
        Seconds(1);
        Assert.Equal(wanted, Actor.RemoteActors.Exists(static other => other.NameBar!.ShowName));
    }

    [Fact]
    public void It_goes_over_to_one_who_lives_once_however_often_its_groups_are_filled_and_on_when_that_one_dies()
    {
        Host(HostKind.Room);
        new ScriptedClient().Enter(3).Load();
        UntilRound();
        var (handler, told) = (CMTargetGroupHandler.Instance!, 0);
        handler.OnLocalGroupDead += _ => told++;
        Actor.LocalPlayers[0].statusHandeler.TryKill(true);
        for (var i = 0; i < 10; i++)
        {
            Steps(10);
            handler.RefreshCrews();
        }
        Assert.Equal(1, told);

        var first = Watched();
        first.statusHandeler.TryKill(true);
        Seconds(1);
        Assert.NotEqual(first, Watched());
        Assert.NotEqual(Actor.ActorState.Dead, Watched().actorState);

        Actor Watched() => CMVcamTargeter.GetActorFromTransform(handler.GetActiveCamera()!.GetSpectatingCurrentTarget())!;
    }

    static void Glide()
    {
        var last = Camera.Main!.Transform.Position;
        for (var step = 0; step < 150; step++)
        {
            Steps(1);
            Assert.InRange(Vector3.Distance(Camera.Main.Transform.Position, last), 0, 1);
            last = Camera.Main.Transform.Position;
        }
    }

    static void Hold(Actor actor, float aside)
    {
        actor.bodyHandeler.Hips.PartRigidbody!.Kinematic = true;
        actor.Put(new Vector3(aside, 1, 0));
    }
}
