using System.Globalization;
using KZ.App;
using KZ.Content;
using KZ.Core;
using KZ.NetworkedInput;
using KZ.Networking;
using KZ.Setup;
using Voriz;
using Wire;

namespace KZ.Tour;

/// <summary>The second process of a line: it joins over a bad line, presses what its pilots decide, and writes down what it sees.</summary>
public sealed class GuestSide(TourOptions options, TextWriter host)
{
    public const string Option = "--be-guest";

    /// <summary>Commands that the host sends between two frames, each followed by its values.</summary>
    public const string Play = "play", Join = "join", Control = "control", Record = "record", Save = "save", Draw = "draw", Report = "report", Weigh = "weigh";

    const int Latency = 80, Loss = 5;

    /// <summary>Both sides live in the game's time, also where packets are lost: a round trip and a quarter, as at real speed.</summary>
    public static readonly ConnectionConfig Connection = new() { PingTimeout = 100, ResendByGameClock = 225 };

    readonly Witness witness = new();
    MatchPlan plan = options.Plans()[0];
    GameObject? caption;

    string Folder => options.Text(Option)!;

    public static void Be(TourOptions options)
    {
        var host = TextWriter.Synchronized(Console.Out);
        Console.SetOut(TextWriter.Null);
        new GuestSide(options, host).Live();
    }

    /// <summary>The file of a stretch as it was there.</summary>
    public static string RecordingIn(string folder, int stretch) => $"{LedProcess.RecordingIn(folder)}-{stretch}";

    static void Steer(int controller, string control, float value)
    {
        if (Actor.LocalPlayers.FirstOrDefault(actor => actor != null && actor.playerControllerId == controller).Live() is not { } own) return;
        own.Get<InputDriver>().Live()?.OverrideControl = true;
        if (control is InputState.INPUT_HORIZONTAL_MOVEMENT or InputState.INPUT_VERTICAL_MOVEMENT) own.inputHandler!.SetAnalogueInput(control, value);
        else own.inputHandler!.SetDigitalInput(control, value > 0);
    }

    void Live()
    {
        var start = GameStart.Options("-userfolder", Folder, GlobalSceneLoader.NoIntroOption);
        Engine.Start(options.Pictures is null ? start with { Headless = true } : start with { Offscreen = true, Width = 960, Height = 540 });
        // The guest rolls other dice than the host, so that whatever is not replicated shows.
        Dice.StartRun(~plan.Seed);
        Window.Paused = true;
        Physics.Parallel = false;
        Log.Written += line => LedProcess.PassOn(line, host);
        GameStart.StepUntil(static () => GameStart.Done, seconds: 60);
        WorsenLine(Global.Instance.WireManager!);
        Skein.NetworkManager.OnClientStarted += witness.Listen;
        Skein.Components.Client.NetClientExit.OnClientDisconnected += reason => host.WriteLine($"> left {reason}");
        Skein.NetworkManager.OnConnectFailed += () => host.WriteLine("> left before it had an answer");
        while (Console.ReadLine() is { } order) Obey(order.Split(' '));
    }

    void Obey(string[] order)
    {
        switch (order)
        {
            case [Play, .. var next]:
                plan = new TourOptions(next).Plans()[0];
                break;
            case [Join, var port]:
                Connect(int.Parse(port));
                break;
            case [Control, var controller, var control, var value]:
                Steer(int.Parse(controller), control, float.Parse(value, CultureInfo.InvariantCulture));
                break;
            case [Record]:
                witness.Begin();
                break;
            case [Save, var stretch]:
                witness.End(RecordingIn(Folder, int.Parse(stretch)));
                break;
            case [Draw]:
                caption = Snapshot.Caption(plan);
                Window.Paused = false;
                break;
            case [Report]:
                witness.Finish();
                host.WriteLine($"> bytes {Global.Instance.WireManager!.simulatedBytes}");
                foreach (var entry in witness.Diary) host.WriteLine($"> diary {entry}");
                host.WriteLine(".");
                break;
            case [Weigh]:
                // The guest would stay on its last stage until its connection times out, which takes too long.
                if (!IsHome) Global.Instance.SceneLoader!.LoadMainMenuWithLoadingScreen();
                GoHome();
                // The menu goes on filling for a while.
                GameStart.StepUntil(static () => false, seconds: 10);
                GC.Collect();
                host.WriteLine($"> weighs {Find.All<Component>(inactive: true).Count} {GC.GetTotalMemory(forceFullCollection: true)}");
                host.WriteLine(".");
                break;
            case [var time]:
                Frame(double.Parse(time, CultureInfo.InvariantCulture));
                break;
        }
    }

    static void WorsenLine(Wire.NetworkManager manager)
    {
        manager.useSimulator = true;
        manager.simulateByGameClock = true;
        manager.simulatedLatency = Latency;
        manager.packetLossPercentage = Loss;
        manager.connectionConfig = Connection;
    }

    static bool IsHome => Scenes.Active.Name == Global.MENU_SCENE_NAME && GameStart.Done;

    /// <summary>After a match it may still be on its way to the menu.</summary>
    static void GoHome() => GameStart.StepUntil(static () => IsHome, seconds: 60);

    void Connect(int port)
    {
        GoHome();
        for (var player = plan.HostPlayers; player < plan.Players; player++) LocalGame.Enter(player, player % plan.Crews);
        RemoteGame.Join("127.0.0.1", port);
    }

    void Frame(double hostsTime)
    {
        Engine.Frame(Clock.Step);
        witness.Look(hostsTime);
        if (caption != null)
        {
            Window.Read()?.Save(Snapshot.FileOf(options.Pictures!, plan));
            Window.Paused = true;
            caption.Destroy();
        }
        host.WriteLine(".");
    }
}
