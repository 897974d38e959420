using System.Net;
using KZ.Content;
using KZ.Core;
using KZ.NetworkedInput;
using KZ.Platform.Lobby;
using Skein.Config;
using Skein.StateSync.Syncs;
using Voriz;
using Wire;

namespace Bench;

/// <summary>What eight bruisers cost on the wire for each remote client, and that the network update leaves no garbage.</summary>
sealed class NetGroup : Group
{
    const int Port = 6123, Frames = 300;

    readonly List<Actor> bruisers = [];
    readonly Dice dice = new(4);
    TransportLink? server;
    long received;

    public override string Name => "net";

    public override void Run()
    {
        Engine.Start(new EngineOptions { Headless = true, StaticResets = GameHooks.StaticResets });
        Catalogue.Register();
        var listener = Host();
        var moving = BytesPerSecond(listener);
        // The update is called from here, so that nothing else is measured.
        Global.Instance.WireManager!.Enabled = false;
        var allocated = new List<long>();
        for (var frame = 0; frame < 240; frame++)
        {
            Steer(frame);
            Frame(listener);
            var before = GC.GetAllocatedBytesForCurrentThread();
            NetworkServer.Update();
            NetworkClient.UpdateAll();
            if (frame >= 120) allocated.Add(GC.GetAllocatedBytesForCurrentThread() - before);
        }

        Global.Instance.WireManager.Enabled = true;

        // Held still: whether limp bodies come to rest is the physics' affair.
        foreach (var bruiser in bruisers)
            foreach (var body in bruiser.GetAllInChildren<Body>()) body.Kinematic = true;
        for (var frame = 0; frame < 240; frame++) Engine.Frame(1 / 60.0);
        var asleep = BytesPerSecond(listener);

        Figure("eight moving bruisers, to each client", moving / 1000, "KB/s", 60);
        Figure("the same asleep, against moving", asleep / moving, "times", 0.05);
        // Now and then the transport's pool of packets grows by one.
        Figure("allocated in a network update", allocated.Order().ElementAt(allocated.Count * 9 / 10), "bytes", 0);
        listener.Close();
        Engine.Close();
    }

    Transport Host()
    {
        var player = Assets.Request<Template>("Player");
        new GameObject("Floor").Add<BoxCollider>(static box => (box.Centre, box.Size) = (new(0, -1, 0), new(60, 2, 60)));
        new GameObject("Sync").Add<SyncManager>();
        new GameObject("Interactions").Add<InteractableObjectManager>();
        new GameObject("Audio").Add<Audio.AudioController>();
        var global = Global.Make();
        LobbyManager.Instance!.LobbyStates.SelfState = LobbyState.Game.Wireless;
        global.WireManager!.LaunchServer(new ServerConfig { ServerPort = Port });
        Engine.Frame(1 / 60.0);
        if (!NetworkServer.active) throw new InvalidOperationException($"The port {Port} is taken.");
        for (var i = 0; i < 8; i++)
        {
            var made = player.Result!.Instantiate(new Vector3(i % 4 * 3 - 4.5f, 0.05f, i / 4 * 3 - 1.5f))!;
            NetworkServer.Spawn(made);
            bruisers.Add(made.Get<Actor>()!);
        }

        var listener = new Transport
        {
            Connected = link => server = link,
            Received = (_, _, _, count, _) => received += count,
        };
        listener.Connect(new IPEndPoint(IPAddress.Loopback, Port));
        while (server is null) Frame(listener);
        var writer = new NetworkWriter();
        writer.StartMessage(MsgType.Ready);
        writer.FinishMessage();
        server.Send(writer.ToArray(), writer.Position, Transport.ReliableChannel);
        return listener;
    }

    double BytesPerSecond(Transport listener)
    {
        // What has waited unread does not count.
        for (var frame = 0; frame < 60; frame++) Frame(listener);
        received = 0;
        for (var frame = 0; frame < Frames; frame++)
        {
            Steer(frame);
            Frame(listener);
        }
        return received / (Frames / 60.0);
    }

    void Steer(int frame)
    {
        if (frame % 30 != 0) return;
        foreach (var bruiser in bruisers)
        {
            var way = dice.InCircle();
            bruiser.inputHandler!.SetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT, way.X);
            bruiser.inputHandler.SetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT, way.Y);
        }
    }

    // The sockets live in real time.
    static void Frame(Transport listener)
    {
        Engine.Frame(1 / 60.0);
        Thread.Sleep(4);
        listener.Poll();
    }
}
