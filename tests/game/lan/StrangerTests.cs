using System.Text;
using KZ.Online;
using KZ.Show;
using static KZ.Online.KZSalaRed;

namespace Tests.game.lan;

/// <summary>Strangers may send anything: the game goes on, and so does the room for honest machines.</summary>
public sealed class StrangerTests : RoomTest
{
    static byte[] Frame(byte type, string hex) => RoomProtocol.Frame(type, writer => writer.Write(Convert.FromHexString(hex)));

    static string? Refusal(BarePeer peer)
    {
        Heard(() => peer.Read().Frames.Count > 0);
        return peer.Last(MsgExpulsar) is { } reason ? Encoding.UTF8.GetString(reason).Trim('\u0001', '\u0002') : null;
    }

    [Fact]
    public void Only_the_same_version_and_the_first_29_who_say_hello_are_admitted()
    {
        Host();
        for (var scan = 0; scan < 30; scan++) Stranger().Dispose();
        (double Off, string? Refusal)[] table = [(1e-10, null), (1e-8, "version"), (double.NaN, "version")];
        foreach (var (off, refusal) in table)
            Assert.Equal(refusal, Refusal(Stranger().Send(RoomProtocol.Hello(KZDescubrimientoLan.VersionRed + off, "Eve"))));
        for (var group = 2; group <= 30; group++)
        {
            using var peer = Stranger().Enter("Eve");
            Assert.Equal(group < 30 ? null : "sala_llena", Refusal(peer));
        }
    }

    [Fact]
    public void A_match_keeps_the_members_seats_for_their_addresses()
    {
        Host();
        Member("Ana", Ready, Ready);
        KZConexionDirecta.PrepararAnfitrion();
        Assert.Equal([1, 2, 3], new[] { "127.0.0.1", "localhost", "127.0.0.2" }.Select(KZConexionDirecta.SeatsReservedForOthers));
    }

    [Fact]
    public void Who_is_expelled_silent_or_trickling_is_closed_in_time_and_one_long_frame_drops_nobody()
    {
        Host();
        var honest = Member("Ana", Ready);
        var (expelled, silent) = (Stranger().Send(RoomProtocol.Hello(99, "Old")), Stranger());
        var trickling = Stranger().Enter("Slow").Send([0, 0, 0x10, 0, MsgBrutas]);
        Heard(() => Names == "Host Ana Slow" && expelled.Read().Frames.Count > 0);

        Pass(2);
        Heard(() => expelled.Read().Ended);
        Pass(7);
        Assert.False(silent.Read().Ended);
        Pass(2);
        Heard(() => silent.Read().Ended);
        trickling.Send([1, 2, 3]);
        Pass(3);
        Assert.Equal("Host Ana Slow", Names);
        Pass(2);
        Assert.Equal("Host Ana", Names);
        Assert.Empty(silent.Frames);

        honest.Send(RoomProtocol.Bruisers([Ready]));
        SpinWait.SpinUntil(static () => Room.Unhandled > 0, 5000);
        Engine.Frame(20);
        Assert.Equal("Host Ana", Names);
    }

    [Fact]
    public void Who_stops_reading_holds_nothing_up_and_is_dropped()
    {
        Host();
        var heavy = Enumerable.Repeat(Ready with { traje = new byte[RoomProtocol.LongestCostume] }, MaxBrutas).ToArray();
        var honest = Member("Ana", Ready);
        var deaf = Stranger(receiveBuffer: 1024).Enter("Deaf", heavy);
        // Each list is answered with 32 KB, and loopback swallows some megabytes.
        for (var lists = 0; lists < 400; lists++)
        {
            var before = honest.Read().Frames.Count;
            deaf.Send(RoomProtocol.Bruisers(heavy));
            Heard(() => honest.Read().Frames.Count > before);
        }
        Assert.Equal("Host Ana Deaf", Names);
        Pass(6);
        Assert.Equal("Host Ana", Names);
    }

    [Fact]
    public void A_flood_waits_in_its_own_socket_and_a_crowd_finds_64_places()
    {
        Host();
        var flood = Member("Flood");
        flood.Send([.. Enumerable.Repeat(RoomProtocol.Bruisers([Ready]), 1000).SelectMany(static frame => frame)]);
        Assert.True(SpinWait.SpinUntil(static () => Room.Unhandled >= 32, 5000));
        Assert.False(SpinWait.SpinUntil(static () => Room.Unhandled > 32, 100));

        var crowd = Enumerable.Range(0, 66).Select(_ => Stranger()).ToList();
        Heard(() => crowd[^1].Read().Ended);
        Assert.Equal(63, crowd.Count(static peer => !peer.Read().Ended));

        Kept(BarePeer.Connect(Room.Puerto, address: "127.0.0.2")).Enter("Ana");
        Heard(() => Names == "Host Flood Ana" && crowd[0].Read().Ended);
        Assert.Equal(62, crowd.Count(static peer => !peer.Read().Ended));
    }

    [Fact]
    public void What_is_spoilt_is_dropped_and_what_is_too_large_is_cut()
    {
        Host();
        var honest = Member("Ana", Ready);
        var eve = Stranger().Enter("<size=900>\n" + new string('e', 500));
        var odd = new Bruta(7, int.MaxValue, -5, [0xFF, 0xFF, 0xFF]);
        eve.Send(Frame(MsgBrutas, "FF"), Frame(MsgBrutas, "01020000000000000000FFFFFF7F"), Frame(MsgHola, ""), Frame(77, "00"), Frame(MsgEmpezar, ""));
        eve.Send(RoomProtocol.Bruisers([odd, .. Enumerable.Repeat(Ready with { traje = new byte[4097] }, 200)]));
        Heard(static () => Room.TotalBrutas == 10);
        Pass(1);

        var seen = RoomProtocol.ReadRoom(honest.Last(MsgSala)).Members[2];
        Assert.Equal((64, 8, 1), (seen.nombre.Length, seen.brutas.Count, seen.brutas.Count(static bruiser => bruiser.traje is not null)));
        Assert.Single(Complaints, static line => line.Contains("descartado"));
        Assert.Contains(KZMenuRed.Instancia.GetAllInChildren<Label>().SelectMany(static label => label.Lines), static line => line.Contains("size=900>eeee"));

        eve.Send([1, 0, 0x10, 0]);
        Heard(() => eve.Read().Ended && Names == "Host Ana");
    }

    [Fact]
    public void A_joiner_ignores_a_hosts_nonsense_and_gives_up_on_a_silent_one()
    {
        AtTitle();
        Push("Online");
        var host = Knock();
        host.Send(Frame(MsgHola, ""), RoomProtocol.SetUp(new(3, "Arena", 1)), RoomProtocol.Start(0, 2), RoomProtocol.Start(65_536, 2));
        host.Send(Frame(MsgSala, "01000000FF"), RoomOf(Ready));
        Heard(static () => Room.MiGrupo == 1);
        UntilPage("Local");
        Assert.Equal((KZ.Gamemodes.GameModeEnum.Melee, false), (Modes.CurrentGamemode, KZConexionDirecta.ClienteEnRed));
        Assert.Single(host.Read().Frames, static frame => frame.Type == MsgHola);

        Seconds(15);
        Assert.Equal((false, "Lost connection to the host."), (Activa, Room.Estado));
        Knock().Send(RoomProtocol.Expel("<b>\n" + new string('x', 100_000)));
        Heard(static () => !Activa);
        Assert.Equal("<b>" + new string('x', 197), Room.Estado);
    }

    [Fact]
    public void A_connection_that_was_given_up_says_nothing_in_the_next_room()
    {
        AtTitle();
        var old = Knock();
        old.Send(RoomProtocol.Expel("Gone"));
        SpinWait.SpinUntil(static () => Room.Unhandled > 0, 5000);
        Knock().Send(RoomOf());
        Heard(() => Room.MiGrupo == 1 && old.Read().Ended);
        Assert.True(EsCliente);
    }

    [Fact]
    public void Forged_announcements_fill_no_more_than_64_places_and_expire()
    {
        AtTitle();
        Push("Online");
        var finder = KZDescubrimientoLan.Instancia;
        for (var room = 0; room < 64; room++)
        {
            Announce(machine: 1 + room / 4, port: 1 + room % 4);
            Heard(() => finder.Salas.Count == room + 1);
            // No machine has more than four.
            if (room % 4 == 3) Announce(machine: 1 + room / 4, port: 5);
        }
        Announce(machine: 17, port: 1);
        Announce(machine: 16, port: 4, "Ana");
        Heard(() => finder.Salas[0].nombre == "Ana");
        Seconds(3.5);
        Assert.Equal((64, 4), (finder.Salas.Count, Find.All<Button>().Count(static button => button.Name == "Sala")));
        Seconds(0.6);
        Assert.Empty(finder.Salas);

        static void Announce(int machine, int port, string name = "Eve") =>
            BarePeer.Announce(KZDescubrimientoLan.Announcement(1, port, 1, 1, "PC", name), $"127.0.0.{machine}");
    }
}
