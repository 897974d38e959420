using System.Runtime.CompilerServices;
using KZ.Data;
using KZ.Game;
using KZ.Networking.Utils;
using KZ.Online;
using KZ.Show;
using KZ.UI;
using KZ.UI.Menu;
using KZ.UI.Online;
using Voriz;

namespace Tests.game.lan;

/// <summary>From the title into a match and back, with a second process at which somebody presses the buttons.</summary>
public sealed class RoomMatchTests : RoomTest
{
    Guest guest = null!;

    static bool RoundRuns => GameManagerNew.Instance is { CurrentState: GameManagerNew.GameState.Active } && LoadScreen.IsClear;

    void Live(Func<bool> until, [CallerArgumentExpression(nameof(until))] string what = "") =>
        Assert.True(Guest.Live(until, 40, guest), $"Never: {what}\n{string.Join('\n', guest.Lines)}");

    void Start(params GamepadButton[] presses)
    {
        Live(static () => Room.Miembros is [{ Listo: true }, { Listo: true }]);
        Press(1, presses);
        Live(static () => RoundRuns);
    }

    [Fact]
    public void Seven_presses_lead_into_a_match_a_complete_one_back_into_the_room_and_a_broken_one_does_not()
    {
        Host();
        // Both sit at the first device of their machine, whose slot has the first crew.
        Players.PlayerInfo[1].TeamIndex = 0;
        guest = Kept(new Guest("lan-machine", LanReach.DiscoveryPort));
        Live(static () => Room.Miembros is [_, { Listo: true }]);
        // Both have chosen the same colour, which at one machine would be one crew.
        Players.PlayerInfo[1].ColourIndex = Room.Miembros[1].brutas[0].color;
        Modes.winsSetup.KZSeleccionar(1);
        Modes.mapSetup.KZSeleccionar(KZ.Content.Arena.Key);
        Start(A);
        Assert.Equal([0, 1], KZNetUtils.GetAllBruisers().Select(static bruiser => bruiser.CrewId));
        var colours = KZNetUtils.GetAllBruisers().ConvertAll(static bruiser => bruiser.PrimaryColor);
        Assert.Equal(Players.PlayerInfo[1].ColourIndex, ColorCacheHandler.GetIndexForCrewColor(colours[0]));
        Assert.NotEqual(colours[0], colours[1]);
        Assert.Equal(colours, [.. KZNetUtils.GetAllBruisers().Select(static bruiser => KZNetUtils.GetCrewByID(bruiser.CrewId)!.CrewColor)]);

        PauseManager.Instance!.SetPaused(true);
        Assert.Equal(["Host", "Guest"], Find.All<PlayerListButton>().Select(static row => row._text!.Text));
        Assert.Contains(Find.All<Button>(), static button => button.Caption().Text == "End for everybody");
        Assert.Contains(Find.All<Label>(), static label => label.Text == "The match goes on");
        Assert.Equal("PAUSE_RESUME", Selected);
        PauseManager.Instance.SetPaused(false);

        KZNetUtils.GetActor(KZNetUtils.GetAllBruisers()[0])!.actorState = Actor.ActorState.Dead;
        Live(static () => KZSalaRed.EsAnfitrion && Page == "Local" && LoadScreen.IsClear);
        Live(() => guest.Events.Count(static told => told == "ready") == 2);
        Press(1, A);
        // The first cup of football.
        Start(GamepadButton.DpadRight, A, GamepadButton.DpadRight, GamepadButton.DpadDown, A);
        var kickOff = Clock.RealNow;
        Live(() => Clock.RealNow > kickOff + 3);
        Assert.True(RoundRuns);
        Assert.Equal([(0, 0), (1, 1)], KZNetUtils.GetAllBruisers(onlyPlayers: true).Select(static one => (Math.Sign(one.ConnectionId), one.CrewId)).Order());

        PauseManager.Instance.OnReturnToMenu();
        Live(() => Page == "Local" && LoadScreen.IsClear && guest.Events.Contains("status Lost connection to the host."));
        Assert.False(KZSalaRed.Activa || KZConexionDirecta.AnfitrionEnRed);
        Assert.Equal(["playing Arena", "playing Pitch"], guest.Events.Where(static told => told.StartsWith("playing")));
        Assert.DoesNotContain(guest.Lines, static line => line.StartsWith("Error"));
    }

    [Fact]
    public void A_server_that_does_not_answer_leaves_a_menu_in_which_one_can_play()
    {
        AtTitle();
        Push("Online");
        Push("por_ip");
        Push("MENU_JOIN_SERVER");
        Until(static () => Wire.NetworkClient.active);
        Assert.Equal(1, Skein.Contexts.NetMemberContext.PlayerCount);
        Wire.NetworkClient.allClients[0].Fail();
        Until(static () => KZ.Core.UI.UIDirector.Current!.ShowingModal);
        Seconds(1);
        Press(1, A);
        UntilPage("Main");
        Push("Local");
        UntilPage("Local");
        Assert.Equal(("-d", false), (Slots, KZConexionDirecta.ClienteEnRed));
    }

    [Fact]
    public void The_ping_shows_after_a_slow_round_trip_until_that_has_cooled()
    {
        AtTitle();
        var ping = Find.First<ConnectionStateUI>()!;
        ping.Enabled = false;
        (float RoundTrip, int Frames, string Shows)[] table = [(90, 9, ""), (5000, 9, "999 red"), (7.9f, 30, "007 green"), (150, 30, "150 yellow")];
        foreach (var (roundTrip, frames, shows) in table)
        {
            for (var i = 0; i < frames; i++) ping.Measure(roundTrip);
            var colour = ping.warningIcon!.Colour == HouseStyle.Error ? "red" : ping.warningIcon.Colour == HouseStyle.Ready ? "green" : "yellow";
            Assert.Equal(shows, ping._uiHolder!.ActiveSelf ? $"{ping.pingValue!.Text} {colour}" : "");
        }
        for (var seconds = 0.0; seconds < 4900 / 6.0 + 1; seconds += Clock.RealDelta) ping.Measure(10);
        Assert.False(ping._uiHolder!.ActiveSelf);
    }
}
