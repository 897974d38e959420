/*
 * Advances the engine by one frame: time and input first, then queued work, zero or more
 * simulation steps, the per-frame callbacks, and last sound, interface and window.
 */
namespace Toybox;

/// <summary>Runs one frame, from top to bottom. Each part of the engine has its line here.</summary>
static class Frame
{
    public static void Run(double realSeconds)
    {
        Clock.BeginFrame(realSeconds);
        Window.Update();
        StandInDevice.Update();
        InputDevices.Update();
        Headsets.Runtime?.Update();

        MainThread.Run();
        // Requests made later in the frame wait here until the next one.
        Assets.Update();
        Scenes.Update();

        // The body can run several times in a frame or not at all.
        while (Clock.NextStep())
        {
            CallbackLists.Step();
            Simulation.Step();
            Routines.Continue(Wait.Kind.Step);
            Lifecycle.EndStep();
        }

        Simulation.Draw();
        EventSystem.Update();
        CallbackLists.Frame();

        DelayedCalls.Run();
        Routines.Continue(Wait.Kind.NextFrame);

        CallbackLists.LateFrame();
        Simulation.EndFrame();

        Sound.Update();
        DeveloperGui.Update();
        Canvases.Update();
        Window.Show();
        Routines.Continue(Wait.Kind.EndOfFrame);
    }
}
