/*
 * Runs whole sessions between a host in this process and a guest in another, and compares what the
 * two have seen. A test launches the host, starts the guest with Join, in either order, and drives
 * both through Live until a condition holds or time runs out. The guest reports events and lines
 * of text, which are checked against the host's model, its recording or an expected order of
 * events. The helpers share the port and the joined guest, which Dispose ends.
 */
using System.Net;
using System.Net.Sockets;
using System.Runtime.CompilerServices;
using KZ.Content;
using KZ.Core;
using KZ.Networking.Objects;
using KZ.Show;
using KZ.Tour;
using Skein.Components.Server;
using Skein.Config;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Wire;

namespace Tests.game.net;

/// <summary>A host and a remote client, each a process of its own.</summary>
public sealed class TwoMachineTests : NetTest
{
    /// <summary>
    /// xUnit builds the class anew for each test, so each one gets a port of its own.
    /// </summary>
    readonly int port = RawPeer.FreePort();
    /// <summary>
    /// Set by Join and null until then. Live uses it to drive the guest and to list its events when
    /// time runs out.
    /// </summary>
    Guest? joined;

    [Fact]
    public void A_remote_client_sees_everybody_move_as_on_the_host_and_rest_where_they_rest()
    {
        var host = new GameObject("Host").Add<NetTrialHost>(trial => trial.Port = port);
        var guest = Join("-loss", "5", "-latency", $"{80 / Guest.Speed}");
        Live(() => guest.Ended);
        Assert.Equal(["the cube counts", "end"], guest.Events[^2..]);
        var (here, there) = (host.Recording!, PoseRecording.Load(guest.Recording));
        Assert.Equal(here.Names, there.Names);
        // Two lists can agree and both be short, so the count is checked too: 20 names for each
        // bruiser and one for each crate.
        Assert.Equal(NetTrial.Bruisers * 20 + NetTrial.Crates, here.Names.Count);
        var comparison = new PoseComparison(here, there);
        // Lag has a lower bound as well: a guest with no delay would show that the latency had no
        // effect.
        Assert.True(comparison is { Lag: > 0.1 and < 0.3, LimbError: < 0.15, LongestStop: < 0.25 }, $"{comparison}");
        // More than 10 have to rest, or the limits for resting things would be judged on next to
        // nothing.
        Assert.True(comparison is { Resting: > 10, RestDistance: < 0.05f, RestAngle: < 2, EndDistance: < 0.15f }, $"{comparison}");
    }

    [Fact]
    public void Who_joins_in_the_middle_of_changes_has_the_same_model_when_they_end()
    {
        Host();
        var dice = new Dice(3);
        var guest = Join("-latency", "10", "-loss", "3");
        var until = double.PositiveInfinity;
        // Makes ten changes in each pass, from before the guest has caught up until a second after
        // it. Infinity marks that the catch-up hasn't been heard of, so the deadline is set once.
        Live(() =>
        {
            if (double.IsInfinity(until) && guest.Events.Contains("OnModelCatchupComplete")) until = Clock.RealNow + 1;
            for (var i = 0; i < 10; i++) Change(dice);
            return Clock.RealNow > until;
        });
        // Comes after all the random changes, and the dump is taken after it, so the dump shows
        // the state in which the guest should end.
        Model.SetItem(NetTrial.StateKey, new NetString(NetTrial.End));
        var here = Shared(Model.ToString());
        Live(() => guest.Ended);
        // Guards the comparison below, since two empty lists would be equal as well.
        Assert.Contains(here, static entry => entry.Contains("KEY_3"));
        Assert.Contains("member 1", guest.Events);
        Assert.Equal(here, Shared(string.Join('\n', guest.Lines)));
    }

    [Fact]
    public void A_client_hears_of_its_session_in_order_and_comes_back_to_the_next_one()
    {
        new KZ.Content.StageRow(NetTrial.Scene, static () => { }).Register();
        string[] joining = ["OnClientPreLoad", "OnClientStarted", "OnClientConnected"];
        var models = new List<WeakReference>();
        // The guest starts before there is a host and has to wait for the first session.
        var guest = Join("-again", "1");
        var (subscribers, sockets) = (0, 0);
        for (var session = 0; session < 10; session++) Play(session);
        Frames(10);
        // A model must exist after the last StopHost, while those of all ten sessions must be
        // gone, so it has to be a new one.
        Assert.NotNull(Global.Instance.Model);
        GC.Collect();
        // Objects with finalizers outlive the first collection. Once these have run, the second
        // frees what they still held.
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.DoesNotContain(models, static model => model.IsAlive);

        // In a call of its own, so that no leftover on the stack keeps a model.
        [MethodImpl(MethodImplOptions.NoInlining)]
        void Play(int session)
        {
            // From the second session on, the new events begin with the five of leaving the last
            // one. So the first session reports 5 events, 3 for joining and 2 for loading, and a
            // later one 10.
            var before = guest.Events.Length;
            Host();
            models.Add(new WeakReference(Model));
            Manager.Get<NetServerSceneManager>()!.ChangeScene(NetTrial.Scene);
            // Looks only at the new events, as the same scene has been reported in earlier
            // sessions.
            Live(() => Remote is { isReady: true } && guest.Events.AsSpan(before).Contains($"OnNetworkSceneLoaded {NetTrial.Scene}"));
            var heard = guest.Events[before..];
            Assert.Equal(session == 0 ? joining : [.. Leaving("DISCONNECT_DEFAULT"), .. joining], heard[..^2]);
            Assert.Equal(["OnModelCatchupComplete", $"OnNetworkSceneLoaded {NetTrial.Scene}"], heard[^2..]);
            // The first session sets the level that the later ones must match, so a subscription
            // or socket left behind shows as a rise.
            if (session == 0) (subscribers, sockets) = (Subscribers(), Sockets());
            Assert.Equal((subscribers, sockets), (Subscribers(), Sockets()));
            Assert.Single(Global.Instance.GetAllInChildren<NetModel>());
            Assert.Single(Global.Instance.GetAllInChildren<Skein.NetworkManager>());
            Assert.Single(Global.Instance.GetAllInChildren<Skein.Model.Registration.SkeinRegistrar>());
            Manager.StopHost();
        }
    }

    [Fact]
    public void A_client_without_a_window_shows_its_own_password_and_hears_why_it_is_sent_away()
    {
        Host("Secret");
        var guest = Join("-serverpassword", "Secret");
        Live(() => Remote is { isReady: true } && guest.Events.Contains("OnModelCatchupComplete"));

        // A kicked client hears the reason, and nothing else.
        NetUtils.DisconnectPlayer(Remote!, "KICKED");
        // Waits for both sides: the last event of leaving on the guest, and the connection gone
        // from the host's list.
        Live(() => guest.Events.Contains("OnNetModelResetComplete") && Remote is null);
        Assert.Equal(Leaving("KICKED"), guest.Events[^5..]);
        Assert.Empty(NetUtils.GetConnections());
        Assert.Empty(NetUtils.GetMembers());
    }

    [Fact]
    public void A_busy_port_fails_the_launch_and_nothing_else()
    {
        Expect("failed to start server");
        using var other = new UdpClient(new IPEndPoint(IPAddress.Any, port));
        var diary = new Diary();
        // LaunchHost is given no config here, so the port is set in the event that comes before
        // the server starts.
        Skein.NetworkManager.OnServerPreLoad += () => Skein.NetworkManager.NetServerConfig!.ServerPort = port;
        LocalGame.NoMatch();
        Manager.LaunchHost();
        Assert.Equal(["OnServerPreLoad", "OnConnectFailed"], diary.Take());
        // Frees the port, so that the same launch can succeed. The second Take must list the
        // events of that launch alone.
        other.Dispose();
        LocalGame.NoMatch();
        Manager.LaunchHost();
        Assert.Equal(["OnServerPreLoad", "OnServerStarted", "OnHostStarted"], diary.Take());
    }

    [Fact]
    public void Who_sends_rubbish_is_dropped_and_the_others_play_on()
    {
        Host();
        var guest = Join();
        Live(static () => Remote is { isReady: true });
        // Held before the vandal connects, since Remote returns the last connection, which could
        // then be the vandal's.
        var player = Remote!;
        TransportLink? link = null;
        var ended = false;
        var vandal = new Transport { Connected = made => link = made, Disconnected = (_, _) => ended = true };
        vandal.Connect(new IPEndPoint(IPAddress.Loopback, port));
        // The fixed seed yields the same rubbish in each run.
        var random = new Random(1);
        var rubbish = new byte[300];
        Live(() =>
        {
            vandal.Poll();
            random.NextBytes(rubbish);
            // The link is null until the connection stands. From then on each pass sends 300
            // random bytes, until the vandal is disconnected.
            link?.Send(rubbish, rubbish.Length, Transport.ReliableChannel);
            return ended;
        });
        vandal.Close();
        Assert.True(player is { isReady: true, Closed: false });
        // A change made after the vandal has gone shows that the guest's connection still carries
        // data, not just that it is open.
        Model.SetItem(NetTrial.StateKey, new NetString(NetTrial.End));
        Live(() => guest.Ended);
        Assert.Equal("end", guest.Events[^1]);
    }

    /// <summary>The events that a client reports at the end of its session.</summary>
    static string[] Leaving(string reason) =>
        [$"OnClientDisconnected {reason}", "OnClientStopped", "OnNetModelResetBegan", "OnNetCleanup", "OnNetModelResetComplete"];

    /// <summary>
    /// Skips empty entries and connection 0, and is null when nobody has joined.
    /// </summary>
    static NetworkConnection? Remote => NetworkServer.connections.LastOrDefault(static connection => connection is { connectionId: > 0 });

    public override void Dispose()
    {
        joined?.Dispose();
        base.Dispose();
    }

    Guest Join(params string[] more) => joined = new Guest("net-join", port, more);

    /// <summary>Frames of host and guest, until something holds.</summary>
    void Live(Func<bool> until) =>
        Assert.True(Guest.Live(until, 60, joined is null ? [] : [joined]), $"It takes too long: {string.Join(", ", joined?.Events ?? [])}");

    void Host(string password = "")
    {
        OpenRoom();
        LocalGame.NoMatch();
        Manager.LaunchServer(new ServerConfig { ServerPort = port, Password = password });
        // The launch may need frames to finish, and callers count on an active server when this
        // returns.
        Live(static () => NetworkServer.active);
    }

    /// <summary>
    /// Sets one key twice, so that its value turns from a number into text within a step. The list
    /// of players gets an entry while it has fewer than 8; a full one has an entry updated or
    /// removed, which makes room again.
    /// </summary>
    static void Change(Dice dice)
    {
        var key = $"KEY_{dice.Range(0, 5)}";
        Model.SetItem(key, new NetInt(dice.Range(-5, 5000)));
        Model.SetItem(key, new NetString($"text {dice.Range(0, 99)}"));
        var list = Model.GetCollection<NetBruiser>(NetModelKeys.NET_PLAYERS)!;
        var bruiser = new NetBruiser { ConnectionId = dice.Range(0, 8), ControllerId = dice.Range(0, 99), CrewId = dice.Range(0, 8) };
        var at = dice.Range(0, list.Count);
        if (list.Count < 8) Model.Insert(NetModelKeys.NET_PLAYERS, at, bruiser);
        else if (dice.Chance(0.5f)) Model.Execute(NetModelKeys.NET_PLAYERS, at, Operation.UPDATE, bruiser);
        else Model.Remove(NetModelKeys.NET_PLAYERS, at, list[at]);
    }

    /// <summary>The replicated records in a dump of the model, key by key.</summary>
    static string[] Shared(string dump) =>
    [
        .. dump[dump.IndexOf("= NetModel =", StringComparison.Ordinal)..].Split("\n> ").Where(static bucket => bucket.StartsWith("KZ.") || bucket.StartsWith("Skein."))
            .Where(static bucket => !bucket.StartsWith(typeof(NetConnection).FullName!))
            .SelectMany(static bucket => bucket.Split("    Key:")).Select(static entry => entry.Split("---")[0].Trim())
            // A key that somebody only listens to is not part of the content.
            .Where(static entry => !entry.EndsWith("Null", StringComparison.Ordinal) && !entry.EndsWith("Items:", StringComparison.Ordinal))
            .Order(StringComparer.Ordinal),
    ];

    /// <summary>How many have subscribed to the session's events.</summary>
    static int Subscribers() =>
        new[] { typeof(Skein.NetworkManager), typeof(NetworkManager), typeof(Skein.Bootstrap.SkeinBootstrapper) }
            .SelectMany(static type => type.GetFields(System.Reflection.BindingFlags.Static | System.Reflection.BindingFlags.NonPublic))
            .Sum(static field => (field.GetValue(null) as Delegate)?.GetInvocationList().Length ?? 0)
        + NetworkServer.handlers.Count;

    /// <summary>The open sockets of this process, where the system lists them.</summary>
    static int Sockets() => Directory.Exists("/proc/self/fd") ? Directory.GetFiles("/proc/self/fd").Count(IsSocket) : 0;

    static bool IsSocket(string file)
    {
        try
        {
            // The link's target is a text such as socket:[123] and not a real path, so only one
            // step is resolved. What isn't a link gives null and doesn't count.
            return File.ResolveLinkTarget(file, false)?.Name.StartsWith("socket:") == true;
        }
        catch (IOException)
        {
            // Closed by another thread since it was listed.
            return false;
        }
    }
}
