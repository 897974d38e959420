/*
 * Turns SDL's events into device states for the input system. Open creates the devices and
 * subscribes Handle to the window's events; Handle then passes each event to the method or pad it
 * concerns. SDL reports single changes while the devices queue complete states, so the held keys,
 * mouse buttons, fingers and pointer position are kept here between events and queued whole after
 * a change. Pads go through SystemPad instead and are sent when SDL ends their update, or by
 * Flush. MouseFingers uses the same finger methods as real touches. Open has to run before events
 * arrive, because Handle takes keyboard and mouse as present.
 */
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Toybox;

/// <summary>Feeds the devices from the system's events: keyboard, mouse, pads and touches.</summary>
static unsafe class SystemInput
{
    static readonly Dictionary<SDL_JoystickID, SystemPad> pads = [];
    /// <summary>
    /// Holds each key at most once, since HandleKey drops an event that would not change the list.
    /// </summary>
    static readonly List<Key> heldKeys = [];
    static readonly List<(ulong Id, Finger Finger)> fingers = [];
    static Keyboard? keyboard;
    static Mouse? mouse;
    static Touchscreen? touchscreen;
    /// <summary>
    /// Stays None while the mouse acts as fingers, because HandleButton then returns before
    /// changing it.
    /// </summary>
    static MouseButtons heldButtons;
    /// <summary>
    /// The last known place in the picture. Wheel events and ReleaseAll queue it again, so that the
    /// mouse does not jump.
    /// </summary>
    static Vector2 pointer;
    static int fingersSeen;

    /// <summary>
    /// Adds keyboard and mouse, and on a phone the touchscreen; pads are added when they report themselves. Needs the window.
    /// </summary>
    public static void Open()
    {
        // Otherwise a touch would also click as a mouse.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        // The reverse case: a mouse would also send touches, beside the fingers that MouseFingers
        // makes of it.
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD)) Log.Warning($"Gamepads cannot be used: {SDL_GetError()}");
        Window.Events += Handle;
        InputDevices.Add(keyboard = new Keyboard());
        InputDevices.Add(mouse = new Mouse());
        if (Application.Mobile) InputDevices.Add(touchscreen = new Touchscreen());
        // Comes after the keyboard and mouse exist: turning it on calls ReleaseAll, which queues
        // to both.
        MouseFingers.On = Application.Mobile;
        NameKeys();
    }

    /// <summary>Queues the states of pads that did not announce the end of their update.</summary>
    public static void Flush()
    {
        foreach (var pad in pads.Values) pad.Send();
    }

    public static void StartText()
    {
        if (keyboard is not null) SDL_StartTextInput(Window.Handle);
    }

    public static void StopText()
    {
        if (keyboard is not null) SDL_StopTextInput(Window.Handle);
    }

    internal static void Reset()
    {
        foreach (var pad in pads.Values) pad.Close();
        pads.Clear();
        heldKeys.Clear();
        fingers.Clear();
        keyboard = null;
        mouse = null;
        touchscreen = null;
        heldButtons = MouseButtons.None;
        pointer = default;
        fingersSeen = 0;
        // Comes after keyboard is null: turning the fingers off calls ReleaseAll, which then
        // returns without queueing anything.
        MouseFingers.Reset();
    }

    static void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP: HandleKey(e.key); break;
            case SDL_EventType.SDL_EVENT_KEYMAP_CHANGED:
                // The new names are set first, so that listeners of Renamed already read them.
                NameKeys();
                keyboard!.TellRenamed();
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT: keyboard!.QueueText(Marshal.PtrToStringUTF8((nint)e.text.text) ?? ""); break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING: TextEntry.Composing = Marshal.PtrToStringUTF8((nint)e.edit.text) ?? ""; break;

            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                pointer = Window.InPicture(e.motion.x, e.motion.y);
                // SDL counts y downwards and in window units; the mouse wants pixels with up
                // positive. At a density of 2, a move of (3, 4) becomes (6, -8).
                var moved = new Vector2(e.motion.xrel, -e.motion.yrel) * SDL_GetWindowPixelDensity(Window.Handle);
                mouse!.Queue(pointer, heldButtons, moved);
                MouseFingers.Move(pointer);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP: HandleButton(e.button); break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                mouse!.Queue(pointer, heldButtons, turned: new Vector2(e.wheel.x, e.wheel.y) * Mouse.Notch);
                break;

            case SDL_EventType.SDL_EVENT_FINGER_DOWN: PutFinger((ulong)e.tfinger.fingerID, PlaceOf(e.tfinger)); break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION: MoveFinger((ulong)e.tfinger.fingerID, PlaceOf(e.tfinger)); break;
            case SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED: LiftFinger((ulong)e.tfinger.fingerID); break;

            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                // A pad that is already known, or that cannot be opened, is passed over; its later
                // events find no entry and are dropped.
                if (!pads.ContainsKey(e.gdevice.which) && SystemPad.Open(e.gdevice.which) is { } arrived)
                    pads.Add(e.gdevice.which, arrived);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED:
                if (!pads.Remove(e.gdevice.which, out var gone)) break;
                InputDevices.Pull(gone.Device);
                gone.Close();
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP:
                if (pads.TryGetValue(e.gbutton.which, out var pressed)) pressed.Handle(e.gbutton.Button, e.gbutton.down);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION:
                if (pads.TryGetValue(e.gaxis.which, out var pushed)) pushed.Handle(e.gaxis.Axis, e.gaxis.value);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_UPDATE_COMPLETE:
                if (pads.TryGetValue(e.gdevice.which, out var complete)) complete.Send();
                break;

            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST: ReleaseAll(); break;
        }
    }

    static void HandleKey(in SDL_KeyboardEvent e)
    {
        var key = SystemKeys.Find(e.scancode);
        // The last test drops events that change nothing: a press of a key already in the list, or
        // a release of one that is not, such as the late key-up after ReleaseAll.
        if (key == Key.None || e.repeat || heldKeys.Contains(key) == e.down) return;
        if (e.down) heldKeys.Add(key);
        else heldKeys.Remove(key);
        // The span looks straight into the list; Queue reads it into a buffer of its own before it
        // returns.
        keyboard!.Queue(CollectionsMarshal.AsSpan(heldKeys));
    }

    static void HandleButton(in SDL_MouseButtonEvent e)
    {
        var button = e.Button switch
        {
            SDLButton.SDL_BUTTON_LEFT => MouseButtons.Left,
            SDLButton.SDL_BUTTON_RIGHT => MouseButtons.Right,
            SDLButton.SDL_BUTTON_MIDDLE => MouseButtons.Middle,
            SDLButton.SDL_BUTTON_X1 => MouseButtons.Back,
            SDLButton.SDL_BUTTON_X2 => MouseButtons.Forward,
            _ => MouseButtons.None,
        };
        pointer = Window.InPicture(e.x, e.y);
        if (MouseFingers.On)
        {
            MouseFingers.Press(button, e.down, pointer);
            return;
        }
        // With left and right held (1 | 2 = 3), releasing right gives 3 & ~2 = 1. An unknown
        // button is None and leaves the value as it is, but the position is still queued.
        heldButtons = e.down ? heldButtons | button : heldButtons & ~button;
        mouse!.Queue(pointer, heldButtons);
    }

    static Vector2 PlaceOf(in SDL_TouchFingerEvent e) => Window.InPicture(new Vector2(e.x, e.y));

    /// <summary>Puts a finger on the screen. One finger too many is ignored, even after another has been lifted.</summary>
    internal static void PutFinger(ulong id, Vector2 at)
    {
        // An ignored finger gets no entry, so its later moves and its lifting find nothing either.
        if (fingers.Count == Touchscreen.Places || FingerAt(id) is not null) return;
        // Without a phone, the touchscreen appears only with the first finger, real or made by the
        // mouse.
        if (touchscreen is null) InputDevices.Add(touchscreen = new Touchscreen());
        // Numbers count up from 1 and are not reused before Reset, even when the system gives an
        // id again.
        fingers.Add((id, new Finger(++fingersSeen, at)));
        QueueFingers();
    }

    internal static void MoveFinger(ulong id, Vector2 to)
    {
        for (var i = 0; i < fingers.Count; i++)
        {
            if (fingers[i].Id != id) continue;
            fingers[i] = (id, fingers[i].Finger with { Position = to });
            QueueFingers();
        }
    }

    internal static void LiftFinger(ulong id)
    {
        for (var i = fingers.Count - 1; i >= 0; i--)
        {
            if (fingers[i].Id != id) continue;
            fingers.RemoveAt(i);
            QueueFingers();
        }
    }

    /// <summary>
    /// MouseFingers also uses the null to decide whether a right click puts its second finger down
    /// or lifts it.
    /// </summary>
    internal static Vector2? FingerAt(ulong id)
    {
        foreach (var (known, finger) in fingers)
            if (known == id) return finger.Position;
        return null;
    }

    static void QueueFingers()
    {
        // PutFinger caps the count at Touchscreen.Places, which bounds this stack buffer.
        Span<Finger> all = stackalloc Finger[fingers.Count];
        for (var i = 0; i < all.Length; i++) all[i] = fingers[i].Finger;
        touchscreen?.Queue(all);
    }

    /// <summary>Releases everything, because no key-up events arrive without focus.</summary>
    internal static void ReleaseAll()
    {
        if (keyboard is null) return;
        heldKeys.Clear();
        heldButtons = MouseButtons.None;
        fingers.Clear();
        keyboard.Queue();
        mouse!.Queue(pointer);
        QueueFingers();
        foreach (var pad in pads.Values) pad.ReleaseAll();
    }

    static void NameKeys()
    {
        for (var code = SDL_Scancode.SDL_SCANCODE_A; code <= SDL_Scancode.SDL_SCANCODE_NONUSBACKSLASH; code++)
        {
            var key = SystemKeys.Find(code);
            // Relies on the order of Key: Extra is the last of the character keys, so Numpad0 and
            // everything after it keep their names.
            if (key is Key.None or Key.Space or > Key.Extra) continue;
            // As for a key event: digits on French keyboards, and the Latin letters that are printed beside Greek or Cyrillic ones.
            var printed = SDL_GetKeyName(SDL_GetKeyFromScancode(code, SDL_Keymod.SDL_KMOD_NONE, true));
            // A key without a printed name keeps the display name it had.
            if (!string.IsNullOrEmpty(printed)) keyboard![key].DisplayName = printed;
        }
    }
}
