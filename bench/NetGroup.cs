/*
 * Runs a headless host with eight bruisers and measures it through raw peers on real sockets. Run
 * takes one shared world through its phases: it hosts, counts the bytes that reach the listener
 * while the bruisers walk, brawl and stand, floods the host with five kinds of message, and counts
 * once more with the bruisers dead. The order matters, as each phase inherits the engine, the
 * bruisers and the listener as the one before left them. Play and TimeOfFrame advance the engine,
 * and both poll the listener so that its byte count keeps up.
 */
using System.Diagnostics;
using KZ.App;
using KZ.Core;
using KZ.NetworkedInput;
using KZ.Platform.Lobby;
using KZ.Show;
using Skein.Components.Server;
using Skein.Messaging;
using Skein.Utils;
using Voriz;
using Wire;

namespace Bench;

/// <summary>Measures the traffic of eight bruisers for each remote client, and the load of a flooding peer on the host.</summary>
sealed partial class NetGroup : Group
{
    const int Frames = 300;

    readonly int port = RawPeer.FreePort();
    readonly List<Actor> bruisers = [];
    readonly Dice dice = new(4);
    RawPeer listener = null!;

    public override string Name => "net";

    public override void Run()
    {
        HostileHosts();
        Engine.Start(GameStart.WithoutMenu(Arguments("-headless")));
        GameStart.StepUntil(static () => GameStart.Done);
        Host();
        Figure("eight moving bruisers, to each client", KilobytesPerSecond(Wander), "KB/s", 30);
        Figure("eight who brawl", KilobytesPerSecond(Brawl), "KB/s", 30);
        // Now and then the transport's pool of packets grows by one.
        Figure("allocated in a network update", AllocatedInUpdates().Order().ElementAt(108), "bytes", 0);

        // Zeroes both axes and releases the buttons; 600 frames, ten seconds of game time, then
        // let the bruisers come to rest before the bytes are counted.
        foreach (var bruiser in bruisers) Steer(bruiser, default, fights: false);
        Play(600);
        Figure("eight who stand", KilobytesPerSecond(null), "KB/s", 10);

        Flood("empty commands", static _ => RawPeer.Message(MsgType.Command));
        Flood("unknown messages", static _ => RawPeer.Message(9999));
        Flood("good commands", GoodCommand);
        Flood("requests for the model", static _ => RawPeer.Message(MessageCodes.NET_CATCH_UP_REQUEST));
        Flood("Ready", static _ => RawPeer.Message(MsgType.Ready));

        foreach (var bruiser in bruisers) bruiser.actorState = Actor.ActorState.Dead;
        Play(600);
        Figure("eight corpses", KilobytesPerSecond(null), "KB/s", 10);
        listener.Dispose();
        Engine.Close();
    }

    void Host()
    {
        var player = Assets.Request<Template>("Player");
        new GameObject("Floor").Add<BoxCollider>(static box => (box.Centre, box.Size) = (new(0, -1, 0), new(160, 2, 160)));
        new GameObject("Interactions").Add<InteractableObjectManager>();
        var global = Global.Instance;
        LobbyManager.Instance!.LobbyStates.SelfState = LobbyState.Game.Wireless;
        // The game's manager and model without a match around them: nobody is asked who they are, and no stage is loaded.
        var manager = global.WireManager!;
        manager.networkPort = port;
        manager.serverBindAddress = "127.0.0.1";
        manager.StartServer();
        manager.GameObject.Add<NetServerCatchUp>();
        Engine.Frame(1 / 60.0);
        for (var i = 0; i < 8; i++)
        {
            // Integer division picks the row: i = 5 gives x = 1 * 3 - 4.5 = -1.5 and z = 1 * 3 -
            // 1.5 = 1.5. The floor's top lies at y = 0, so everyone starts just above it.
            var made = player.Result!.Instantiate(new Vector3(i % 4 * 3 - 4.5f, 0.05f, i / 4 * 3 - 1.5f))!;
            NetworkServer.Spawn(made);
            bruisers.Add(made.Get<Actor>()!);
        }
        listener = Join();
    }

    /// <summary>
    /// Steps the host and polls the new peer in turns until the two are connected. The connection
    /// is marked as authenticated before Ready goes out, and ten more frames let the host act on
    /// it. In the first call listener is still null, which Play allows for.
    /// </summary>
    RawPeer Join()
    {
        var peer = RawPeer.Client(port);
        while (!peer.Connected)
        {
            Play(1);
            peer.Poll();
        }
        NetUtils.GetNetConnection(NetworkServer.connections[peer.Id])!.Authenticated = true;
        peer.Send(RawPeer.Message(MsgType.Ready));
        Play(10);
        return peer;
    }

    /// <summary>
    /// Lets 60 frames pass uncounted after the change of steering, then counts 300 as five seconds:
    /// 100,000 bytes give 100,000 / 5 / 1000 = 20 KB/s.
    /// </summary>
    double KilobytesPerSecond(Action? steer)
    {
        Play(60, steer);
        listener.ReceivedBytes = 0;
        Play(Frames, steer);
        // A listener that was never shown the bruisers measures nothing.
        var watching = listener.Received.ContainsKey(MsgType.UpdateVars) && !listener.Ended;
        return watching ? listener.ReceivedBytes / (Frames / 60.0) / 1000 : double.NaN;
    }

    /// <summary>
    /// Gives 120 samples; Run sorts them and takes index 108, so the eleven highest are ignored.
    /// </summary>
    List<long> AllocatedInUpdates()
    {
        // The update is called from here, so that nothing else is measured.
        var manager = Global.Instance.WireManager!;
        manager.Enabled = false;
        var allocated = new List<long>();
        for (var frame = 0; frame < 120; frame++)
        {
            // Play counts its frames from 0 at each call, so an action given to Play(1) runs at
            // once. Passing null in between keeps the pace of one new direction in 30 frames.
            Play(1, frame % 30 == 0 ? Wander : null);
            var before = GC.GetAllocatedBytesForCurrentThread();
            NetworkServer.Update();
            NetworkClient.UpdateAll();
            allocated.Add(GC.GetAllocatedBytesForCurrentThread() - before);
        }
        manager.Enabled = true;
        return allocated;
    }

    /// <summary>
    /// A peer sends 1,000 full packets between two frames. The best of six counts: a busy machine slows some frames down, and the
    /// compiler needs some rounds until the code that reads them is as fast as the rest.
    /// </summary>
    void Flood(string what, Func<RawPeer, byte[]> message)
    {
        var ratio = double.MaxValue;
        for (var round = 0; round < 6; round++)
        {
            using var vandal = Join();
            var connection = NetworkServer.connections[vandal.Id]!;
            var packet = RawPeer.PacketOf(message(vandal));
            // The median of 21 frames while the vandal is connected but silent.
            var quiet = Enumerable.Range(0, 21).Select(_ => TimeOfFrame()).Order().ElementAt(10);
            vandal.Flood(packet, 1000);
            Thread.Sleep(100);
            // The slowest of five frames stands for the round, and the lowest ratio of the rounds
            // counts. Math.Min hands NaN on, so a single failed round turns the whole figure into
            // NaN.
            ratio = Math.Min(ratio, Enumerable.Range(0, 5).Max(_ => TimeOfFrame()) / quiet);
            listener.ReceivedBytes = 0;
            Play(30);
            // Only if the flooder is gone and the honest client still gets its states.
            if (connection.IsOpen || listener.ReceivedBytes == 0) ratio = double.NaN;
        }
        Figure($"longest frame in a flood of {what}, against a quiet one", ratio, "times", 10);
    }

    /// <summary>
    /// Makes bruisers[0] the player of the vandal's connection, so that the command addresses an
    /// object which the sender owns. The value sent is 0, which leaves the bruiser without sideways
    /// movement.
    /// </summary>
    byte[] GoodCommand(RawPeer vandal)
    {
        var bruiser = bruisers[0];
        NetworkServer.ReplacePlayerForConnection(NetworkServer.connections[vandal.Id], bruiser.GameObject, 0);
        return RawPeer.Message(MsgType.Command, writer =>
        {
            writer.WritePackedUInt32(InputState.AlterAnalogue);
            writer.Write(bruiser.netId);
            writer.Write(InputState.INPUT_HORIZONTAL_MOVEMENT);
            writer.Write(0f);
        });
    }

    double TimeOfFrame()
    {
        var began = Stopwatch.GetTimestamp();
        Engine.Frame(0.02);
        var seconds = Stopwatch.GetElapsedTime(began).TotalSeconds;
        // Polled after the time is taken, so that the listener's own work does not count as part
        // of the frame.
        listener.Poll();
        return seconds;
    }

    void Wander()
    {
        foreach (var bruiser in bruisers) Steer(bruiser, dice.InCircle(), fights: false);
    }

    void Brawl()
    {
        foreach (var bruiser in bruisers)
        {
            // The negated position points from the bruiser to the world's origin, so all eight
            // meet there; its X and Z become the two input axes.
            var toMiddle = Maths.Direction(-bruiser.bodyHandeler.Ball.Position with { Y = 0 });
            Steer(bruiser, new Vector2(toMiddle.X, toMiddle.Z), fights: true);
        }
    }

    void Steer(Actor bruiser, Vector2 way, bool fights)
    {
        var input = bruiser.inputHandler!;
        input.SetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT, way.X);
        input.SetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT, way.Y);
        foreach (var button in (ReadOnlySpan<string>)[InputState.INPUT_JUMP, InputState.INPUT_GRAB_LEFT, InputState.INPUT_GRAB_RIGHT])
            input.SetDigitalInput(button, fights && dice.Chance(0.4f));
    }

    void Play(int frames, Action? steer = null)
    {
        for (var frame = 0; frame < frames; frame++)
        {
            if (frame % 30 == 0) steer?.Invoke();
            Engine.Frame(1 / 60.0);
            // The sockets live in real time.
            Thread.Sleep(2);
            listener?.Poll();
        }
    }
}
