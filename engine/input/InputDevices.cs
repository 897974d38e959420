namespace Toybox;

/// <summary>All input devices and their events. System devices, tests and touch controls feed them in the same way.</summary>
public static class InputDevices
{
    static readonly List<InputDevice> present = [];
    static readonly List<InputDevice> absent = [];
    static readonly List<Gamepad> gamepads = [];
    static readonly EventQueue queue = new();
    static readonly List<BoundControl> moved = [];
    static Action<InputControl>? nextPress;

    /// <summary>Raised when a device was added, removed, disconnected or reconnected. All lists are up to date by then.</summary>
    public static event Action<InputDevice, DeviceChange>? Changed;

    /// <summary>Raised for every event of every device, before it takes effect.</summary>
    public static event Action<InputEvent>? Received;

    /// <summary>The connected devices in the order of connection. With a window, keyboard and mouse come first.</summary>
    public static IReadOnlyList<InputDevice> All => present;

    public static IReadOnlyList<Gamepad> Gamepads => gamepads;

    /// <summary>The first device of each kind, if there is one.</summary>
    public static Keyboard? Keyboard { get; private set; }
    public static Mouse? Mouse { get; private set; }
    public static Touchscreen? Touchscreen { get; private set; }

    /// <summary>The pad that was used last.</summary>
    public static Gamepad? LastGamepad { get; private set; }

    /// <summary>
    /// While set, actions ignore all devices; controls held at its end count only once released. The devices can still be read.
    /// </summary>
    public static bool ActionsRest
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var device in present.ToArray()) TellActions(device);
        }
    }

    /// <summary>The devices that belong to no user.</summary>
    public static IEnumerable<InputDevice> Unpaired => present.Where(static device => device.User is null);

    /// <summary>The horizontal direction from any player: A and D, the arrow keys, or the left stick of any pad.</summary>
    public static float Horizontal => Plain(Key.A, Key.LeftArrow, Key.D, Key.RightArrow, static stick => stick.X);

    /// <summary>The vertical direction from any player.</summary>
    public static float Vertical => Plain(Key.S, Key.DownArrow, Key.W, Key.UpArrow, static stick => stick.Y);

    /// <summary>Adds a new device.</summary>
    public static void Add(InputDevice device)
    {
        if (device.Present) return;
        absent.Remove(device);
        Connect(device);
        SafeCall.Raise(Changed, device, DeviceChange.Added);
    }

    /// <summary>Removes a device for good.</summary>
    public static void Remove(InputDevice device)
    {
        if (device.Present) Disconnect(device);
        else if (!absent.Remove(device)) return;
        device.User?.Unpair(device);
        SafeCall.Raise(Changed, device, DeviceChange.Removed);
    }

    /// <summary>Disconnects a device: everything held on it ends, and its user keeps it among the lost ones.</summary>
    public static void Pull(InputDevice device)
    {
        if (!device.Present) return;
        Disconnect(device);
        absent.Add(device);
        device.User?.Lose(device);
        SafeCall.Raise(Changed, device, DeviceChange.Disconnected);
    }

    /// <summary>Connects a pad. Gives the device that stands for it: a known one that was disconnected, or the new one.</summary>
    public static Gamepad Plug(Gamepad pad)
    {
        if (pad.Present) return pad;
        if (Returning(pad) is not { } known)
        {
            Add(pad);
            return pad;
        }
        absent.Remove(known);
        Connect(known);
        known.User?.Regain(known);
        SafeCall.Raise(Changed, known, DeviceChange.Reconnected);
        return known;
    }

    /// <summary>Calls back once, at the next press of any button on any device.</summary>
    public static void OnNextPress(Action<InputControl> told) => nextPress += told;

    /// <summary>Queues a complete state. All queued states take effect in order at the next update.</summary>
    internal static void Queue(InputDevice device, ReadOnlySpan<float> whole)
    {
        if (device.Present) queue.Add(device, whole);
    }

    internal static void QueueText(Keyboard keyboard, string text)
    {
        if (keyboard.Present) queue.Add(keyboard, text);
    }

    /// <summary>Processes all queued events. Runs once a frame, before the physics steps.</summary>
    internal static void Update()
    {
        for (var i = 0; i < present.Count; i++)
            if (present[i].EndMotion()) TellActions(present[i]);
        MultiTap.Update();
        TextEntry.Update();
        Rebinding.Update();

        SystemInput.Flush();
        queue.Swap();
        while (queue.Next(out var entry))
        {
            if (!entry.Device.Present || entry.Connection != entry.Device.Connection) continue;
            if (entry.Text is { } text)
            {
                TextEntry.Type(text);
                continue;
            }
            entry.Device.Prepare(queue.State(entry));
            Deliver(entry.Device);
        }
    }

    /// <summary>Updates the actions from a device, after its state or its muted controls have changed.</summary>
    internal static void TellActions(InputDevice device)
    {
        var heard = device.ReadForActions();
        // A callback may call this method again, so each call uses a range of the list for itself.
        var first = moved.Count;
        foreach (var listener in device.Listeners)
            if (listener.Read(heard)) moved.Add(listener);
        var end = moved.Count;
        for (var i = first; i < end; i++) moved[i].Binding.Action.OnControlMoved(moved[i]);
        moved.RemoveRange(first, end - first);
    }

    internal static void Reset()
    {
        foreach (var device in present)
        {
            device.Present = false;
            device.Listeners = [];
        }
        present.Clear();
        absent.Clear();
        ActionsRest = false;
        gamepads.Clear();
        queue.Clear();
        moved.Clear();
        nextPress = null;
        Changed = null;
        Received = null;
        Keyboard = null;
        Mouse = null;
        Touchscreen = null;
        LastGamepad = null;
    }

    // Listeners come first, then the state, then the actions: so the press that pairs a pad already counts for its new player.
    static void Deliver(InputDevice device)
    {
        var input = new InputEvent(device);
        SafeCall.Raise(Received, input);
        if (device is Gamepad pad) LastGamepad = pad;
        if (device is Keyboard keyboard) TextEntry.Handle(input, keyboard);
        if (nextPress is not null) TellPress(input);
        Rebinding.Handle(input);
        device.Apply();
        TellActions(device);
    }

    static void TellPress(InputEvent input)
    {
        foreach (var control in input.Device.Controls)
        {
            if (control.Synthetic || !input.Presses(control)) continue;
            var told = nextPress;
            nextPress = null;
            SafeCall.Raise(told, control);
            return;
        }
    }

    static void Connect(InputDevice device)
    {
        device.Name = FreeName(device.Name);
        device.Present = true;
        present.Add(device);
        RefreshLists();
        ActionSet.OnDeviceAdded(device);
    }

    // The actions end first, so that the state at rest does not look like a player who lets go.
    static void Disconnect(InputDevice device)
    {
        ActionSet.OnDeviceRemoved(device);
        device.PrepareRest();
        Deliver(device);
        (device as Gamepad)?.Rumble(0, 0);
        device.Present = false;
        device.Connection++;
        present.Remove(device);
        RefreshLists();
    }

    static void RefreshLists()
    {
        Keyboard = present.OfType<Keyboard>().FirstOrDefault();
        Mouse = present.OfType<Mouse>().FirstOrDefault();
        Touchscreen = present.OfType<Touchscreen>().FirstOrDefault();
        gamepads.Clear();
        gamepads.AddRange(present.OfType<Gamepad>());
        if (LastGamepad is { Present: false }) LastGamepad = null;
    }

    static string FreeName(string wish)
    {
        var name = wish;
        for (var number = 1; present.Concat(absent).Any(device => device.Name == name); number++) name = wish + number;
        return name;
    }

    // Pads of one model look alike, and many have no serial number: then the one that was disconnected last is the most likely.
    static Gamepad? Returning(Gamepad pad)
    {
        if (absent.Contains(pad)) return pad;
        var description = pad.Description;
        return Last(static (known, now) => now.Serial != "" && known.Serial == now.Serial)
            ?? Last(static (known, now) => now.Port != "" && known.Port == now.Port && Alike(known, now))
            ?? Last(Alike);

        Gamepad? Last(Func<DeviceDescription, DeviceDescription, bool> matches) =>
            absent.FindLast(device => device is Gamepad && matches(device.Description, description)) as Gamepad;

        static bool Alike(DeviceDescription known, DeviceDescription now) =>
            known.SameModel(now) && (known.Serial == "" || now.Serial == "" || known.Serial == now.Serial);
    }

    static float Plain(Key less, Key lessToo, Key more, Key moreToo, Func<Vector2, float> axis)
    {
        var value = 0f;
        if (Keyboard is { } keys)
            value = (keys[more].Held || keys[moreToo].Held ? 1 : 0) - (keys[less].Held || keys[lessToo].Held ? 1 : 0);
        foreach (var pad in gamepads)
            if (axis(pad.LeftStick.Vector) is var stick && Math.Abs(stick) > Math.Abs(value)) value = stick;
        return value;
    }
}

/// <summary>The way in which a device has changed.</summary>
public enum DeviceChange { Added, Removed, Disconnected, Reconnected }
