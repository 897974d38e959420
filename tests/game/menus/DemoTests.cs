using System.Text;
using KZ.App;
using KZ.Content;
using KZ.Data;
using KZ.Platform.Lobby;
using KZ.UI.Menu;
using LV.CorePlatform.Utils;
using Voriz;
using static KZ.UI.Bruisers.BruiserUtils;

namespace Tests.game.menus;

public sealed class DemoTests : GameTest
{
    const string Match = """{"Wins":1,"GameConfigs":[{"Map":"Arena","Mode":"MODE","Score":1}]}""";
    const string LineUp = """{"customStart":true,"players":[{"forceColourIndex":3},{}]}""";

    readonly Hands hands = new();

    public DemoTests() : base(GameStart.Options("-headless", DemoSetup.Option), boot: false)
    {
        Expect("[DEMO] Exception");
        Until(static () => GameStart.Done);
        Seconds(1);
        Directory.CreateDirectory(Storage.StorageNoneDirectory());
    }

    static DemoSetup Setup => Find.First<DemoSetup>()!;
    static DemoCostumeApplicator? Join => Find.First<DemoCostumeApplicator>();
    static LocalPlayerInfomationCache[] Slots => LobbyManager.Instance!.LocalBruisers.PlayerInfo;
    static int Joined => Slots.Count(static slot => slot.CurrentState == PlayerState.Ready);

    static void Write(string file, string text, bool enciphered = false) => File.WriteAllBytes(Storage.StorageNoneDirectory() + file,
        enciphered ? Setup.CheckEcrypt(Encoding.ASCII.GetBytes(text)) : Encoding.ASCII.GetBytes(text));

    Gamepad[] PlugIn(int pads)
    {
        Gamepad[] all = [hands.Pad, .. Enumerable.Range(2, pads - 1).Select(static n => InputDevices.Plug(new Gamepad($"pad {n}")))];
        Frames(2);
        return all;
    }

    void Load(string mode)
    {
        Write(DemoSetup.ConfigFile, Match.Replace("MODE", mode));
        Write(DemoSetup.PlayersFile, LineUp);
        Setup.CheckForOverrides();
        Setup.ApplyPlayerTracker();
    }

    [Fact]
    public void Pads_join_out_of_order_play_in_their_colours_and_are_still_there_afterwards()
    {
        var pads = PlugIn(8);
        Setup.selectedConfig.Wins = 1;
        Assert.Null(Join);
        hands.Type(Key.Space);
        hands.Type(Key.Space);
        Assert.Equal((true, 0, false), (Join != null, Joined, Setup.Starting));

        hands.Push(GamepadButton.West, pads[7]);
        hands.Push(GamepadButton.West, pads[2]);
        hands.Push(GamepadButton.LeftShoulder, pads[7]);
        hands.Type(Key.Space);
        UntilRound();
        var first = Actor.CachedActors.Single(actor => actor.InputPlayer.Devices.Contains(pads[7]));
        var second = Actor.CachedActors.Single(actor => actor.InputPlayer.Devices.Contains(pads[2]));
        Assert.Equal((Arena.Key, 2, 0, 1), (Scenes.Active.Name, Actor.CachedActors.Count, first.crewID, second.crewID));
        Assert.Equal(ColorCacheHandler.GetColourAtIndex(ColorCacheHandler.TotalColoursAvailable - 1).PlayerColour, first.primaryColor);

        second.statusHandeler.TryKill(true);
        Until(static () => Join != null && LoadScreen.IsClear, 60);
        Assert.Equal(2, Joined);
        hands.Type(Key.Space);
        UntilRound();
        Assert.Equal(2, Actor.CachedActors.Count);
    }

    [Fact]
    public void The_answer_to_a_dialog_neither_leads_on_nor_joins_nor_starts()
    {
        Answer();
        Assert.Null(Join);
        hands.Type(Key.Space);
        Answer();
        Assert.Equal((true, 0, false), (Join != null, Joined, Setup.Starting));

        void Answer()
        {
            for (var press = 0; press < 2; press++)
            {
                KZ.Platform.Utils.SystemMessenger.Instance!.ShowYESNO("YES", null, null);
                Frames(3);
                if (press == 0) hands.Type(Key.Space);
                else hands.Push(GamepadButton.South);
                Frames(3);
                Assert.False(KZ.Platform.Utils.SystemMessenger.Instance.ShowingMessage);
            }
        }
    }

    [Fact]
    public void A_forced_colour_flashes_in_place_of_stepping_and_a_full_line_up_takes_nobody()
    {
        Load("melee");
        var pads = PlugIn(3);
        hands.Type(Key.Space);
        foreach (var pad in pads) hands.Push(GamepadButton.West, pad);
        hands.Push(GamepadButton.RightShoulder);
        hands.Push(GamepadButton.South);
        Assert.Equal((2, 3, true), (Joined, Slots[0].ColourIndex, Join!.Buttons[0].IsPulsing));
        Seconds(2);
        Assert.Equal(ColorCacheHandler.GetColourAtIndex(3).PlayerColour, Join.Buttons[0].button.Colours.Normal);
    }

    [Fact]
    public void With_teams_the_buttons_step_the_team()
    {
        Load("crew");
        hands.Type(Key.Space);
        hands.Push(GamepadButton.West);
        hands.Push(GamepadButton.LeftShoulder);
        Assert.Equal((1, ColorCacheHandler.GetColourAtIndex(1).PlayerColour), (Slots[0].TeamIndex, Join!.Buttons[0].colourTarget));
    }

    [Theory]
    [InlineData(Match, LineUp, false, false, 1, 2)]
    [InlineData(Match, LineUp, true, true, 1, 2)]
    [InlineData(Match, LineUp, true, false, 3, 8)]
    [InlineData(Match, "{\"players\":[", false, false, 1, 8)]
    [InlineData(Match, """{"customStart":true,"players":[]}""", false, false, 1, 8)]
    [InlineData(Match, """{"players":[{"active":false}]}""", false, false, 1, 8)]
    [InlineData("null", LineUp, false, false, 3, 8)]
    [InlineData("""{"Wins":1,"GameConfigs":[]}""", LineUp, false, false, 3, 8)]
    [InlineData("""{"Wins":1,"GameConfigs":[{"Map":"Moon","Mode":"melee"}]}""", LineUp, false, false, 3, 8)]
    public void What_can_be_read_of_the_files_holds(string config, string players, bool keyed, bool enciphered, int wins, int slots)
    {
        if (keyed) Setup.key = new byte[16];
        Write(DemoSetup.ConfigFile, config, enciphered);
        Write(DemoSetup.PlayersFile, players, enciphered);
        var before = Complaints.Count;
        hands.Type(Key.Numpad7);
        Assert.Equal((wins, slots, slots == 8), (Setup.selectedConfig.Wins, Setup.players!.Count, Complaints.Count > before));
    }
}
