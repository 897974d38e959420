using KZ.Networking.Objects;
using Skein;
using Skein.Messaging;
using Skein.Messaging.Messages;
using Skein.Messaging.Permissions;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Wire;

namespace Tests.game.net;

public sealed class ModelTests : NetTest
{
    [Fact]
    public void Collection_changes_are_applied_before_their_events_and_invalid_ones_are_ignored()
    {
        Expect("[NetModel");
        StartHost();
        var told = new List<string>();
        Model.Subscribe<NetInt>("LIST", item => told.Add($"+{item.Value}:{Model.GetCollectionSize("LIST")}"),
            item => told.Add($"={item.Value}"), item => told.Add($"-{item.Value}"));
        var three = new NetInt(3);
        Model.Add("LIST", three);
        Model.Insert("LIST", 0, new NetInt(1));
        Model.Insert("LIST", 7, new NetInt(9));
        Model.Remove("LIST", new NetInt(3));
        Model.Remove("LIST", three);
        Model.Execute("LIST", 0, (Operation)5, new NetInt(9));
        Assert.Equal(["+3:1", "+1:2", "-3"], told);
        Assert.Equal([1], Model.GetCollection<NetInt>("LIST")!.Select(static item => item.Value));

        Model.GetCollection<NetInt>("NEVER USED")!.Add(three);
        Assert.Empty(Model.GetCollection<NetInt>("NEVER USED")!);
        Assert.Equal(-1, Model.GetCollectionSize("NEVER USED"));

        // Members are equal by connection id: the new record takes the place of the old.
        var again = new NetMember(NetworkServer.connections[0]!) { Paused = true };
        Assert.True(Model.UpdateCollectionItem(NetModelKeys.NET_MEMBERS, again));
        Assert.Same(again, Assert.Single(Model.GetCollection<NetMember>(NetModelKeys.NET_MEMBERS)!));
        Assert.False(Model.UpdateCollectionItem(NetModelKeys.NET_MEMBERS, new NetMember { ConnectionId = 9 }));
    }

    [Fact]
    public void Blacklist_whitelist_and_guestlist_permit_by_their_entries()
    {
        var (black, white, guests) = (new Blacklist(), new Whitelist(), new Guestlist());
        Assert.Equal([true, false, false], [black.IsPermitted(5), white.IsPermitted(5), guests.IsPermitted(5)]);
        foreach (Permission permission in (ReadOnlySpan<Permission>)[black, white, guests, guests]) permission.Add(5);
        Assert.Equal([false, true, true], [black.IsPermitted(5), white.IsPermitted(5), guests.IsPermitted(5)]);
        Assert.Equal([true, false], [guests.IsPermitted(5), guests.IsPermitted(5)]);
    }

    [Fact]
    public void Handlers_registered_before_and_after_the_start_both_get_messages()
    {
        var heard = new List<string>();
        NetMessenger.RegisterFromClientHandler<NetBoolMessage>(1500, (_, from) => heard.Add($"server from {from.connectionId}"));
        NetMessenger.RegisterFromServerHandler<NetBoolMessage>(1501, (_, _) => heard.Add("client"));
        StartHost();
        NetMessenger.RegisterFromClientHandler<NetBoolMessage, Guestlist>(1502, (_, _) => heard.Add("guest"));
        NetMessenger.SendAsClient(1500, new NetBoolMessage(true));
        NetMessenger.SendAsServer(1501, new NetBoolMessage(true), sendToSelf: false);
        NetMessenger.SendAsClient(1502, new NetBoolMessage(true));
        Assert.Empty(heard);
        Steps(1);
        Assert.Equal(["server from 0", "client"], heard);

        // A host for a room does not hear its own announcements, unless it wants to.
        OpenRoom();
        heard.Clear();
        NetMessenger.OpenHandTo(NetworkServer.connections[0], 1502);
        NetMessenger.SendAsServer(1501, new NetBoolMessage(true), sendToSelf: false);
        NetMessenger.SendAsClient(1502, new NetBoolMessage(true));
        NetMessenger.SendAsClient(1502, new NetBoolMessage(true));
        Steps(1);
        Assert.Equal(["guest"], heard);
        NetMessenger.SendAsServer(1501, new NetBoolMessage(true), sendToSelf: true);
        Steps(1);
        Assert.Equal(["guest", "client"], heard);
    }

    [Fact]
    public void Players_of_all_members_get_their_figures_once()
    {
        StartHost();
        KZ.Content.SpawnPoints.Row(KZ.Content.SpawnPoints.Start, 5, default, Vector3.UnitX, default);
        var template = new Template("Figure", static () => new GameObject("Figure").Add<CubeTest>().GameObject);
        Model.Add(NetModelKeys.NET_MEMBERS, new NetMember { ConnectionId = 5 });
        Model.Add(NetModelKeys.NET_PLAYERS, new NetBruiser { ControllerId = 0 });
        Model.Add(NetModelKeys.NET_PLAYERS, new NetBruiser { ControllerId = 1, playerType = NetPlayer.PlayerType.AI });
        Model.Add(NetModelKeys.NET_PLAYERS, new NetBruiser { ConnectionId = 5, playerType = NetPlayer.PlayerType.AI });
        Model.Add(NetModelKeys.NET_PLAYERS, new NetBruiser { ControllerId = 2, GameOver = true });

        Assert.True(NetUtils.SpawnPlayers<NetBruiser>(template, out var positions, null));
        Assert.Equal([true, true, false, true], positions.Select(static position => position != null));
        var players = NetUtils.GetPlayers<NetBruiser>();
        Assert.Equal([true, true, true, false], players.Select(static player => player.Instance != null && player.Alive));
        Assert.Equal([(short)0], NetworkServer.connections[0]!.playerControllers.Keys);

        // A player has one figure; a respawned one takes the place of the old.
        var first = players[0].Instance;
        Expect("We called spawn players twice");
        Assert.Null(NetUtils.SpawnPlayer(players[0], template, out _, null));
        Assert.Same(first, players[0].Instance);
        Assert.NotNull(NetUtils.RespawnPlayer(players[0], template, out _, null));
        Assert.NotSame(first, players[0].Instance);
    }
}
