using KZ.Show;
using Skein;
using Skein.Messaging;
using Wire;

namespace Tests.game.net;

/// <summary>The networking layer with its base manager, without a session above it.</summary>
public sealed class LayerTests : EngineTest
{
    readonly Peers peers = new();
    readonly LoggingManager manager;

    public LayerTests()
    {
        manager = new GameObject("Networking").Add<LoggingManager>();
        manager.GameObject.KeepAcrossScenes();
        (manager.networkPort, manager.serverBindAddress) = (peers.Port, "127.0.0.1");
        WireLog.Level = LogLevel.Fatal;
    }

    public override void Dispose()
    {
        peers.Dispose();
        base.Dispose();
    }

    [Fact]
    public void A_client_that_loads_faster_than_its_server_gets_the_new_scenes_objects_and_not_the_old_ones()
    {
        Scenes.Register("Old", static () => Crates(3));
        Scenes.Register("New", static () => Crates(20));
        manager.StartServer();
        manager.ServerChangeScene("Old");
        peers.Until(static () => NetworkServer.objects.Count == 3);
        var client = peers.Join();

        var loader = new SlowLoader();
        Wire.NetworkManager.LoadSystem = loader;
        Wire.NetworkManager.OnNetworkSceneLoaded += NetworkServer.SpawnObjects;
        manager.ServerChangeScene("New");
        client.Send(RawPeer.Message(MsgType.Ready));
        peers.Until(() => NetworkServer.connections[client.Id]!.lastMessageTime > 0);
        peers.Drain(client);
        Assert.DoesNotContain(MsgType.ObjectSpawnScene, client.Received.Keys);

        loader.Held = false;
        peers.Until(() => NetworkServer.connections[client.Id]!.isReady);
        peers.Drain(client);
        Assert.Equal(20, client.Received[MsgType.ObjectSpawnScene]);
    }

    [Fact]
    public void Scenery_does_not_shift_scene_ids_and_only_a_session_holds_networked_objects_back()
    {
        var scenery = 0;
        Scenes.Register("Dam", () =>
        {
            for (var i = 0; i < scenery; i++) new GameObject("Tree");
            Crates(1);
            new GameObject("Lift", new GameObject("Shaft").Transform).Add<CubeTest>();
        });
        Assert.Equal((2u, true), LoadLift());
        scenery = 49;
        manager.StartServer();
        Assert.Equal((2u, false), LoadLift());

        static (uint, bool) LoadLift()
        {
            Scenes.Load("Dam");
            Frames(3);
            var lift = NetworkServer.Placed().Single(static identity => identity.GameObject.Name == "Lift");
            return (lift.sceneId, lift.GameObject.Active);
        }
    }

    [Fact]
    public void A_recipe_that_throws_fails_the_scene_change_and_ends_the_session()
    {
        Expect("could not be built");
        Scenes.Register("Ruin", static () => throw new InvalidOperationException());
        Wire.NetworkManager.OnNetworkSceneLoaded += () => manager.Callbacks.Add("loaded");
        manager.StartServer();
        manager.ServerChangeScene("Ruin");
        Frames(5);
        Assert.Equal(["start server", "failed Ruin", "stop host"], manager.Callbacks);
        Assert.False(NetworkServer.active);
    }

    [Fact]
    public void A_host_goes_online_puts_its_players_on_the_start_positions_in_turn_and_goes_offline()
    {
        Scenes.Register("Lobby", static () => { });
        Scenes.Register("Dam", static () =>
        {
            for (var x = 1; x <= 2; x++) new GameObject("Start").Add<NetworkStartPosition>().Transform.Position = new Vector3(x, 0, 0);
        });
        manager.onlineScene = "Dam";
        manager.offlineScene = "Lobby";
        manager.playerSpawnMethod = PlayerSpawnMethod.RoundRobin;
        manager.playerPrefab = new Template("Figure", static () => new GameObject("Figure").Add<CubeTest>().GameObject);
        manager.StartHost();
        Frames(12);
        Assert.Equal(["start host", "start server", "start client", "client connect", "server scene Dam"], manager.Callbacks);
        Assert.False(ClientScene.AddPlayer(0));
        Assert.True(ClientScene.AddPlayer(1) && ClientScene.AddPlayer(2));
        Frames(3);
        Assert.Equal([1, 2, 1], ClientScene.localPlayers.Values.Select(static player => player.Transform.Position.X));

        ClientScene.RemovePlayer(1);
        Frames(3);
        Assert.Equal([0, 2], NetworkServer.objects.Values.Select(static player => (int)player.playerControllerId).Order());
        Wire.NetworkManager.Shutdown();
        Assert.Empty(Wire.NetworkManager.startPositions);
        Frames(5);
        Assert.Equal("Lobby", Scenes.Active.Name);
    }

    [Fact]
    public void Only_observers_get_an_object_and_its_updates()
    {
        manager.StartServer();
        var (friend, other) = (JoinReady(), JoinReady());
        var secret = new GameObject("Secret").Add<Shy>();
        secret.GameObject.Add<CubeTest>();
        secret.Friend = NetworkServer.connections[friend.Id];
        NetworkServer.Spawn(secret.GameObject);
        NetworkServer.Spawn(new GameObject("Referee").Add<NetworkIdentity>(static identity => identity.serverOnly = true).GameObject);
        peers.Until(() => friend.Received.ContainsKey(MsgType.UpdateVars));
        var late = JoinReady();
        Assert.Equal([1, 0, 0], Count(MsgType.ObjectSpawn));
        Assert.DoesNotContain(MsgType.UpdateVars, other.Received.Keys);

        secret.Friend = NetworkServer.connections[other.Id];
        secret.netIdentity.RebuildObservers(initialize: false);
        NetworkServer.Destroy(secret.GameObject);
        Assert.Equal([1, 1, 0], Count(MsgType.ObjectSpawn));
        Assert.Equal([1, 0, 0], Count(MsgType.ObjectHide));
        Assert.Equal([0, 1, 0], Count(MsgType.ObjectDestroy));

        int[] Count(short type) =>
        [
            .. new[] { friend, other, late }.Select(peer =>
            {
                peers.Drain(peer);
                return peer.Received.GetValueOrDefault(type);
            }),
        ];
    }

    [Fact]
    public void Commands_are_run_only_for_the_client_that_has_authority()
    {
        manager.StartServer();
        var client = JoinReady();
        var connection = NetworkServer.connections[client.Id]!;
        var lever = new GameObject("Lever").Add<Lever>();
        NetworkServer.Spawn(lever.GameObject);
        Assert.False(lever.netIdentity.AssignClientAuthority(connection));
        Pull(1);

        lever.netIdentity.localPlayerAuthority = true;
        Assert.True(lever.netIdentity.AssignClientAuthority(connection));
        Pull(2);
        Assert.True(lever.netIdentity.RemoveClientAuthority(connection));
        Pull(3);
        Assert.Equal(["authority", "no authority", "pulled 2", "authority"], lever.Story);
        Assert.Equal(2, client.Received[MsgType.LocalClientAuthority]);

        void Pull(byte number)
        {
            var before = connection.lastMessageTime;
            client.Send(RawPeer.Message(MsgType.Command, writer =>
            {
                writer.WritePackedUInt32(Lever.Pull);
                writer.Write(lever.netId);
                writer.Write(number);
            }));
            peers.Until(() => connection.lastMessageTime > before);
            peers.Drain(client);
        }
    }

    [Fact]
    public void A_client_call_is_neither_sent_without_a_server_nor_run_without_a_client()
    {
        var relay = new GameObject("Relay").Add<BulbBreakManager>();
        relay.CallRpcBreak(0);
        // An empty message: running the call would read past its end.
        relay.InvokeRPC(unchecked((int)0x9F533972), new NetworkReader([]));
        Assert.Collection(Complaints,
            static line => Assert.Contains("RPC Function RpcBreak called on client.", line),
            static line => Assert.Contains("RPC RpcBreak called on server.", line));
    }

    [Fact]
    public void A_client_logs_how_its_servers_scripts_and_scene_differ_from_its_own()
    {
        Scenes.Register("Dam", static () => Crates(1));
        var server = peers.Serve();
        manager.StartClient();
        peers.Until(() => server.Connected);
        WireLog.Level = LogLevel.Error;
        server.Send(RawPeer.Message(MsgType.CRC, static writer =>
        {
            writer.Write((ushort)2);
            foreach (var name in new[] { nameof(Lever), "Winch" })
            {
                writer.Write(name);
                writer.Write((byte)1);
            }
        }));
        peers.Until(() => Complaints.Count == 2);
        Assert.Contains("Lever uses channel 1", Complaints[0]);
        Assert.Contains("Winch is unknown", Complaints[1]);

        // Each scene logs a line, also when the layer is silent.
        WireLog.Level = LogLevel.Fatal;
        for (var round = 1; round <= 2; round++)
        {
            server.Received.Clear();
            server.Send(RawPeer.Message(MsgType.Scene, static writer => writer.Write("Dam")));
            peers.Until(() => Scenes.Active.Name == "Dam" && ClientScene.FindLocalObject(new(1)) == null && !ClientScene.ChangingScene);
            for (var id = 5u; id >= 1; id--) server.Send(SceneSpawn(id));
            peers.Until(static () => ClientScene.FindLocalObject(new(1)) != null);
            Assert.Equal(round, Complaints.Count(static line => line.Contains("scene object not found")));
        }

        static byte[] SceneSpawn(uint id) => RawPeer.Message(MsgType.ObjectSpawnScene, writer =>
        {
            writer.WritePackedUInt32(id);
            writer.WritePackedUInt32(id);
            writer.Write(Vector3.Zero);
            writer.WriteBytesFull([]);
        });
    }

    [Fact]
    public void Peers_that_never_greet_keep_nobody_out_and_are_dropped()
    {
        (manager.m_MaxConnections, manager.connectionConfig) = (2, new ConnectionConfig { ConnectTimeout = 1000 });
        manager.StartServer();
        var ended = 0;
        var listener = new LiteNetLib.EventBasedLiteNetListener();
        listener.PeerDisconnectedEvent += (_, info) => ended += info.Reason == LiteNetLib.DisconnectReason.RemoteConnectionClose ? 1 : 0;
        var silent = Enumerable.Range(0, 9).Select(_ => new LiteNetLib.LiteNetManager(listener)).ToList();
        foreach (var peer in silent)
        {
            peer.Start();
            peer.Connect("127.0.0.1", peers.Port, "KerfuffleZoo");
        }
        var honest = peers.Join();
        peers.Until(() =>
        {
            silent.ForEach(static peer => peer.PollEvents());
            return ended == silent.Count;
        });
        silent.ForEach(static peer => peer.Stop());
        peers.Drain(honest);
    }

    [Theory]
    [InlineData(MsgType.Command, 0, NetworkError.BadMessage)]
    [InlineData(MsgType.Command, 2, NetworkError.LimitExceeded)]
    [InlineData(MsgType.Ready, 0, NetworkError.LimitExceeded)]
    [InlineData(MsgType.Disconnect, 0, NetworkError.LimitExceeded)]
    [InlineData(9999, 0, NetworkError.LimitExceeded)]
    public void A_flooding_client_is_dropped_and_an_honest_one_stays(short type, int size, NetworkError error)
    {
        manager.StartServer();
        var (honest, vandal) = (JoinReady(), peers.Join());
        vandal.Flood(RawPeer.PacketOf(RawPeer.Message(type, writer => writer.Write(new byte[size], size))), 200);
        peers.Until(() => manager.Callbacks.Count == 3);
        Assert.Equal(["start server", $"error {vandal.Id} {error}", $"gone {vandal.Id}"], manager.Callbacks);
        peers.Drain(honest);
    }

    [Fact]
    public void A_connection_whose_queue_overflows_costs_one_log_line_and_is_dropped()
    {
        manager.StartServer();
        var client = peers.Join();
        var lines = 0;
        Log.Written += line => lines += line.Text.Contains("FAILED") ? 1 : 0;
        var message = new StringMessage(new string('x', 1000));
        for (var i = 0; i < 5000; i++) Skein.Messaging.NetMessenger.Send(NetworkServer.connections[client.Id], 500, message);
        Assert.Equal(1, lines);
        peers.Until(() => manager.Callbacks.Count == 3);
        Assert.Equal(["start server", $"error {client.Id} {NetworkError.NoResources}", $"gone {client.Id}"], manager.Callbacks);
    }

    [Fact]
    public void Nothing_is_read_after_the_tenth_fault()
    {
        manager.StartServer();
        var heard = 0;
        NetworkServer.RegisterHandler(500, message =>
        {
            heard++;
            message.reader.ReadByte();
        });
        var vandal = peers.Join();
        vandal.Send(RawPeer.PacketOf(RawPeer.Message(500)));
        peers.Until(() => vandal.Ended);
        Assert.Equal(10, heard);
    }

    [Fact]
    public void Eight_players_at_240_frames_stay_within_the_budget_also_across_a_long_frame_of_the_server()
    {
        var budget = MessageBudget.ForClient();
        foreach (var frames in Enumerable.Repeat(4, 600).Append(3 * 240).Concat(Enumerable.Repeat(4, 60)))
        {
            Frames(1, frames / 240.0);
            Assert.True(budget.Spend(frames * 16 * budget.CostOf(MsgType.Command, 21)));
        }
        // After a silence of the line, what they said meanwhile comes over several frames.
        Frames(1, 3);
        for (var frame = 0; frame < 6; frame++, Frames(1, 1 / 60.0)) Assert.True(budget.Spend(3 * 240 * 16 / 6));
    }

    [Fact]
    public void Silences_do_not_add_up_to_a_larger_flood()
    {
        var budget = MessageBudget.ForClient();
        for (var i = 0; i < 10; i++)
        {
            Frames(1, 10);
            Assert.True(budget.Spend(1));
        }
        Assert.False(budget.Spend(20_000));
    }

    [Fact]
    public void Whatever_ten_members_say_and_the_server_passes_on_nobody_takes_the_server_for_hostile()
    {
        const int size = 200;
        var (member, server) = (MessageBudget.ForClient(), MessageBudget.ForServer());
        for (var frame = 0; frame < 60 * 60; frame++)
        {
            Frames(1, 1 / 60.0);
            while (member.Spend(0))
            {
                member.Spend(member.CostOf(500, size) + NetMessenger.RelayedCost);
                Assert.True(server.Spend(10 * (server.CostOf(500, size) + NetMessenger.UsualCost)));
            }
        }
    }

    RawPeer JoinReady()
    {
        var peer = peers.Join();
        peer.Send(RawPeer.Message(MsgType.Ready));
        peers.Until(() => NetworkServer.connections[peer.Id]!.isReady);
        return peer;
    }

    static void Crates(int count)
    {
        for (var i = 0; i < count; i++) new GameObject("Crate").Add<NetworkIdentity>();
    }

    sealed class LoggingManager : Wire.NetworkManager
    {
        public readonly List<string> Callbacks = [];

        public override void OnStartHost() => Callbacks.Add("start host");
        public override void OnStartServer() => Callbacks.Add("start server");
        public override void OnStartClient(NetworkClient client) => Callbacks.Add("start client");
        public override void OnStopHost() => Callbacks.Add("stop host");
        public override void OnServerSceneChanged(string sceneName) => Callbacks.Add($"server scene {sceneName}");
        public override void OnServerError(NetworkConnection conn, int errorCode) =>
            Callbacks.Add($"error {conn.connectionId} {(NetworkError)errorCode}");
        public override void OnServerDisconnect(NetworkConnection conn) => Callbacks.Add($"gone {conn.connectionId}");

        public override void OnClientConnect(NetworkConnection conn)
        {
            Callbacks.Add("client connect");
            base.OnClientConnect(conn);
        }

        public override void OnSceneLoadFailed(string sceneName)
        {
            Callbacks.Add($"failed {sceneName}");
            base.OnSceneLoadFailed(sceneName);
        }
    }

    sealed class SlowLoader : ILoadingSystem
    {
        SceneLoad? load;

        public bool Held { get; set; } = true;
        public bool IsLoading => load is not null;
        public bool IsWaitingActivation => !Held && load is { Waiting: true, Activate: false };
        public bool IsActivated => load is { Done: true };
        public float Progression => 0;
        public bool IsDone => load is null;

        public void ActivateScene() => load!.Activate = true;
        public void CompleteLoad() => load = null;
        public void LoadScene(string key, LoadMode mode) => load = Scenes.Load(key, mode, activate: false);
    }

    sealed class Shy : NetworkBehaviour
    {
        public NetworkConnection? Friend;

        public override bool OnCheckObserver(NetworkConnection conn) => conn == Friend;
        public override bool OnRebuildObservers(HashSet<NetworkConnection> observers, bool initialize) => observers.Add(Friend!);
    }

    sealed class Lever : NetworkBehaviour
    {
        public const int Pull = 4711;
        public readonly List<string> Story = [];

        static Lever() => RegisterCommandDelegate<Lever>(Pull, static (lever, reader) => lever.Story.Add($"pulled {reader.ReadByte()}"));

        public override void OnStartAuthority() => Story.Add("authority");
        public override void OnStopAuthority() => Story.Add("no authority");
    }
}
