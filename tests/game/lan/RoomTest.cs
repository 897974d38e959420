using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Runtime.CompilerServices;
using KZ.Online;
using KZ.Show;
using Tests.game.menus;
using static KZ.Online.KZSalaRed;

namespace Tests.game.lan;

/// <summary>The whole game in a room, with bare sockets for the other machines.</summary>
public abstract class RoomTest : LocalTest
{
    readonly List<IDisposable> opened = [];
    readonly List<(BarePeer Peer, byte[] Frame)> talking = [];

    protected static KZSalaRed Room => Instancia;
    protected static Bruta Ready => new(2, 3, 1, null);
    protected static string Names => string.Join(' ', Room.Miembros.Select(static member => member.nombre));

    /// <summary>All that the screen or the panel says.</summary>
    protected static string Says => string.Join('\n', KZMenuRed.Instancia.GetAllInChildren<Label>().Select(static label => label.Text));

    protected static Button? Button(string name) => Find.All<Button>().Find(button => button.Name == name);

    /// <summary>Waits for the sockets' threads. The frames are so short that no limit in the game's time runs out meanwhile.</summary>
    protected static void Heard(Func<bool> holds, [CallerArgumentExpression(nameof(holds))] string what = "")
    {
        for (var began = Stopwatch.GetTimestamp(); !holds(); Thread.Sleep(1))
        {
            Assert.True(Stopwatch.GetElapsedTime(began).TotalSeconds < 10, $"Never: {what}");
            Engine.Frame(0.0002);
        }
    }

    protected void Push(string button)
    {
        Button(button)!.Select();
        Press(1, A);
    }

    /// <summary>Pad 1 has made a room, and is ready in it.</summary>
    protected void Host()
    {
        AtTitle();
        Nombre = "Host";
        Push("Online");
        Press(1, A);
        UntilPage("Local");
        Press(1, A);
    }

    protected T Kept<T>(T thing) where T : IDisposable
    {
        opened.Add(thing);
        return thing;
    }

    protected BarePeer Stranger(int receiveBuffer = 0) => Kept(BarePeer.Connect(Room.Puerto, receiveBuffer));

    /// <summary>Lets a member in that keeps talking through <see cref="Pass"/>.</summary>
    protected BarePeer Member(string name, params Bruta[] bruisers)
    {
        var peer = Stranger().Enter(name, bruisers);
        Heard(() => Room.Miembros.Exists(member => member.nombre == name && member.brutas.Count == bruisers.Length));
        talking.Add((peer, RoomProtocol.Bruisers(bruisers)));
        return peer;
    }

    /// <summary>Connects to a bare host, which has the hello and has not answered yet.</summary>
    protected BarePeer Knock()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        Room.Conectar("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port);
        var host = Kept(new BarePeer(listener.AcceptSocket()));
        Heard(() => host.Last(MsgHola) is not null);
        return host;
    }

    protected static byte[] RoomOf(params Bruta[] hosts)
    {
        var members = RoomProtocol.Members([new Miembro { nombre = "Ana", brutas = [.. hosts] }, new Miembro { grupo = 1, nombre = "Me" }]);
        return [.. RoomProtocol.RoomHead(1, members), .. members];
    }

    /// <summary>Lets seconds of the game pass, in each of which every honest member is heard.</summary>
    protected void Pass(int seconds)
    {
        for (; seconds > 0; seconds--)
        {
            foreach (var (peer, frame) in talking)
            {
                var before = peer.Read().Frames.Count;
                peer.Send(frame);
                Heard(() => peer.Read().Ended || peer.Frames.Count > before || Wire.NetworkServer.active);
            }
            Frames(10, 0.1);
        }
    }

    public override void Dispose()
    {
        opened.ForEach(static thing => thing.Dispose());
        base.Dispose();
    }
}
