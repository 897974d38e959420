using KZ.Input;

namespace KZ.MobileControls;

// Turns touches into the state of the virtual gamepad, and into requests to run and to climb, which no gamepad has.
public sealed partial class MobileTouchControls
{
    readonly Dictionary<GamepadButton, bool> _aggregate = [];
    EngineInputSystemManager? _inputManager;
    bool _selectWasDown;
    int _selectLabelState = -1;

    /// <summary>Whether a user's touch stick asks the bruiser to run.</summary>
    public static bool IsRunRequestedFor(InputUser user) => _instance.Live() is { } live && live.stick is { IsRunning: true } && live.BelongsTo(user);

    /// <summary>Whether a user's gesture in the simplified mode asks the bruiser to climb.</summary>
    public static bool IsClimbRequestedFor(InputUser user) => _instance.Live() is { _treparGesto: true } live && live.BelongsTo(user);

    bool BelongsTo(InputUser user) => _wasVisible && VirtualGamepadFeed.IsReady && user.Valid && VirtualGamepadFeed.Device!.User == user;

    /// <summary>The position of a pointer that is down. A negative id means the mouse with its left button.</summary>
    public static bool PosicionDelDedo(int pointerId, out Vector2 position)
    {
        if (pointerId >= 0) return TouchPointerUtility.TryGetFinger(pointerId, out position);
        position = InputDevices.Mouse?.Position ?? default;
        return InputDevices.Mouse is { LeftButton.Held: true };
    }

    void PushInput()
    {
        VirtualGamepadFeed.SetStick(stick != null ? stick.Value : Vector2.Zero);
        _aggregate.Clear();
        var menu = IsMenuScene;
        foreach (var button in buttons)
        {
            if (button == null || !button.ActiveAndEnabled || button.sinMando || button.rolSimple != 0) continue;
            if (menu || button.gamepadButton != GamepadButton.Select)
            {
                Sumar(button.gamepadButton, button.IsDown);
                continue;
            }
            // During a match this button changes the camera angle.
            if (button.IsDown && !_selectWasDown) CMVcamTargeter.RequestCycleAngle();
            _selectWasDown = button.IsDown;
            _aggregate[GamepadButton.Select] = false;
        }
        AplicarSimplificados();
        RefreshSelectLabel(inGame: !menu);
        foreach (var (button, pressed) in _aggregate) VirtualGamepadFeed.SetButton(button, pressed);
        VirtualGamepadFeed.Flush();
    }

    /// <summary>Presses a gamepad button if any of several touch controls does.</summary>
    void Sumar(GamepadButton button, bool pressed) => _aggregate[button] = pressed || _aggregate.GetValueOrDefault(button);

    void RefreshSelectLabel(bool inGame)
    {
        if (_selectLabelState == (inGame ? 1 : 0)) return;
        _selectLabelState = inGame ? 1 : 0;
        foreach (var button in buttons)
        {
            if (button == null || button.isZone || button.gamepadButton != GamepadButton.Select || button.sinMando) continue;
            button.letter = inGame ? "CAM" : "SEL";
            button.ApplyStyle();
        }
    }

    // The user of the virtual gamepad gets the touch screen as well.
    void TryPairTouchscreenWithVirtualUser()
    {
        if (!VirtualGamepadFeed.IsReady || InputDevices.Touchscreen is not { } screen) return;
        if (_inputManager == null) _inputManager = EngineInputSystemManager.HasInstance ? EngineInputSystemManager.Instance : null;
        if (_inputManager == null || VirtualGamepadFeed.Device!.User is not { } user || screen.User == user) return;
        try
        {
            _inputManager.AddDevice(screen, _inputManager.GetUserIndex(user), false);
        }
        catch (Exception error)
        {
            Log.Warning($"[MobileControls] No se pudo emparejar la pantalla tactil con el mando virtual: {error.Message}");
        }
    }

    void DeslizarDedos()
    {
        if (!slideBetweenButtons || IsMenuScene) return;
        var camera = _lienzo.Live()?.Eye;
        foreach (var button in buttons)
        {
            if (button == null || !button.ActiveAndEnabled || button.GrupoDeslizar == 0 || !button.TouchPressed) continue;
            if (!PosicionDelDedo(button.DedoActual, out var at) || button.ContienePunto(at, camera)) continue;
            foreach (var other in buttons)
            {
                if (other == null || !other.ActiveAndEnabled || other.GrupoDeslizar != button.GrupoDeslizar || other.TouchPressed) continue;
                if (!other.ContienePunto(at, camera)) continue;
                var finger = button.DedoActual;
                button.SoltarDedo();
                other.TomarDedo(finger);
                break;
            }
        }
    }

    // A thumb that has stayed on the stick during a pause goes on moving the bruiser.
    void ResumeTouches()
    {
        foreach (var control in (ReadOnlySpan<FingerControl?>)[stick, pad, stickZone, simpleStickZone])
            if (control != null && control.ActiveAndEnabled) control.Resume();
    }

    void ReleaseEverything()
    {
        _selectWasDown = false;
        if (stick != null) stick.ResetInput();
        if (pad != null) pad.ReleaseAll();
        if (stickZone != null) stickZone.ReleaseAll();
        SoltarSimplificados();
        foreach (var button in buttons)
            if (button != null) button.ClearPadPress();
        VirtualGamepadFeed.ReleaseAll();
    }
}
