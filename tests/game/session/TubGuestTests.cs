using System.Globalization;
using KZ.Config;
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Objetos;
using KZ.Online;
using KZ.Platform.Lobby;
using KZ.Show;
using Skein.Config;
using Skein.Pooling;
using Tests.game.net;
using Voriz;

namespace Tests.game.session;

/// <summary>Relayed, pooled, carried and wet things on a second machine that joins late, over a line that loses a tenth.</summary>
public sealed class TubGuestTests : NetTest
{
    [Fact]
    public void A_late_guest_sees_the_same_door_toys_shield_and_swimmer()
    {
        var port = RawPeer.FreePort();
        Host(port);
        var (host, spawner, shield) = (Actor.CachedActors[0], Tub.Toybox.Get<PoolSpawner>()!, Find.First<KZEscudoCapitan>()!);
        host.Put(shield.Transform.Position with { Y = Tub.Rim });
        for (var i = 0; i < 2; i++) Drop(i);
        Tub.Door.Spin = Vector3.UnitY * 4;
        Seconds(1);
        Assert.Same(host, shield.Portador);

        using var guest = new Guest("tub-join", port, "-loss", "10", "-latency", "10");
        Assert.True(Guest.Live(() => guest.Events.Length > 0, 40, guest), string.Join('\n', guest.Lines));
        host.Press("RightGrab");
        Agree("in play, in play, parked");

        Tub.Toybox._Pool[0].Get<IPooledItem>()!.Repool();
        Drop(2);
        Tub.Door.Spin = Vector3.UnitY * -6;
        Wire.NetworkServer.Destroy(host.GameObject);
        Agree("parked, in play, in play");

        Drop(0);
        Actor.CachedActors[0].Put(new Vector3(0, 1, 0));
        Agree("in play, in play, in play");
        Assert.EndsWith("1 wet", TubGuest.State());

        // Each toy has a place of its own. One that another knocks over would roll for half a minute.
        void Drop(int toy)
        {
            spawner.ForceSpawn();
            Tub.Toybox._Pool[toy].Get<Body>()!.Position = new Vector3(-10, 1.5f, toy * 1.5f);
        }

        void Agree(string toys)
        {
            var until = Clock.RealNow + 6;
            Guest.Live(() => Clock.RealNow > until, 10, guest);
            var there = guest.Events[^1].Split('|');
            Assert.StartsWith(toys, TubGuest.State());
            Assert.Equal(TubGuest.State(), there[0]);
            Assert.All(TubGuest.Places().Zip(there[1..]), static pair =>
            {
                var (here, at) = (pair.First, pair.Second.Split(' ').Select(static word => float.Parse(word, CultureInfo.InvariantCulture)));
                Assert.InRange(Vector3.Distance(here, new Vector3([.. at])), 0, here.X > 900_000 ? 1 : 0.05f);
            });
        }
    }

    static void Host(int port)
    {
        Tub.Register();
        OpenRoom();
        LobbyManager.Instance!.LobbyStates.CurrentState = LobbyState.SetStates.Playing;
        LocalGame.Enter(0);
        Skein.NetworkManager.OnServerPreLoad += () => Skein.NetworkManager.NetServerConfig = new ServerConfig { ServerPort = port };
        GameManagerNew.WhenCreated(static manager =>
            manager.ChangeRotationConfig(KZConfigLoader.CreateRotationConfig([Tub.Key], GameModeEnum.Libre, 3, random: false, 300, 0), 0));
        Manager.LaunchHost();
        Until(static () => Scenes.Active.Name == Tub.Key && Wire.NetworkManager.LoadSystem!.IsDone);
        Seconds(1);
        Assert.Equal(0, KZRedEscena.MessagesSent);

        // A room's round begins only with somebody from elsewhere.
        new ScriptedClient().Enter(1).Load();
        UntilRound();
    }
}
