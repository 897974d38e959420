using KZ.Core;
using Skein;
using Wire;

namespace Tests.Net;

public sealed class HostTests : NetTest
{
    [Fact]
    public void A_spawned_object_lives_on_both_sides_of_a_host_and_its_calls_arrive()
    {
        StartHost();
        var thing = new GameObject("Probe");
        var probe = thing.Add<Probe>();
        NetworkServer.Spawn(thing);
        Assert.Equal("server", probe.Story);
        Steps(2);
        Assert.Equal("server client", probe.Story);
        Assert.Same(thing, ClientScene.FindLocalObject(probe.netId));

        NetworkServer.AddPlayerForConnection(NetworkServer.connections[0], thing, 3);
        Assert.False(NetworkServer.AddPlayerForConnection(NetworkServer.connections[0], thing, 3));
        probe.CallRpcCheer(7);
        Assert.DoesNotContain("cheer", probe.Story);
        Steps(2);
        Assert.Equal("server client player3 cheer7", probe.Story);

        NetworkServer.Destroy(thing);
        Steps(2);
        Assert.Equal("server client player3 cheer7 destroyed", probe.Story);
        Assert.Empty(ClientScene.objects);
    }

    [Fact]
    public void The_hook_of_a_variable_runs_once_for_each_set_on_a_host()
    {
        StartHost();
        var probe = new GameObject("Probe").Add<Probe>();
        NetworkServer.Spawn(probe.GameObject);
        probe.Mood = 5;
        Steps(10);
        Assert.Equal([5], probe.Moods);
        Assert.Equal(5, probe.Mood);
    }

    [Fact]
    public void A_session_tells_of_each_step_in_order()
    {
        Scenes.Register("Dam", static () => new GameObject("Gate").Add<CubeTest>().GameObject.SetActive(false));
        var diary = new Diary();
        StartHost();
        Assert.Equal(
        [
            "OnServerPreLoad", "OnServerStarted", "OnHostStarted", "OnClientPreLoad", "connection 0", "OnLocalClientStarted",
            "OnClientConnected", "server connection set", "OnReadyUpdate",
        ], diary.Take());

        Manager.ServerChangeScene("Dam");
        Steps(10);
        Assert.Equal(["OnNetworkSceneLoaded Dam", "OnReadyUpdate"], diary.Take());
        var cube = Find.First<CubeTest>()!;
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
    public void A_launch_waits_until_the_last_session_is_cleared_away()
    {
        StartHost();
        var diary = new Diary();
        Manager.LaunchHost();
        Assert.DoesNotContain("OnServerStarted", diary.Take());
        Steps(10);
        Assert.Equal(["OnNetModelResetComplete", "OnServerPreLoad", "OnServerStarted", "OnHostStarted"], diary.Take());
        Seconds(1.1);
        Assert.True(NetworkServer.localClientActive);

        // A host that ends in its first second gets no client.
        Manager.LaunchHost();
        Steps(10);
        Manager.StopHost();
        Seconds(2);
        Assert.False(NetworkClient.active || NetworkServer.active);

        // A fresh networking object does not wait for the old one's end.
        StartHost();
        Manager.DisconnectSelf();
        Global.Instance.SelfDestruct();
        Manager.LaunchHost();
        Assert.True(NetworkServer.active);
        Seconds(1.1);
        Assert.True(NetworkServer.localClientActive);
        Assert.DoesNotContain(Complaints, static line => line.Contains("Exception"));
    }

    sealed class Probe : NetworkBehaviour
    {
        const int Cheer = 77;
        int mood;
        public readonly List<int> Moods = [];
        public string Story = "";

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

        public override bool OnSerialize(NetworkWriter writer, bool initialState)
        {
            if (!initialState) writer.WritePackedUInt32(syncVarDirtyBits);
            if (!initialState && syncVarDirtyBits == 0) return false;
            writer.WritePackedUInt32((uint)mood);
            return true;
        }
    }
}
