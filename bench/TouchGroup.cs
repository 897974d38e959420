using System.Diagnostics;
using KZ.App;
using KZ.Content;
using KZ.MobileControls;
using KZ.Movil;
using KZ.NetworkedInput;
using Voriz;

namespace Bench;

/// <summary>Measures the cost and the input latency of a player on a touch screen.</summary>
public sealed class TouchGroup : Group
{
    const double Length = 0.02;
    /// <summary>How far the stick is pushed; the bruiser does not run yet.</summary>
    const float Walks = 0.8f;

    const int Rounds = 60, Turn = 63;

    /// <summary>Rounds in which the runtime still compiles.</summary>
    const int Cold = 200;

    readonly Gamepad pad = new() { Description = new DeviceDescription { Interface = "Radio", Product = "Pad" } };
    int frame;

    public override string Name => "touch";

    public override void Run()
    {
        Engine.Start(GameStart.WithoutMenu(Arguments("-headless", "-mobile")));
        Physics.Parallel = false;
        InputDevices.Add(new Touchscreen());
        KZVentanaMandos.Eleccion = KZVentanaMandos.Uso.SoloMando;
        InputDevices.Plug(pad);
        GameStart.StepUntil(static () => GameStart.Done);
        // A single bruiser, since the cost of touches would hardly show beside more.
        LocalGame.EnterMany(1);
        LocalGame.Start(Arena.Key);
        if (!GameStart.StepUntil(static () => Actor.CachedActors.Count > 0 && KZ.Core.Global.Instance.LevelLoadSystem!.IsClear, 60))
            throw new InvalidOperationException("No match has begun.");
        GameStart.StepUntil(static () => false, 5);

        // In turns, so that the same bruiser does the same, and both meet the same load of other programs.
        var (byPad, ratios, grown) = (new List<double>(), new List<double>(), new List<double>());
        for (var round = -Cold; round < Rounds; round++)
        {
            var withPad = Circle(MovePad, []);
            var withFingers = Circle(MoveFingers, grown);
            if (round < 0) continue;
            byPad.Add(withPad);
            ratios.Add(withFingers / withPad);
        }
        Figure("a frame with a pad", Share(byPad, 0.5f) * 1e6, "us");
        Figure("a frame with three moving fingers, to one with a pad", Share(ratios, 0.5f), "times", 1.1);
        // In a few frames the bruiser does something new.
        Figure("bytes in 95 of 100 frames with three moving fingers", Share(grown, 0.95f), "bytes", 0);
        Figure("pad events in such a frame, at most", MostEvents(), "events", 1);
        Figure("frames from a touch to the bruiser's input", Delay(), "frames", 2);
        Engine.Close();
    }

    /// <summary>Walks in a circle, and gives the seconds of a frame that nothing has disturbed.</summary>
    double Circle(Action move, List<double> bytes)
    {
        var times = new List<double>();
        // After a pad was used, the first touch only brings the controls back.
        pad.Queue(default);
        Engine.Frame(Length);
        InputDevices.Touchscreen!.Queue(new Finger(9, Vector2.One));
        Engine.Frame(Length);
        InputDevices.Touchscreen.Queue();
        for (var i = 0; i < Turn * 2; i++)
        {
            move();
            var start = Stopwatch.GetTimestamp();
            var before = GC.GetAllocatedBytesForCurrentThread();
            Engine.Frame(Length);
            var time = Stopwatch.GetElapsedTime(start);
            var allocated = GC.GetAllocatedBytesForCurrentThread() - before;
            if (i < Turn) continue;
            times.Add(time.TotalSeconds);
            bytes.Add(allocated);
        }
        return Share(times, 0.25f);
    }

    static double Share(List<double> values, float share)
    {
        values.Sort();
        return values[(int)(values.Count * share)];
    }

    void MovePad() =>
        pad.Queue(new GamepadState { LeftStick = Way(frame++ * 0.1f) * Walks, Buttons = 1u << (int)GamepadButton.LeftShoulder });

    // Three touches: on the stick, in the middle of the action pad, and on a shoulder button.
    void MoveFingers()
    {
        var controls = MobileTouchControls.Instance!;
        var angle = frame++ * 0.1f;
        InputDevices.Touchscreen!.Queue(
            Finger(1, controls.stick!, angle, (Walks * 0.88f + 0.12f) * 0.3f), Finger(2, controls.pad!, angle, 0.05f), Finger(3, controls.buttons[4], angle, 0.1f));

        static Finger Finger(int id, Component control, float angle, float reach) =>
            new(id, control.Area!.PointToWorld(new Vector3(control.Area.Rect.Centre + Way(angle) * control.Area.Size * reach, 0)).AsVector2());
    }

    static Vector2 Way(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));

    double MostEvents()
    {
        var events = 0;
        var most = 0;
        InputDevices.Received += input => events += input.Device == VirtualGamepadFeed.Device ? 1 : 0;
        for (var i = 0; i < 100; i++)
        {
            events = 0;
            MoveFingers();
            Engine.Frame(Length);
            most = Math.Max(most, events);
        }
        return most;
    }

    static double Delay()
    {
        InputDevices.Touchscreen!.Queue();
        for (var i = 0; i < 10; i++) Engine.Frame(Length);
        var input = Actor.CachedActors[0].inputHandler!;
        var kick = MobileTouchControls.Instance!.buttons.First(static button => button.gamepadButton == GamepadButton.West).Area!;
        InputDevices.Touchscreen.Queue(new Finger(9, kick.PointToWorld(new Vector3(kick.Rect.Centre, 0)).AsVector2()));
        for (var frames = 1; frames < 10; frames++)
        {
            Engine.Frame(Length);
            if (input.GetDigitalInput(InputState.INPUT_KICK)) return frames;
        }
        return double.PositiveInfinity;
    }
}
