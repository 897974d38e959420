/*
 * Plays the server with raw messages and counts the commands a real client sends for its bruiser.
 * The test connects, registers the prefab, has the server spawn the bruiser and give it to the
 * client, and holds a key. It then calls the bruiser remotely and waits for the inputs to be sent
 * anew.
 */
using KZ.Show;
using Tests.game.net;
using Wire;

namespace Tests.game.input;

/// <summary>A player on this machine, whose bruiser is on a server elsewhere.</summary>
public sealed class RemoteInputTests : NetTest
{
    readonly Peers peers = new();

    public override void Dispose()
    {
        peers.Dispose();
        base.Dispose();
    }

    [Fact]
    public void A_direction_that_was_held_while_the_inputs_were_locked_is_sent_again()
    {
        var keys = new Keyboard();
        Pair(keys);
        var player = Assets.Request<Template>("Player");
        var server = peers.Serve();
        Manager.LaunchClient("127.0.0.1", peers.Port);
        peers.Until(static () => !Manager.ClientConnecting);
        ClientScene.RegisterPrefab(player.Result!);
        // The spawn must come before the ownership, which can only be given for an object the
        // client already has.
        server.Send([.. Spawn(player.Result!), .. RawPeer.Message(MsgType.Owner, static writer => writer.Write((ushort)1))]);
        keys.Queue(Key.D);
        peers.Until(() => Commands() > 0);

        // The six buttons are always told, and the direction, which has not changed.
        var before = Commands();
        server.Send(RawPeer.Message(MsgType.Rpc, static writer =>
        {
            writer.WritePackedUInt32(0x6891f638);
            writer.WritePackedUInt32(1);
        }));
        // Six buttons and one direction make seven. If the held direction were left out, the count
        // would stop at six and the wait would not be met.
        peers.Until(() => Commands() >= before + 7);

        // Before the first command there is no entry, and the count is 0.
        int Commands() => server.Received.GetValueOrDefault(MsgType.Command);
    }

    /// <summary>
    /// Makes an instance only to have its parts write their first state, then destroys it. The
    /// fields are written in the order in which the client reads them, so they must not be swapped.
    /// </summary>
    static byte[] Spawn(Template template)
    {
        var state = new NetworkWriter();
        var made = template.Instantiate()!;
        foreach (var part in made.GetAll<NetworkBehaviour>()) part.OnSerialize(state, true);
        made.Destroy();
        return RawPeer.Message(MsgType.ObjectSpawn, writer =>
        {
            writer.WritePackedUInt32(1);
            writer.Write(NetworkIdentity.IdOf(template));
            writer.Write(new Vector3(0, 1, 0));
            writer.WriteBytesFull(state.ToArray());
            writer.Write(Quaternion.Identity);
        });
    }
}
