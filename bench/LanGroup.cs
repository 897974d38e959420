/*
 * Runs four measurements one after another, of which the first three use the engine of this
 * process. CostOfGuests starts and closes that engine by itself, so it comes before the headless
 * session in which Strangers and Leftovers host rooms through Room. FullRoom comes last, with the
 * engine closed: it puts eight members and a ninth onlooker on a MadeUpNetwork and follows them
 * through the events they tell.
 */
using System.Diagnostics;
using KZ.App;
using KZ.Online;
using KZ.Show;

namespace Bench;

/// <summary>A full room on hosts of its own with 5 % loss; what strangers cost a host; and what rooms leave behind.</summary>
public sealed partial class LanGroup : Group
{
    const int Machines = 8, Matches = 3, Rooms = 20;

    /// <summary>How often a machine looks for the room, and the seconds in which all but one of them must find it.</summary>
    const int Looks = 20, LongestLook = 3;

    public override string Name => "lan";

    static KZSalaRed Room => KZSalaRed.Instancia;

    public override void Run()
    {
        CostOfGuests();
        Engine.Start(GameStart.Options(Arguments("-headless")));
        GameStart.StepUntil(static () => GameStart.Done);
        KZMenuRed.Abrir(KZ.Offline.KZOfflineMode.BotonOnline);
        KZMenuRed.Instancia.Mostrar(KZMenuRed.Pantalla.Cerrada);
        Strangers();
        Leftovers();
        Engine.Close();
        if (MadeUpNetwork.Obstacle is { } obstacle) Console.WriteLine($"The full room is left out. {obstacle}");
        else FullRoom();
    }

    void FullRoom()
    {
        using var network = new MadeUpNetwork();
        var host = network.Add(deaf: false, "-members", $"{Machines}", "-matches", $"{Matches}", "-linger", "60");
        host.Await("ready");
        MadeUpNetwork.Machine[] guests = [.. Enumerable.Range(1, Machines - 1).Select(_ => network.Add(deaf: false))];
        host.Await("full", seconds: 300);
        // Comes only once the room is full, so it stays outside and makes up the looks: seven
        // guests look once each and the ninth 13 times, 20 in all.
        var ninth = network.Add(deaf: false, "-looks", $"{Looks - guests.Length}");
        ninth.Await("FULL");
        List<double> looks = [.. guests.Select(static guest => Listed(guest, 1)), .. Enumerable.Range(1, Looks - guests.Length).Select(look => Listed(ninth, look))];
        Figure($"looks of {Looks} that list the room within {LongestLook} s", looks.Count(static seconds => seconds <= LongestLook), "", least: Looks - 1);
        Figure("slowest to list the room", looks.Max(), "s");
        var closed = host.Await("hosting");
        Figure("room gone after the start", (ninth.Await("gone") - closed).TotalSeconds, "s", 5);
        network.PullCable(ninth);

        // The room was full once before the first match and should be so again after each of the
        // three, hence the fourth time.
        host.Await("full", times: Matches + 1, seconds: 900);
        var winners = host.Events.Where(static told => told.StartsWith("winner")).ToList();
        Figure("matches after which all were back", winners.Count, "", least: Matches);
        // SequenceEqual compares the winner lines by text, order and number, so a guest that
        // missed one match counts as different. The ninth took no part and is not compared.
        Figure("machines with other scores", guests.Count(guest => !guest.Events.Where(static told => told.StartsWith("winner")).SequenceEqual(winners)), "", 0);
        Figure("error lines", guests.Append(host).Append(ninth).Sum(static machine => machine.Events.Count(static told => told.StartsWith("Error"))), "", 0);

        // The later event is awaited first, so the difference rests on Await giving the time of
        // the event and not that of its own return.
        static double Listed(MadeUpNetwork.Machine machine, int look) =>
            (machine.Await("listed", look) - machine.Await("searching", look)).TotalSeconds;
    }

    /// <summary>
    /// The quiet room is measured first, and the longest frame with a stranger is divided by it, so
    /// the bound of 10 depends less on the speed of the machine.
    /// </summary>
    void Strangers()
    {
        KZSalaRed.Bruta[] heavy = [.. Enumerable.Repeat(new KZSalaRed.Bruta(2, 1, 0, new byte[RoomProtocol.LongestCostume]), 200)];
        var (small, huge) = (RoomProtocol.Bruisers(heavy[..1]), RoomProtocol.Bruisers(heavy));
        var quiet = LongestFrame(static _ => { });
        Stranger("that floods and does not read", peer => peer.Send([.. Enumerable.Repeat(small, 20)]));
        Stranger("with huge lists", peer => peer.Send(huge));
        Stranger("that sends rubbish", static peer => peer.Send([.. Enumerable.Repeat<byte[]>([2, 0, 0, 0, 2, 255], 50)]));
        Stranger("that connects again and again", static _ => BarePeer.Connect(Room.Puerto).Dispose());

        void Stranger(string who, Action<BarePeer> act) => Figure($"longest frame with a stranger {who}", LongestFrame(act) / quiet, "x quiet", 10);
    }

    /// <summary>The least of three tries, so that it is not the machine's other work that is measured.</summary>
    static double LongestFrame(Action<BarePeer> act) => Enumerable.Range(0, 3).Min(_ =>
    {
        Room.Hospedar(KZConexionDirecta.Puerto);
        using var peer = BarePeer.Connect(Room.Puerto).Enter("Eve", [.. Enumerable.Repeat(new KZSalaRed.Bruta(2, 1, 0, null), 8)]);
        // Of 150 frames the first 30 are dropped as warm-up, and the longest of the other 120
        // counts. What the stranger does and the 2 ms for the sockets stay outside the timed span.
        return Enumerable.Range(0, 150).Select(_ =>
        {
            act(peer);
            Thread.Sleep(2);
            var began = Stopwatch.GetTimestamp();
            Engine.Frame(Clock.Step);
            return Stopwatch.GetElapsedTime(began).TotalSeconds;
        }).ToList().Skip(30).Max();
    });

    void Leftovers()
    {
        // The first room also leaves what is made once and kept, so it serves as the baseline to
        // which 19 more must add nothing.
        var (first, last) = (After(1), After(Rooms - 1));
        Figure("more threads after twenty rooms", last.Threads - first.Threads, "", 0);
        Figure("more handles after twenty rooms", last.Handles - first.Handles, "", 0);

        static (int Threads, int Handles) After(int rooms)
        {
            for (var room = 0; room < rooms; room++)
            {
                Room.Hospedar(KZConexionDirecta.Puerto);
                using var peer = BarePeer.Connect(Room.Puerto).Enter("Ana");
                for (; Room.Miembros.Count < 2; Thread.Sleep(1)) Engine.Frame(0.001);
                Room.Salir(limpiarEstado: true);
                Engine.Frame(Clock.Step);
            }
            Thread.Sleep(500);
            // A new Process is taken for each count, because an instance keeps the figures it has
            // once read. The half second before gives ending threads time to go.
            using var process = Process.GetCurrentProcess();
            return (process.Threads.Count, process.HandleCount);
        }
    }
}
