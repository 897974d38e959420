using KZ.Show;
using Skein.Components.Client;
using Skein.Messaging;
using Skein.Messaging.Messages;
using Skein.Model;
using Skein.Objects;
using Wire;

namespace Tests.game.net;

/// <summary>The game's client in this process, and a server that sends what no real one does.</summary>
public sealed class HostileServerTests : NetTest
{
    readonly Peers peers = new();
    readonly List<string> reasons = [];
    readonly RawPeer server;
    readonly Template figure;
    int instances;

    public HostileServerTests()
    {
        figure = new Template("Figure", () =>
        {
            instances++;
            var root = new GameObject("Figure").Add<Skein.CubeTest>().GameObject;
            for (var i = 0; i < 29; i++) new GameObject("Part", root.Transform);
            return root;
        });
        NetClientExit.OnClientDisconnected += reasons.Add;
        server = peers.Serve();
        Manager.LaunchClient("127.0.0.1", peers.Port);
        ClientScene.RegisterPrefab(figure);
        peers.Until(static () => !Manager.ClientConnecting);
    }

    public override void Dispose()
    {
        peers.Dispose();
        base.Dispose();
    }

    [Theory]
    [InlineData("spawns", 150)]
    [InlineData("spawns and destroys", 400)]
    [InlineData("spawns at NaN", 0)]
    [InlineData("spawns without state", 10)]
    [InlineData("item keys", 0)]
    [InlineData("list elements", 0)]
    [InlineData("changes to a locked model", 0)]
    [InlineData("invalid indices", 0)]
    [InlineData("truncated messages", 0)]
    public void A_client_leaves_with_a_reason_before_its_server_has_done_much_harm(string attack, int mostInstances)
    {
        if (attack == "changes to a locked model")
        {
            Model.OnMessageLockQueueCheck += static check => check.Passed = true;
            Model.Lock();
        }
        instances = 0;
        var sent = 0;
        peers.Until(() =>
        {
            while (sent < 6000 && !server.Ended && server.Send([.. Enumerable.Range(sent + 1, 8).SelectMany(i => Attack(attack, i))]))
                sent += 8;
            return reasons.Count > 0;
        });
        Frames(10);
        Assert.Equal([Skein.NetworkManager.BadServer], reasons);
        Assert.InRange(instances, 0, mostInstances);
        Assert.InRange(Complaints.Count, 0, attack == "invalid indices" ? 510 : 0);
        Assert.False(NetworkClient.active);
    }

    [Fact]
    public void An_honest_server_is_not_left_for_a_fault_of_an_own_component_or_for_error_lines_of_a_long_evening()
    {
        var faulty = new Template("Faulty", static () => new GameObject("Faulty").Add<Faulty>().GameObject);
        ClientScene.RegisterPrefab(faulty);
        for (var i = 1; i <= 12; i++) server.Send(Spawn(i, Vector3.Zero, [0], faulty));
        peers.Until(() => Complaints.Count(static line => line.Contains("its own fault")) == 12);

        for (var hour = 1; hour <= 2; hour++)
        {
            var sent = 0;
            peers.Until(() =>
            {
                while (sent < 300 && server.Send([.. Enumerable.Repeat(ListChange(Operation.REMOVE), 10).SelectMany(static change => change)])) sent += 10;
                return Complaints.Count >= 12 + 300 * hour;
            });
            Frames(70, 1);
        }
        Assert.Empty(reasons);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_a_forced_disconnect_reports_an_exit(bool forced)
    {
        if (forced) Manager.ForceDisconnectSelf();
        else Manager.DisconnectSelf();
        peers.Until(() => server.Ended);
        Assert.Equal(forced ? ["DISCONNECT_DEFAULT"] : [], reasons);
    }

    byte[] Attack(string attack, int i) => attack switch
    {
        "spawns" => Spawn(i, Vector3.Zero, [0]),
        "spawns and destroys" =>
            [.. Spawn(i, Vector3.Zero, [0]), .. RawPeer.Message(MsgType.ObjectDestroy, w => w.WritePackedUInt32((uint)i))],
        "spawns at NaN" => Spawn(i, new Vector3(0, float.NaN, 0), [0]),
        "spawns without state" => Spawn(i, Vector3.Zero, []),
        "item keys" => Item($"KEY{i}", force: true),
        "changes to a locked model" => Item("KEY", force: false),
        "list elements" => ListChange(Operation.INSERT),
        "invalid indices" => ListChange(Operation.REMOVE),
        _ => RawPeer.Message(MsgType.UpdateVars),
    };

    byte[] Spawn(int id, Vector3 position, byte[] state, Template? thing = null) => RawPeer.Message(MsgType.ObjectSpawn, writer =>
    {
        writer.WritePackedUInt32((uint)id);
        writer.Write(NetworkIdentity.IdOf(thing.Live() ?? figure));
        writer.Write(position);
        writer.WriteBytesFull(state);
        writer.Write(Quaternion.Identity);
    });

    static byte[] Item(string key, bool force) =>
        RawPeer.Message(MessageCodes.MODEL_ITEM_NET_INT, new NetItemMessage<NetInt>(key, new NetInt(1), force).Serialize);

    static byte[] ListChange(Operation operation) =>
        RawPeer.Message(MessageCodes.MODEL_COLLECTION_NET_INT,
            new NetCollectionMessage<NetInt>("LIST", 0, operation, new NetInt(1), force: true).Serialize);

    sealed class Faulty : NetworkBehaviour
    {
        public override void OnDeserialize(NetworkReader reader, bool initialState) => throw new IndexOutOfRangeException("its own fault");
    }
}
