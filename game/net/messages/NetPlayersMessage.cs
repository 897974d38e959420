/*
 * Carries an array of players as a count followed by each player's own data, so Serialize and
 * Deserialize must keep the same order and use the same T.
 */
using Skein.Objects;
using Wire;

namespace Skein.Messaging.Messages;

/// <summary>The players that a client brings.</summary>
public sealed class NetPlayersMessage<T> : MessageBase where T : NetPlayer, new()
{
    public T[] Players = [];

    public NetPlayersMessage() { }
    public NetPlayersMessage(IEnumerable<T> players) => Players = [.. players];

    public override void Serialize(NetworkWriter writer)
    {
        writer.Write(Players.Length);
        foreach (var player in Players) player.Serialize(writer);
    }

    public override void Deserialize(NetworkReader reader)
    {
        // The count comes off the wire, so it goes through CheckCount before it sizes the array.
        Players = new T[reader.CheckCount(reader.ReadInt32())];
        for (var i = 0; i < Players.Length; i++)
        {
            Players[i] = new T();
            Players[i].Deserialize(reader);
        }
    }
}
