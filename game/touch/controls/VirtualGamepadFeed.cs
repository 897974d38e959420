namespace KZ.MobileControls;

/// <summary>
/// The virtual gamepad that the touch controls drive. The game treats it like a physical one. It sends at most one event a frame.
/// </summary>
public static class VirtualGamepadFeed
{
    public const string DeviceName = "MobileVirtualGamepad";

    static Gamepad? _device;
    static GamepadState _state;
    static bool _dirty;

    public static Gamepad? Device => _device;

    public static bool IsReady => _device is { Present: true };

    /// <summary>Finds or creates the virtual gamepad. Surplus ones are removed.</summary>
    public static bool EnsureDevice()
    {
        if (IsReady) return true;
        _device = null;
        try
        {
            foreach (var pad in InputDevices.Gamepads.ToArray())
            {
                if (!pad.Name.StartsWith(DeviceName, StringComparison.Ordinal)) continue;
                if (_device is null) _device = pad;
                else InputDevices.Remove(pad);
            }
            if (_device is null) InputDevices.Add(_device = new Gamepad(DeviceName));
        }
        catch (Exception error)
        {
            Log.Warning($"[MobileControls] No se pudo crear el mando virtual: {error.Message}");
            _device = null;
        }
        Forget();
        return IsReady;
    }

    public static void RemoveDevice()
    {
        if (IsReady) InputDevices.Remove(_device!);
        _device = null;
        Forget();
    }

    public static void SetStick(Vector2 value)
    {
        if (!IsReady || Vector2.DistanceSquared(value, _state.LeftStick) < 1e-10f) return;
        _state.LeftStick = value;
        _dirty = true;
    }

    public static void SetButton(GamepadButton button, bool pressed)
    {
        if (!IsReady) return;
        var state = _state.With(button, pressed);
        if (state == _state) return;
        _state = state;
        _dirty = true;
    }

    /// <summary>Sends the state, if it has changed.</summary>
    public static void Flush()
    {
        if (_dirty && IsReady) _device!.Queue(_state);
        _dirty = false;
    }

    /// <summary>Releases all buttons and the stick at once.</summary>
    public static void ReleaseAll()
    {
        _state = default;
        _dirty = IsReady;
        Flush();
    }

    internal static void ResetStatics()
    {
        _device = null;
        Forget();
    }

    static void Forget() => (_state, _dirty) = (default, false);
}
