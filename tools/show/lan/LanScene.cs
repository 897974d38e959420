/*
 * Brings the menu to the page named by -page and fills it with made-up company. Way presses its
 * way to the page, then Rooms, Host or Joiner supplies the other side through BarePeer, by
 * announcements or by real connections over loopback. Keep repeats what the peers say, and Until
 * hands frames back to the caller until the game has taken it in.
 */
using System.Net;
using System.Net.Sockets;
using KZ.Gamemodes;
using KZ.Online;
using static KZ.Online.KZSalaRed;

namespace KZ.Show;

/// <summary>The screens of rooms, with made-up rooms and members that speak over loopback.</summary>
public sealed class LanScene : TitleScene
{
    /// <summary>
    /// Limits -members: Rooms names one for each member, up to 7, while Host and Joiner name all
    /// but one, up to 8.
    /// </summary>
    static readonly string[] Names = ["Ana", "Bartholomew the Bold", "ゆき", "Dodo", "<b>Eve</b>", "Finn", "Gus"];

    public override string Name => "lan";

    public override string Shows =>
        "rooms: -page Main|Costumes|Settings|Credits|Rooms|Address|Keys|Local|Joiner|Closed, -members N (for Rooms: how many are found), -language CODE";

    static int Members => int.Parse(Option("-members", "2"));

    static void Click(string button) => Find.ByName(button)!.Get<Button>()!.Clicked.Raise();

    /// <summary>
    /// Varies with the number: the first value is 1 for 1, 4 and 7 and otherwise 2, and the
    /// costumes are 1, 4, 7 and so on.
    /// </summary>
    static Bruta Bruiser(int number) => new((byte)(number % 3 == 1 ? 1 : 2), number + 2, number, Instancia.TrajeSerializado(3 * number + 1));

    /// <summary>The others keep talking for as long as the scene is looked at.</summary>
    static void Keep(Action talking) => Instancia.Repeat(talking, 0, 0.5f);

    /// <summary>
    /// The short sleep after each frame gives the sockets real time to deliver, however fast the
    /// frames are run.
    /// </summary>
    static IEnumerable<bool> Until(Func<bool> holds)
    {
        for (; !holds(); Thread.Sleep(2)) yield return false;
    }

    protected override IEnumerable<bool> Way()
    {
        Nombre = "Mia";
        var page = Option("-page", "Local");
        // On these pages of a host only a strip tells of its room.
        var elsewhere = page is "Costumes" or "Settings" or "Credits";
        if (elsewhere) Instancia.Hospedar(KZConexionDirecta.Puerto);
        if (page == "Main") yield break;
        Find.ByName(elsewhere ? page : "Online")!.Get<Button>()!.Select();
        foreach (var frame in Press(Pads[0], GamepadButton.South)) yield return frame;
        if (elsewhere) yield break;
        // A page that isn't named here, such as a misspelt one, ends up as Joiner.
        var way = page switch
        {
            "Rooms" => Rooms(),
            "Address" or "Keys" => Address(keys: page == "Keys"),
            "Local" => Host(),
            _ => Joiner(closed: page == "Closed"),
        };
        foreach (var frame in way) yield return frame;
    }

    static IEnumerable<bool> Rooms()
    {
        Keep(static () =>
        {
            // Some rooms differ on purpose: number 1 is a "Tablet", number 2 has 8 where the
            // others repeat 2 * i + 1, and number 3 announces another version.
            for (var i = 0; i < Members; i++)
                BarePeer.Announce(KZDescubrimientoLan.Announcement(
                    KZDescubrimientoLan.VersionRed + (i == 3 ? 1 : 0), 6000 + i, 2 * i + 1, i == 2 ? 8 : 2 * i + 1, i == 1 ? "Tablet" : "PC", Names[i]));
        });
        return Until(static () => KZDescubrimientoLan.Instancia.Salas.Count == Members);
    }

    IEnumerable<bool> Address(bool keys)
    {
        Click("por_ip");
        if (!keys) return [];
        Find.First<InputField>()!.Select();
        return Press(Pads[0], GamepadButton.South);
    }

    IEnumerable<bool> Host()
    {
        Click("crear");
        // ToList makes the connections now and just once; a lazy sequence would connect anew each
        // time it was gone through. One peer fewer than Members, since this machine is a member
        // itself.
        var peers = Enumerable.Range(0, Members - 1).Select(static i => BarePeer.Connect(Instancia.Puerto).Enter(Names[i])).ToList();
        Keep(() =>
        {
            for (var i = 0; i < peers.Count; i++) peers[i].Read().Send(RoomProtocol.Bruisers([Bruiser(i)]));
        });
        return Until(static () => Instancia.TotalBrutas == Members && Takes("Local")).Concat(Press(Pads[0], GamepadButton.South));
    }

    /// <summary>
    /// Plays the host to this machine's guest. Port 0 lets the system choose a free port, which is
    /// read back for Conectar, and the listener must be listening before that call.
    /// </summary>
    IEnumerable<bool> Joiner(bool closed)
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        Instancia.Conectar("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port);
        var host = new BarePeer(listener.AcceptSocket());
        var members = RoomProtocol.Members(
            [.. Enumerable.Range(0, Members - 1).Select(static i => new Miembro { grupo = i, nombre = Names[i], brutas = [Bruiser(i)] })]);
        Keep(() => host.Read().Send(RoomProtocol.SetUp(new((int)GameModeEnum.Football, "Pitch", 4)), RoomProtocol.RoomHead(9, members), members));
        foreach (var frame in Until(static () => Takes("Local")).Concat(Press(Pads[0], GamepadButton.South))) yield return frame;
        if (!closed) yield break;
        // Closing the sending half tells the guest that the host has finished; the scene then
        // waits until the room is no longer active.
        host.Socket.Shutdown(SocketShutdown.Send);
        foreach (var frame in Until(static () => !Activa)) yield return frame;
    }
}
