/*
 * Checks which name a bruiser gets from its player, its crew or its wave, depending on the game
 * mode and on whether a room is open. The test starts a host, puts one crew into the model and
 * asks KZUtils.GetName again after each change. The order matters, since the mode and the room
 * stay set for the calls that follow.
 */
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Utils;
using Skein.Objects;
using Tests.game.net;

namespace Tests.game.session;

public class NameTests : NetTest
{
    [Fact]
    public void Bruisers_are_named_by_player_crew_or_wave()
    {
        StartHost();
        var human = new NetBruiser { CrewId = 3 };
        var computer = new NetBruiser { CrewId = 0, playerType = NetPlayer.PlayerType.AI };
        var platform = new NetPlatform { UserInfo = new(7, LV.CorePlatform.PlatformKeys.None, "Momo") };
        var model = Model;
        model.Add(KZModelKeys.NET_CREWS, new NetCrew(0, Colour.White, 4));

        Assert.Equal("UNKNOWN", KZUtils.GetName(null, null));
        Assert.Equal("\u0002Momo\u0003", KZUtils.GetName(null, platform));
        // Before a room is open, the crew's name goes before the player's.
        Assert.Equal("<NAME_CREW:<COLOUR_UNKNOWN>>", KZUtils.GetName(human, platform));
        // The mode is set anew for each row. The 4 in crew 0's record comes out as wave 5 for the
        // computer, while a human in the same mode keeps the crew name.
        foreach (var (mode, who, name) in new[]
        {
            ("waves", computer, "<NAME_WAVE_AI:5>"), ("waves", human, "<NAME_CREW:<COLOUR_UNKNOWN>>"),
            ("football", human, "<NAME_TEAM:<COLOUR_UNKNOWN>>"), ("melee", computer, "<COLOUR_UNKNOWN>"),
        })
        {
            model.SetItem("GAME_CONFIG_MODE", new NetString(mode));
            Assert.Equal(name, KZUtils.GetName(who, platform));
        }

        OpenRoom();
        model.Add(Skein.Model.NetModelKeys.NET_PLAYERS, human);
        Assert.Equal("\u0002Momo\u0003", KZUtils.GetName(human, platform));
        // Without a platform record there is no player name to show, so the colour is used even in
        // a room.
        Assert.Equal("<COLOUR_UNKNOWN>", KZUtils.GetName(human, null));
    }
}
