/*
 * Pins the bytes of the messages that describe a hosted game, their way back into a Server, and
 * the lookup of a map's number by its name.
 */
using Skein.MasterServer;
using Skein.Messages;
using Skein.Types;
using Wire;

namespace Tests.game.net;

public sealed class GameInfoTests : EngineTest
{
    [Fact]
    public void A_hosted_game_has_its_bytes_and_comes_back_whole()
    {
        var game = new Server("a", 5999, "b", "c", "d", 3, 8, true);
        (MessageBase Message, byte[] Bytes)[] cases =
        [
            (new GameInfoMessage(new HostedGameInfo(game)), [1, 0, 97, 0xF9, 0x0E, 0x7F, 1, 0, 98, 1, 0, 99, 1, 0, 100, 3, 8, 1]),
            (new SmallerGameInfoMessage { IPAddress = "a", Port = 5999, GameName = "b" }, [1, 0, 97, 0xF9, 0x0E, 0x7F, 1, 0, 98]),
        ];
        foreach (var (message, bytes) in cases)
        {
            var writer = new NetworkWriter();
            message.Serialize(writer);
            Assert.Equal(bytes, writer.ToArray());
        }
        // Reads the expected bytes and not the writer's output, so that reading is checked on its
        // own.
        var read = new GameInfoMessage();
        read.Deserialize(new NetworkReader(cases[0].Bytes));
        Assert.Equal(game, new Server(new HostedGameInfo(read)));
    }

    /// <summary>
    /// Case does not matter, and digits are not taken for a number: "4" gives the same 2048 as
    /// "all".
    /// </summary>
    [Theory]
    [InlineData("gIrDeR", 128)]
    [InlineData("all", 2048)]
    [InlineData("4", 2048)]
    public void A_map_is_found_by_its_name_alone(string name, int id) => Assert.Equal(id, EnumHelpers.GetMapIDFromName(name));
}
