using System.Net;
using System.Net.Sockets;
using KZ.Gamemodes;
using KZ.Online;
using KZ.Platform.Lobby;
using KZ.Show;
using KZ.UI;
using KZ.UI.Bruisers;
using Tests.game.ui;
using static KZ.Online.KZSalaRed;

namespace Tests.game.lan;

public sealed class RoomMenuTests : RoomTest
{
    static void Announce(int port, string name, int bruisers, double version = 1)
    {
        BarePeer.Announce(KZDescubrimientoLan.Announcement(version, port, 1, bruisers, "PC", name));
        Heard(() => KZDescubrimientoLan.Instancia.Salas.Exists(room => room.puerto == port && room.brutas == bruisers));
        Seconds(0.55);
    }

    static void CanBeRead()
    {
        foreach (var (width, height) in ((int, int)[])[(1024, 768), (2560, 1080), (1280, 720)])
            foreach (var locale in Languages.Available.Reverse())
            {
                Window.Set(width, height, false);
                Languages.Selected = locale;
                Frames(3, 0.001);
                // The window's small print is smaller than that of the pages.
                Assert.Empty(TextCheck.Faults(KZMenuRed.Instancia.Transform).Where(static fault => !fault.EndsWith("too small")).ToArray());
            }
    }

    [Fact]
    public void The_list_says_why_a_room_is_closed_and_keeps_the_selection_on_its_room()
    {
        AtTitle();
        Push("Online");
        CanBeRead();
        Announce(2, "Bob", 1);
        Press(1, GamepadButton.DpadUp);
        Announce(1, "ana", 1);
        Announce(3, "Cy", 8);
        Announce(4, "Di", 8, version: 2);
        Assert.StartsWith("Bob's room", EventSystem.Current!.Selected!.Get<Button>()!.Caption().Text);
        Assert.Equal([true, true, false, false], Find.ByName("Salas")!.GetAllInChildren<Button>().Select(static row => row.Interactable));
        Assert.Matches("(?s)ana's.*1 player · 1 bruiser · PC.*Cy's.*8 bruisers.*FULL.*Di's.*DIFFERENT VERSION", Says);
        CanBeRead();
        Announce(2, "Bob", 8);
        Assert.Equal("crear", Selected);
    }

    [Fact]
    public void The_address_screen_takes_a_pad_says_what_is_wrong_and_goes_back_one_step_a_press()
    {
        AtTitle();
        Push("Online");
        Push("por_ip");
        CanBeRead();
        var (port, fields) = (KZConexionDirecta.Puerto, Find.ByName("Contenido")!.GetAllInChildren<InputField>());
        (fields[0].Text, fields[1].Text) = (" ", "70000");
        Press(1, A);
        Assert.Contains("Enter the host's IP.", Says);
        Assert.Equal(port, KZConexionDirecta.Puerto);

        fields[0].Select();
        Press(1, B);
        Assert.Equal("volver", Selected);
        fields[0].Select();
        Press(1, A, GamepadButton.DpadRight, A, A, B);
        Assert.Equal((" 22", true), (fields[0].Text, fields[0].IsSelected));
        foreach (var button in (string[])["conectar", "MENU_JOIN_SERVER"])
        {
            Push(button);
            Heard(() => Says.Contains($"Could not connect to 22:{port}."));
        }

        Press(1, B);
        Assert.Equal(KZMenuRed.Pantalla.Inicio, KZMenuRed.Shown);
        Hands.Type(Key.Escape);
        Assert.Equal((KZMenuRed.Pantalla.Cerrada, "Online", "Main"), (KZMenuRed.Shown, Selected, Page));
        Assert.False(KZMenuRed.PanelShown || KZDescubrimientoLan.Escuchando);
    }

    [Fact]
    public void A_port_that_another_room_has_is_refused_in_words()
    {
        AtTitle();
        using var other = new TcpListener(IPAddress.Loopback, KZConexionDirecta.Puerto);
        other.Start();
        Push("Online");
        Press(1, A);
        Assert.Contains("Could not open the room", Says);
        other.Stop();
        Press(1, A);
        Assert.True(EsAnfitrion);
    }

    [Fact]
    public void Members_see_each_others_choices_and_a_pad_can_leave()
    {
        Host();
        var ana = Member("Ana", new Bruta(1, 5, 1, Room.TrajeSerializado(4)), new Bruta(2, -3, -1, null));
        Choose(GameModeEnum.Football);
        Players.PlayerInfo[1].CostumeIndex = 6;
        Pass(2);

        var (remote, stand) = (LobbyManager.Instance!.OnlineBruisers, Find.First<BruiserMenuManager>()!);
        Assert.Equal([(5, 1), (0, 0)], remote.KZGrupo(1).Take(2).Select(static player => (player.Colour, player.TeamIndex)));
        var puppet = stand._bruiserSpawnPoints.GetActor(stand.PointOf(24))!;
        Assert.Equal(KZ.Data.ColorCacheHandler.GetColourAtIndex(5).PlayerColour, puppet.primaryColor);
        Assert.Equal(Costumes.CostumePool.I!.GetCostumeEntry(4)!.CostumeSaveItemList, remote.GetPlayerInfo(24)!.CostumArray!.CostumeSaveItemList);
        Assert.Equal(Room.TrajeSerializado(6), RoomProtocol.ReadRoom(ana.Last(MsgSala)).Members[0].brutas[0].traje);
        Assert.Equal(new((int)GameModeEnum.Football, "Pitch", Modes.winsSetup.CurrentValue), RoomProtocol.ReadSetUp(ana.Last(MsgOpciones)));
        Assert.Matches("(?s)Host.*READY.*Ana.*2 bruisers.*WAITING", Says);
        CanBeRead();

        Press(1, GamepadButton.DpadRight, GamepadButton.DpadRight, A);
        Heard(() => ana.Read().Ended);
        Frames(2);
        Assert.Equal((false, false, "Cups"), (stand.KZTienePunto(24), KZMenuRed.PanelShown, Selected));
    }

    [Fact]
    public void A_joiner_shows_the_hosts_choice_cannot_start_and_is_told_when_the_room_closes()
    {
        AtTitle();
        Push("Online");
        var host = Knock().Send(RoomProtocol.SetUp(new((int)GameModeEnum.Football, "Pitch", 6)), RoomOf(Ready));
        Heard(static () => Room.MiGrupo == 1);
        UntilPage("Local");
        Press(1, A, A);
        Assert.Equal((GameModeEnum.Football, 6, 2), (Modes.CurrentGamemode, Modes.winsSetup.CurrentValue, Players.MaxTeam));
        Assert.False(Counting || Modes.IsInteractable || Button("Cups") != null);
        Assert.Contains("Only the host can start", Says);
        Assert.Contains("MINUTES:</color> 6", Says);
        Seconds(0.3);
        Heard(() => RoomProtocol.ReadBruisers(host.Last(MsgBrutas) ?? [0]) is [{ Ready: true }]);

        host.Dispose();
        Heard(static () => Says.Contains("ROOM CLOSED") && Says.Contains("Lost connection"));
        Push("salir_sala");
        Assert.Equal((false, true), (KZMenuRed.PanelShown, Modes.IsInteractable));
    }

    [Fact]
    public void A_cup_is_told_to_the_room_like_a_set_up_until_its_start_is_called_off()
    {
        Host();
        var ana = Member("Ana", Ready);
        Choose(GameModeEnum.KingOfTheHill);
        Shows(new((int)GameModeEnum.KingOfTheHill, MenuHandlerMaps.Random, 30), "POINTS");
        Press(1, GamepadButton.DpadRight, A, GamepadButton.DpadRight, GamepadButton.DpadDown, A);
        Shows(new((int)GameModeEnum.Football, "Pitch", 2), "MINUTES");
        Press(1, B);
        Shows(new((int)GameModeEnum.KingOfTheHill, MenuHandlerMaps.Random, 30), "POINTS");

        void Shows(RoomProtocol.Options options, string title)
        {
            Pass(1);
            Assert.Equal(options, RoomProtocol.ReadSetUp(ana.Last(MsgOpciones)));
            Assert.Contains($"{title}:</color> {options.Wins}", Says);
        }
    }

    [Fact]
    public void A_colour_that_somebody_in_the_room_wears_is_taken_and_the_machine_that_came_first_keeps_it()
    {
        Host();
        var player = Players.PlayerInfo[1];
        var colour = player.ColourIndex;
        Member("Ana", new Bruta(2, colour, 0, null), new Bruta(2, colour + 1, 0, null));
        Assert.Equal(colour, player.ColourIndex);
        Press(1, B, GamepadButton.RightShoulder);
        Assert.Equal(colour + 2, player.ColourIndex);

        Room.Salir(limpiarEstado: true);
        colour = player.ColourIndex;
        var host = Knock();
        for (var changes = 0; changes < 3; changes++)
        {
            host.Send(RoomOf(new Bruta(2, colour, 0, null)));
            Heard(() => player.ColourIndex != colour);
            colour = player.ColourIndex;
        }
    }

    [Fact]
    public void The_start_is_tested_before_the_countdown_and_at_zero_and_then_the_doors_are_closed()
    {
        Host();
        using (Member("Ana"))
        {
            Press(1, A);
            Assert.Equal((false, true), (Counting, Says.Contains("Ana is not ready yet.")));
        }
        Heard(static () => Names == "Host");
        var bob = Member("Bob", [.. Enumerable.Repeat(Ready, 7)]);

        Press(1, A);
        using (Member("Ninth", Ready)) Refused("9 bruisers in the room; the maximum is 8.");
        Heard(static () => Names == "Host Bob");
        Press(1, A);
        using (new UdpClient(new IPEndPoint(IPAddress.Loopback, Room.Puerto))) Refused("Could not open the room");

        Press(1, A);
        Until(static () => !LoadScreen.IsClear);
        var late = Stranger().Enter("Late", Ready);
        Heard(() => late.Last(MsgExpulsar) is not null);
        Until(static () => Wire.NetworkServer.active);
        Heard(() => bob.Last(MsgEmpezar) is not null);
        Assert.Equal((KZConexionDirecta.Puerto, 8), RoomProtocol.ReadStart(bob.Last(MsgEmpezar)));
        bob.Dispose();
        Seconds(1.6);
        Assert.False(Activa);

        void Refused(string notice)
        {
            Assert.True(Counting);
            Until(static () => !Counting, 5);
            Frames(2);
            Assert.Contains(notice, Says);
            bob.Send(RoomProtocol.Frame(77, static _ => { }));
            Assert.True(EsAnfitrion && LoadScreen.IsClear && Selected == StartGameCountdown.StartButtonName);
        }
    }

    [Theory]
    [InlineData(6)]
    [InlineData(null)]
    public void The_room_stays_open_until_a_member_has_heard_of_the_match_but_not_for_one_that_never_leaves(int? silent)
    {
        Host();
        var member = Member("Bob", Ready);
        Press(1, A);
        Until(static () => Wire.NetworkServer.active);
        Pass(silent ?? 14);
        Assert.False(member.Read().Ended);
        if (silent is null) Pass(2);
        else member.Socket.Shutdown(SocketShutdown.Both);
        Heard(() => !Activa && member.Read().Ended);
    }

    [Fact]
    public void Who_dies_on_the_way_into_the_match_is_named_to_those_who_wait_for_it()
    {
        Host();
        Member("Bob", Ready);
        Press(1, A);
        Until(static () => Wire.NetworkServer.active);
        var says = LoadScreen.LoadingScreen!._loadingText!;
        Seconds(5);
        Assert.Equal("", says.Text);
        Seconds(5);
        Assert.Equal("Waiting for Bob...", says.Text);
    }

    [Theory]
    [InlineData(GameModeEnum.Melee, false)]
    [InlineData(GameModeEnum.Football, true)]
    public void A_host_whom_everybody_leaves_during_the_countdown_starts_only_what_can_be_played_alone(GameModeEnum mode, bool starts)
    {
        Host();
        using (Member("Ana", Ready))
        {
            Choose(mode);
            Press(1, A);
            Assert.True(Counting);
        }
        Heard(static () => Names == "Host");
        Seconds(4.5);
        Assert.Equal((starts, !starts, true), (!LoadScreen.IsClear, Says.Contains("Nobody else is in the room yet."), EsAnfitrion));
    }

    [Theory]
    [InlineData(PlayListType.Survival, false)]
    [InlineData(PlayListType.Football, true)]
    [InlineData(PlayListType.Waves, true)]
    public void Who_is_alone_in_a_room_is_told_so_and_starts_only_cups_that_can_be_played_alone(PlayListType kind, bool starts)
    {
        Host();
        Assert.DoesNotContain(Find.All<LocalisedText>(), static text => text.Code == "MENU_START_ALONE");
        Press(1, A);
        Assert.Equal((false, true), (Counting, Says.Contains("Nobody else is in the room yet.")));
        Seconds(7);
        Press(1, GamepadButton.DpadRight, A);
        for (var steps = (int)kind; steps > 0; steps--) Press(1, GamepadButton.DpadRight);
        Press(1, GamepadButton.DpadDown, A);
        Assert.Equal((starts, !starts), (Counting, Says.Contains("Nobody else is in the room yet.")));
        Seconds(4.5);
        Assert.Equal(starts, !LoadScreen.IsClear);
    }

    [Theory]
    [InlineData(28, 3)]
    [InlineData(29, 4)]
    public void A_phone_holds_its_radio_while_it_searches_and_while_it_is_in_a_room(int level, int mode)
    {
        Restart("-mobile");
        StandInDevice.Facts = new DeviceFacts { SystemLevel = level };
        KZDescubrimientoLan.Instancia.EmpezarEscucha();
        Room.Hospedar(KZConexionDirecta.Puerto);
        Frames(2);
        Assert.Equal([("KZSalaLan", null, true), ("KZPartidaLan", mode, true)], StandInDevice.Locks.Select(static one => (one.Tag, one.Mode, one.Held)));
        StandInDevice.Pause(true);
        Frames(1);
        Assert.DoesNotContain(StandInDevice.Locks, static one => one.Held);
        StandInDevice.Pause(false);
        Room.Salir(limpiarEstado: true);
        Frames(1);
        Assert.Equal([true, false], StandInDevice.Locks.Select(static one => one.Held));
    }
}
