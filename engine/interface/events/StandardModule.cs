/*
 * Runs the pointers first, so that a press can change the selection before the keys and pads act
 * on it. What follows goes to the selected object in a fixed order: the update, then a move, then
 * submit or cancel. A used update or move ends the frame's work. Direction and repeat time are
 * kept between frames, so a held push repeats at intervals.
 */
namespace Toybox;

/// <summary>The input module for the interface: any mouse, finger, keyboard or pad controls it.</summary>
public sealed class StandardModule : PointerModule
{
    const float DeadZone = 0.5f;
    const double FirstRepeat = 0.4, NextRepeat = 0.12;

    /// <summary>
    /// Reused for the update events, and replaced when the event system is a different one.
    /// </summary>
    InterfaceEvent? shared;
    MoveDirection held = MoveDirection.None;
    double repeatAt;
    bool lettersType;

    public override void Process()
    {
        PointWithMouse();
        PointWithFingers();
        if (System is not { } system || DeveloperGui.TakesKeys) return;
        if (system.Selected is not { } selected)
        {
            // Without a selection, the first push selects a control.
            if (ReadMove() != Vector2.Zero && FirstControl() is { } first) first.Select();
            return;
        }
        var e = shared is not null && ReferenceEquals(shared.System, system) ? shared : shared = new InterfaceEvent(system);
        e.Used = false;
        Events.Send(selected, EventKind.UpdateSelected, e);
        if (e.Used) return;
        // Sending marks a move as used, so a component that takes it holds back submit and cancel
        // in this frame, unless its handler clears the mark.
        if (Steer(system)) return;
        if (Pressed(Key.Enter, Key.NumpadEnter, GamepadButton.South) || (!TextEntry.Active && InputDevices.Keyboard is { } keys && keys[Key.Space].Pressed))
            Events.Send(system.Selected, EventKind.Submit, new InterfaceEvent(system));
        else if (Pressed(Key.Escape, Key.None, GamepadButton.East))
            Events.Send(system.Selected, EventKind.Cancel, new InterfaceEvent(system));
    }

    /// <summary>
    /// A new direction moves at once, and a held one repeats: a push at 10.0 s is sent then, from
    /// 10.4 s on, and about every 0.12 s after that. Letting go stores None, so the next push
    /// counts as new.
    /// </summary>
    bool Steer(EventSystem system)
    {
        var vector = ReadMove();
        // Equal axes count as vertical: Right and Up together give (1, 1), which is Up.
        var direction = MoveEvent.DirectionOf(vector, DeadZone);
        if (direction != held)
        {
            held = direction;
            repeatAt = Clock.RealNow + FirstRepeat;
        }
        else if (direction == MoveDirection.None || Clock.RealNow < repeatAt) return false;
        else repeatAt = Clock.RealNow + NextRepeat;
        if (direction == MoveDirection.None) return false;
        var e = new MoveEvent(system, direction, vector);
        Events.Send(system.Selected, EventKind.Move, e);
        return e.Used;
    }

    Vector2 ReadMove()
    {
        var vector = Vector2.Zero;
        if (InputDevices.Keyboard is { } keyboard)
        {
            vector = Arrows(keyboard, Key.LeftArrow, Key.RightArrow, Key.DownArrow, Key.UpArrow);
            // A letter key that was used for typing moves the selection only after it has been released.
            var letters = Arrows(keyboard, Key.A, Key.D, Key.S, Key.W);
            lettersType = TextEntry.Active || (lettersType && letters != Vector2.Zero);
            if (!lettersType) vector += letters;
        }
        // Pads replace the keyboard's vector instead of adding to it. A later pad overrides an
        // earlier one, and a pad's cross overrides its stick.
        for (var i = 0; i < InputDevices.Gamepads.Count; i++)
        {
            var pad = InputDevices.Gamepads[i];
            var stick = pad.LeftStick.Vector;
            if (stick.LengthSquared() > DeadZone * DeadZone) vector = stick;
            var cross = pad.Dpad.Vector;
            if (cross != Vector2.Zero) vector = cross;
        }
        return vector;
    }

    /// <summary>
    /// Opposite keys held together cancel out to 0.
    /// </summary>
    static Vector2 Arrows(Keyboard keyboard, Key left, Key right, Key down, Key up) => new(
        (keyboard[right].Held ? 1 : 0) - (keyboard[left].Held ? 1 : 0), (keyboard[up].Held ? 1 : 0) - (keyboard[down].Held ? 1 : 0));

    static bool Pressed(Key key, Key other, GamepadButton button)
    {
        // Key.None as the second key means that there is none, so it is not looked up.
        if (InputDevices.Keyboard is { } keyboard && (keyboard[key].Pressed || (other != Key.None && keyboard[other].Pressed))) return true;
        for (var i = 0; i < InputDevices.Gamepads.Count; i++)
            if (InputDevices.Gamepads[i][button].Pressed) return true;
        return false;
    }

    static Control? FirstControl()
    {
        foreach (var control in Control.All)
            if (control.IsInteractable && control.Navigation.Mode != NavigationMode.None) return control;
        return null;
    }
}
