/*
 * Attaches virtual joysticks to an offscreen engine and times the frames in which their sticks
 * turn and a button toggles. Run goes through three engine sessions: one whose work is not timed,
 * one with a single pad and one with eight. Start must come before MoveFor, since it fills pads
 * and subscribes the handlers that raise heard. The counter frame runs on across calls and
 * sessions, so the sticks go on turning from where they stopped.
 */
using KZ.Core;
using KZ.Input;
using SDL;
using static SDL.SDL3;

namespace Bench;

/// <summary>Measures the cost of eight players who never hold still, from the system's queue to their actions.</summary>
public sealed unsafe class InputGroup : Group
{
    readonly SDL_JoystickID[] pads = new SDL_JoystickID[8];
    int heard;
    int frame;

    public override string Name => "input";

    public override void Run()
    {
        Start(8);
        // Ten thousand untimed frames get the code compiled and warm, so that the single pad
        // measured next does not bear that cost.
        for (var i = 0; i < 10; i++) MoveFor(1000, 8);
        Engine.Close();

        Start(1);
        var one = MovingPad();
        Engine.Close();

        Start(8);
        var amongEight = MovingPad();
        Figure("one moving pad among eight users, to one alone", amongEight / one, "times", 2);
        MoveFor(600, 8);
        Figure("a frame with eight moving pads", Seconds(() => MoveFor(200, 8)) / 200 * 1e6, "us");
        Figure("bytes in a frame with eight moving pads", Allocated(() => MoveFor(1, 8), 1000), "bytes", 0);
        Figure("actions told by eight pads in a frame", Told(), "actions");
        Engine.Close();
    }

    // The cost of the frames themselves is subtracted.
    double MovingPad() => Seconds(() => MoveFor(1000, 1)) - Seconds(() => MoveFor(1000, 0));

    void Start(int count)
    {
        Engine.Start(new EngineOptions { Offscreen = true, Width = 64, Height = 64, StaticResets = GameHooks.StaticResets });
        Window.Paused = true;
        for (var i = 0; i < count; i++)
        {
            var description = new SDL_VirtualJoystickDesc { version = (uint)sizeof(SDL_VirtualJoystickDesc), type = 1, naxes = 6, nbuttons = 15 };
            pads[i] = SDL_AttachVirtualJoystick(&description);
        }
        Engine.Frame(1 / 60.0);
        var manager = new GameObject("input").Add<EngineInputSystemManager>();
        // The handlers below can only be added to users that exist, so some frames run first: 13
        // for eight pads.
        for (var i = 0; i < count + 5; i++) Engine.Frame(1 / 60.0);
        for (var i = 0; i < manager.GetNumUsers(); i++)
            ((KerfuffleZooInputControls)manager.GetUser(i).Actions!).Player.Get().Triggered += _ => heard++;
    }

    void MoveFor(int frames, int count)
    {
        for (var end = frame + frames; frame < end; frame++)
        {
            for (var i = 0; i < count; i++)
            {
                var stick = SDL_GetJoystickFromID(pads[i]);
                // The phase i, in radians, sets the pads apart; a sine or cosine times 32767 stays
                // within a short.
                var (sin, cos) = MathF.SinCos(frame * 0.1f + i);
                SDL_SetJoystickVirtualAxis(stick, 0, (short)(cos * short.MaxValue));
                SDL_SetJoystickVirtualAxis(stick, 1, (short)(sin * short.MaxValue));
                SDL_SetJoystickVirtualButton(stick, 0, (frame & 1) != 0);
            }
            Engine.Frame(1 / 60.0);
        }
    }

    double Told()
    {
        heard = 0;
        MoveFor(100, 8);
        return heard / 100.0;
    }
}
