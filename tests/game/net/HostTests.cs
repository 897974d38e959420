/*
 * Runs sessions of the network layer within one process, mostly as a host, whose server and own
 * client share the same objects. What the server sends reaches that client only when frames run,
 * so a test acts, calls Steps and then looks at the trace: the Story of a Probe, the lines of a
 * Diary or the tables of objects. The nested components at the end serve as spawned objects that
 * record their callbacks or write payloads of a known size.
 */
using KZ.Content;
using KZ.Core;
using Skein;
using Skein.Components.Server;
using Wire;

namespace Tests.game.net;

public sealed class HostTests : NetTest
{
    [Fact]
    public void A_spawned_object_lives_on_both_sides_of_a_host_and_its_calls_arrive()
    {
        StartHost();
        var thing = new GameObject("Probe");
        var probe = thing.Add<Probe>();
        NetworkServer.Spawn(thing);
        // Spawn calls the server side at once; the client side follows with the frames.
        Assert.Equal("server", probe.Story);
        Steps(2);
        Assert.Equal("server client", probe.Story);
        Assert.Same(thing, ClientScene.FindLocalObject(probe.netId));

        NetworkServer.AddPlayerForConnection(NetworkServer.connections[0], thing, 3);
        // The same request a second time is refused, and must not add another player to the story.
        Assert.False(NetworkServer.AddPlayerForConnection(NetworkServer.connections[0], thing, 3));
        probe.CallRpcCheer(7);
        // The call is only queued: on a host, too, it arrives with the next frames and not
        // directly.
        Assert.DoesNotContain("cheer", probe.Story);
        Steps(2);
        Assert.Equal("server client player3 cheer7", probe.Story);

        NetworkServer.Destroy(thing);
        Steps(2);
        Assert.Equal("server client player3 cheer7 destroyed", probe.Story);
        Assert.Empty(ClientScene.objects);
    }

    [Fact]
    public void An_object_that_destroys_itself_on_activation_is_not_spawned()
    {
        StartHost();
        var thing = new GameObject("Ghost");
        // Inactive while the components are added, so that Shy does not destroy the object before
        // Spawn activates it.
        thing.SetActive(false);
        thing.Add<CubeTest>();
        thing.Add<Shy>();
        // A client that were shown it would complain.
        WireLog.Level = LogLevel.Error;
        NetworkServer.Spawn(thing);
        Steps(2);
        Assert.Empty(ClientScene.objects);
    }

    [Fact]
    public void What_was_switched_off_until_it_was_destroyed_is_shown_to_nobody_who_comes_later()
    {
        StartHost();
        var gangway = new GameObject("Gangway");
        gangway.SetActive(false);
        // Under an inactive parent the shutter is never active itself, and it is destroyed along
        // with that parent. The server's table has to drop it all the same.
        var shutter = new GameObject("Shutter", gangway.Transform);
        shutter.Add<CubeTest>();
        NetworkServer.Spawn(shutter);
        gangway.Destroy();
        Steps(2);
        Assert.Empty(NetworkServer.objects);
    }

    [Fact]
    public void The_hook_of_a_variable_runs_once_for_each_set_on_a_host()
    {
        StartHost();
        var probe = new GameObject("Probe").Add<Probe>();
        NetworkServer.Spawn(probe.GameObject);
        // OnMood sets Mood again, so the setter is entered a second time from within the hook.
        // That must not run the hook once more, nor may anything that arrives during the steps:
        // Moods holds a single 5.
        probe.Mood = 5;
        Steps(10);
        Assert.Equal([5], probe.Moods);
        Assert.Equal(5, probe.Mood);
    }

    [Fact]
    public void A_host_raises_its_lifecycle_events_in_order()
    {
        new StageRow("Weir", static () => new GameObject("Gate").Add<CubeTest>()).Register();
        var diary = new Diary();
        StartHost();
        Assert.Equal(
        [
            "OnServerPreLoad", "OnServerStarted", "OnHostStarted", "OnClientPreLoad", "connection 0", "OnLocalClientStarted",
            "OnClientConnected", "server connection set", "OnReadyUpdate",
        ], diary.Take());

        Manager.Get<NetServerSceneManager>()!.ChangeScene("Weir");
        Steps(10);
        Assert.Equal(["OnNetworkSceneLoaded Weir", "OnReadyUpdate"], diary.Take());
        var cube = Find.First<CubeTest>()!;
        // The cube is made by the stage's own builder, without a call to Spawn here, and still has
        // to be known to both sides.
        Assert.True(cube is { isServer: true, isClient: true, NetworkCounter: > 0 });

        Manager.StopHost();
        Steps(8);
        Assert.Equal(
        [
            "OnPreServerStopped", "OnServerStopped", "OnNetModelResetBegan", "OnNetCleanup", "OnClientStopped", "OnNetCleanup",
            "OnNetModelResetComplete",
        ], diary.Take());
    }

    [Fact]
    public void A_second_scene_change_cancels_the_first()
    {
        foreach (var scene in new[] { "Weir", "Pier" }) new StageRow(scene, static () => { }).Register();
        var loaded = new List<string>();
        Scenes.Loaded += (scene, _) => loaded.Add(scene.Name);
        StartHost();
        var diary = new Diary();
        Manager.Get<NetServerSceneManager>()!.ChangeScene("Weir");
        Steps(1);
        // The first change is a frame old and has not loaded yet, so neither a load nor an event
        // of Weir may appear.
        Manager.Get<NetServerSceneManager>()!.ChangeScene("Pier");
        Steps(10);
        Assert.Equal(["OnNetworkSceneLoaded Pier", "OnReadyUpdate"], diary.Take());
        Assert.Equal(["Pier"], loaded);

        Expect("There is no scene");
        Manager.Get<NetServerSceneManager>()!.ChangeScene("Moon");
        // A change to an unknown scene leaves the connection ready, so the session can go on where
        // it is.
        Assert.True(NetworkServer.connections[0]!.isReady);
    }

    [Fact]
    public void A_launch_waits_until_the_last_session_is_torn_down()
    {
        StartHost();
        var diary = new Diary();
        LocalGame.NoMatch();
        Manager.LaunchHost();
        // Take also empties the diary, so the next check begins with the end of the reset. The
        // launch has been put off until then: its start events come after OnNetModelResetComplete.
        Assert.DoesNotContain("OnServerStarted", diary.Take());
        Steps(10);
        Assert.Equal(["OnNetModelResetComplete", "OnServerPreLoad", "OnServerStarted", "OnHostStarted"], diary.Take());
        // The host's own client joins about a second after the server, which is why no client
        // event is in the list above.
        Seconds(1.1);
        Assert.True(NetworkServer.localClientActive);

        // At any moment of the reset there is a manager to launch with.
        for (var frames = 0; frames < 6; frames++)
        {
            // frames is how far the teardown has come when the launch is asked for: 0 is right
            // after StopHost, 5 is five steps into it.
            Manager.StopHost();
            Steps(frames);
            LocalGame.NoMatch();
            Manager.LaunchHost();
            Steps(10);
            Assert.True(NetworkServer.active);
        }

        // A host that ends in its first second gets no client. Whoever asks for players meanwhile finds none.
        Manager.StopHost();
        for (var frames = 0; frames < 100; frames++)
        {
            Steps(1);
            Assert.Empty(Skein.Utils.NetUtils.GetPlayers<KZ.Networking.Objects.NetBruiser>());
        }
        Assert.False(NetworkClient.active || NetworkServer.active);

        // An address that cannot be resolved fails the launch.
        diary = new Diary();
        Manager.LaunchClient("", 5999);
        Steps(8);
        Assert.Equal(
            ["OnClientPreLoad", "OnClientStopped", "OnNetModelResetBegan", "OnNetCleanup", "OnConnectFailed", "OnNetModelResetComplete"],
            diary.Take());

        // A cancelled connection attempt can be repeated at once.
        Manager.LaunchClient("127.0.0.1", 9);
        Manager.DisconnectSelf();
        Manager.LaunchClient("127.0.0.1", 9);
        Steps(8);
        Assert.True(NetworkClient.active);
        Manager.StopHost();
        Steps(8);

        // A fresh networking object does not wait for the old one's end.
        StartHost();
        Manager.DisconnectSelf();
        // With the old object gone the server is active at once, without a step, unlike the launch
        // at the top of this test.
        Global.Instance.SelfDestruct();
        LocalGame.NoMatch();
        Manager.LaunchHost();
        Assert.True(NetworkServer.active);
        Seconds(1.1);
        Assert.True(NetworkServer.localClientActive);
        Assert.DoesNotContain(Complaints, static line => line.Contains("Exception") || line.Contains("not registered"));
    }

    /// <summary>Updates carry no lengths: a component that reads a byte too few breaks all behind it.</summary>
    [Fact]
    public void Every_component_of_a_bruiser_reads_what_it_writes()
    {
        var player = Assets.Request<Template>("Player");
        Frames(2);
        // Two copies of one template list their components in the same order, so index i means the
        // same type on both sides.
        var (here, there) = (player.Result!.Instantiate(active: false)!, player.Result.Instantiate(active: false)!);
        var (from, to) = (here.GetAll<NetworkBehaviour>(), there.GetAll<NetworkBehaviour>());
        Assert.Contains(from, static component => component is Skein.StateSync.Routers.RigidbodySyncRouter);
        var writer = new NetworkWriter();
        for (var i = 0; i < from.Count; i++)
        {
            // The cases are a full state, an update without changes, one with the second and third
            // bits set, and one with the lowest eleven.
            foreach (var (initial, dirty) in new[] { (true, 0u), (false, 0u), (false, 6u), (false, 0x7FFu) })
            {
                writer.SeekZero();
                from[i].syncVarDirtyBits = dirty;
                from[i].OnSerialize(writer, initial);
                var reader = new NetworkReader(writer.ToArray());
                to[i].OnDeserialize(reader, initial);
                Assert.True(reader.Left == 0,
                    $"{from[i].GetType()} leaves {reader.Left} bytes of {writer.Position} ({initial}, {dirty:X})");
            }
        }
    }

    [Fact]
    public void Changes_that_do_not_fit_into_one_packet_follow_in_the_next()
    {
        Skein.Contexts.NetMemberContext.LocalHostedGame = true;
        LocalGame.NoMatch();
        Manager.LaunchServer(null);
        var thing = new GameObject("Thing");
        // The values 1 to 50 tell later whose bytes have arrived. The loads alone take 50 × 45 =
        // 2250 bytes, more than the 2072 that two packets of 1036 hold, hence three packets.
        for (var i = 0; i < 50; i++) thing.Add<Load>().Value = i + 1;
        NetworkServer.Spawn(thing);

        // A listener in the place of the host's own client.
        var sizes = new List<int>();
        var received = new int[50];
        var handlers = new HandlerTable();
        // A packet has a number for each of the fifty components, 0 for one that is left out. So
        // received fills up over several packets, while each packet has to be read to its last
        // byte.
        handlers.Set(MsgType.UpdateVars, message =>
        {
            sizes.Add(message.reader.Length + NetworkMessage.HeaderSize);
            message.reader.ReadNetworkId();
            for (var i = 0; i < received.Length; i++)
                if (message.reader.ReadPackedUInt32() != 0) received[i] = message.reader.ReadBytes(Load.Size)[0];
            Assert.Equal(0, message.reader.Left);
        });
        var (server, client) = LocalConnection.Pair(NetworkServer.Handlers, handlers);
        NetworkServer.ConnectLocalClient(server);
        // Spawn messages are swallowed, so that only updates are counted. The handlers have to be
        // set before the connection is made ready.
        foreach (var type in new[] { MsgType.SpawnFinished, MsgType.ObjectSpawn }) handlers.Set(type, static _ => { });
        NetworkServer.SetClientReady(server);
        Steps(2);
        client.Deliver();
        Assert.Equal(Enumerable.Range(1, 50), received);
        Assert.Equal(3, sizes.Count);
        Assert.All(sizes, static size => Assert.InRange(size, 1, 1036));
    }

    sealed class Shy : Component
    {
        protected override void OnAttached() => GameObject.Destroy();
    }

    /// <summary>
    /// Takes 46 bytes when changed and 1 when not: the packed dirty bits, then Size bytes, of which
    /// only the first carries the value.
    /// </summary>
    sealed class Load : NetworkBehaviour
    {
        public const int Size = 45;
        int load;

        public int Value
        {
            set => SetSyncVar(value, ref load, 1);
        }

        public override int GetNetworkChannel() => 1;

        public override bool OnSerialize(NetworkWriter writer, bool initialState)
        {
            writer.WritePackedUInt32(syncVarDirtyBits);
            if (syncVarDirtyBits == 0) return false;
            writer.Write([(byte)load, .. new byte[Size - 1]], Size);
            return true;
        }
    }

    /// <summary>
    /// Collects its callbacks in Story in the order in which they run, so that a test can compare
    /// one string.
    /// </summary>
    sealed class Probe : NetworkBehaviour
    {
        const int Cheer = 77;
        int mood;
        public readonly List<int> Moods = [];
        public string Story = "";

        /// <summary>
        /// Runs before the first Probe is made, so the handler is there when a call arrives. It
        /// reads the one packed number that CallRpcCheer writes; the two have to change together.
        /// </summary>
        static Probe() => RegisterRpcDelegate<Probe>(Cheer, static (probe, reader) => probe.Story += $" cheer{reader.ReadPackedUInt32()}");

        public int Mood
        {
            get => mood;
            set => SetSyncVar(value, ref mood, 1, OnMood);
        }

        public void CallRpcCheer(uint loud)
        {
            var writer = StartRpc(Cheer);
            writer.WritePackedUInt32(loud);
            SendRPCInternal(writer, 0, "RpcCheer");
        }

        public override void OnStartServer() => Story += "server";
        public override void OnStartClient() => Story += " client";
        public override void OnStartLocalPlayer() => Story += $" player{playerControllerId}";
        public override void OnNetworkDestroy() => Story += " destroyed";

        void OnMood(int value)
        {
            Moods.Add(value);
            Mood = value;
        }

        /// <summary>
        /// A full state is the mood alone. An update starts with the dirty bits and ends after them
        /// when they are 0, so a reader has to know which of the two it gets.
        /// </summary>
        public override bool OnSerialize(NetworkWriter writer, bool initialState)
        {
            if (!initialState) writer.WritePackedUInt32(syncVarDirtyBits);
            if (!initialState && syncVarDirtyBits == 0) return false;
            writer.WritePackedUInt32((uint)mood);
            return true;
        }
    }
}
