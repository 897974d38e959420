using KZ.Core;
using KZ.Show;
using Tests.game.session;
using Voriz;

namespace Tests.game.camera;

/// <summary>The camera of a room's host after its only player is out.</summary>
public sealed class SpectatorTests : SessionTest
{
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
}
