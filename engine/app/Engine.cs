using System.Runtime.InteropServices;

namespace Toybox;

/// <summary>Starts, drives and ends the one running engine of a process.</summary>
public static class Engine
{
    static EngineOptions? options;
    static int exitCode;

    public static bool Running => options is not null;

    /// <summary>Starts the engine up to the point where frames can run. Throws <see cref="StartException"/> when it cannot.</summary>
    public static void Start(EngineOptions with)
    {
        if (Running) throw new InvalidOperationException("The engine runs already.");
        options = with = Application.Begin(with);
        exitCode = 0;
        foreach (var hook in with.StaticResets) SafeCall.Run(null, hook);
        try
        {
            if (!Application.Headless)
            {
                Window.Open(with);
                SystemInput.Open();
                // Frames without a display are driven by hand, and so is their sound.
                if (!with.Offscreen) Sound.Open();
            }
        }
        catch
        {
            Reset();
            throw;
        }
        foreach (var hook in with.BeforeFirstScene) SafeCall.Run(null, hook);

        if (with.FirstScene is null && Scenes.Count == 0) return;
        var first = with.FirstScene is { } key ? Scenes.Load(key) : Scenes.Load(0);
        first.Completed += _ =>
        {
            foreach (var hook in with.AfterFirstScene) SafeCall.Run(null, hook);
        };
    }

    /// <summary>Runs one frame that took so many real seconds. Tests drive the engine with this.</summary>
    public static void Frame(double realSeconds) => Toybox.Frame.Run(realSeconds);

    /// <summary>Runs frames until the program quits, closes the engine and gives the exit code.</summary>
    public static int Run()
    {
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        if (!Application.Quitting) Log.Info($"{Application.Title} runs.");
        var last = Clock.SinceStart;
        var fixedLength = options?.FrameLength;
        while (!Application.Quitting)
        {
            var now = Clock.SinceStart;
            Frame(fixedLength ?? now - last);
            last = now;
            if (fixedLength is null) Pace(now);
            else if (Window.VerticalSync) Window.VerticalSync = false;
        }
        return Close();

        static void End(PosixSignalContext context)
        {
            context.Cancel = true;
            Post(() => Quit());
        }
    }

    /// <summary>Ends the program after this frame.</summary>
    public static void Quit(int code = 0)
    {
        if (Application.Quitting) return;
        exitCode = code;
        Application.TellQuitting();
    }

    /// <summary>Hands an action to the main thread, from any thread; it runs in the next frame.</summary>
    public static void Post(Action action) => MainThread.Post(action);

    /// <summary>Ends the engine in order: tells the components, destroys everything, writes the preferences.</summary>
    public static int Close()
    {
        if (!Application.Quitting) Application.TellQuitting();
        foreach (var component in Find.All<Component>())
            if (component.Facts.Quitting && component.Created) SafeCall.Run(component, component.TellQuitting);
        Scenes.CloseAll();
        Preferences.Flush();
        var code = exitCode;
        Reset();
        return code;
    }

    /// <summary>Puts every static of engine and game back to its first value.</summary>
    public static void Reset()
    {
        var resets = options?.StaticResets ?? [];
        options = null;
        exitCode = 0;
        Scenes.CloseAll();
        foreach (var hook in resets) SafeCall.Run(null, hook);
        Statics.Reset();
    }

    // Limits the frame rate, to 60 when no visible window does it by vertical sync.
    static void Pace(double frameBegan)
    {
        var cap = Application.FrameCap > 0 ? Application.FrameCap : Application.Headless || Window.Minimised ? 60 : 0;
        if (cap == 0) return;
        var left = frameBegan + 1.0 / cap - Clock.SinceStart;
        if (left > 0.002) Thread.Sleep((int)((left - 0.001) * 1000));
        while (Clock.SinceStart < frameBegan + 1.0 / cap) Thread.Yield();
    }
}
