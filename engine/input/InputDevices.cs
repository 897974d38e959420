namespace Toybox;

/// <summary>All devices and what they say. The system's devices, tests and touch controls come in through the same door.</summary>
public static class InputDevices
{
    static readonly List<InputDevice> present = [];
    static readonly List<InputDevice> absent = [];
    static readonly List<Gamepad> gamepads = [];
    static readonly EventQueue queue = new();
    static readonly List<BoundControl> moved = [];
    static Action<InputControl>? nextPress;

    /// <summary>A device came, went, lost its cable or got it back. All lists are up to date by then.</summary>
    public static event Action<InputDevice, DeviceChange>? Changed;

    /// <summary>Every event of every device, before it takes effect.</summary>
    public static event Action<InputEvent>? Received;

    /// <summary>The devices that are there, as they came. With a window, keyboard and mouse come first.</summary>
    public static IReadOnlyList<InputDevice> All => present;

    public static IReadOnlyList<Gamepad> Gamepads => gamepads;

    /// <summary>The first device of each kind, if there is one.</summary>
    public static Keyboard? Keyboard { get; private set; }
    public static Mouse? Mouse { get; private set; }
    public static Touchscreen? Touchscreen { get; private set; }

    /// <summary>The pad that spoke last.</summary>
    public static Gamepad? LastGamepad { get; private set; }

    /// <summary>While set, no action hears any device, and afterwards only what was released first. The devices can still be read.</summary>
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

    /// <summary>Left and right of whoever moves: A and D, the arrows, the left stick of any pad.</summary>
    public static float Horizontal => Plain(Key.A, Key.LeftArrow, Key.D, Key.RightArrow, static stick => stick.X);

    /// <summary>Down and up of whoever moves.</summary>
    public static float Vertical => Plain(Key.S, Key.DownArrow, Key.W, Key.UpArrow, static stick => stick.Y);

    /// <summary>Enters a new device.</summary>
    public static void Add(InputDevice device)
    {
        if (device.Present) return;
        absent.Remove(device);
        Enter(device);
        Guard.Raise(Changed, device, DeviceChange.Added);
    }

    /// <summary>Takes a device out for good.</summary>
    public static void Remove(InputDevice device)
    {
        if (device.Present) Leave(device);
        else if (!absent.Remove(device)) return;
        device.User?.Unpair(device);
        Guard.Raise(Changed, device, DeviceChange.Removed);
    }

    /// <summary>The cable is pulled: everything held ends, the device waits among its user's lost ones.</summary>
    public static void Pull(InputDevice device)
    {
        if (!device.Present) return;
        Leave(device);
        absent.Add(device);
        device.User?.Lose(device);
        Guard.Raise(Changed, device, DeviceChange.Disconnected);
    }

    /// <summary>A pad is plugged in. Gives the device that it is: one that was away, given back to its user, or the new one.</summary>
    public static Gamepad Plug(Gamepad pad)
    {
        if (pad.Present) return pad;
        if (Returning(pad) is not { } known)
        {
            Add(pad);
            return pad;
        }
        absent.Remove(known);
        Enter(known);
        known.User?.Regain(known);
        Guard.Raise(Changed, known, DeviceChange.Reconnected);
        return known;
    }

    /// <summary>Calls back once, on the next press of any button on any device.</summary>
    public static void OnNextPress(Action<InputControl> told) => nextPress += told;

    /// <summary>Queues a whole state; all queued ones act in order at the next update.</summary>
    internal static void Queue(InputDevice device, ReadOnlySpan<float> whole)
    {
        if (device.Present) queue.Add(device, whole);
    }

    internal static void QueueText(Keyboard keyboard, string text)
    {
        if (keyboard.Present) queue.Add(keyboard, text);
    }

    /// <summary>Reads everything that was queued. Runs once a frame, before the physics steps.</summary>
    internal static void Update()
    {
        for (var i = 0; i < present.Count; i++)
            if (present[i].EndMotion()) TellActions(present[i]);
        MultiTap.Update();
        TextEntry.Update();
        Rebinding.Update();

        SystemInput.Flush();
        queue.Turn();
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

    /// <summary>Lets the actions hear a device anew, after its state or what is muted has changed.</summary>
    internal static void TellActions(InputDevice device)
    {
        var heard = device.Hear();
        // A callback may lead here again, so each call uses its own stretch of the list.
        var first = moved.Count;
        foreach (var listener in device.Listeners)
            if (listener.Hear(heard)) moved.Add(listener);
        var end = moved.Count;
        for (var i = first; i < end; i++) moved[i].Binding.Action.Hear(moved[i]);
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

    // Listeners first, then the state, then the actions: the press that pairs a pad counts for its new player.
    static void Deliver(InputDevice device)
    {
        var input = new InputEvent(device);
        Guard.Raise(Received, input);
        if (device is Gamepad pad) LastGamepad = pad;
        if (device is Keyboard keyboard) TextEntry.Hear(input, keyboard);
        if (nextPress is not null) TellPress(input);
        Rebinding.Hear(input);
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
            Guard.Raise(told, control);
            return;
        }
    }

    static void Enter(InputDevice device)
    {
        device.Name = FreeName(device.Name);
        device.Present = true;
        present.Add(device);
        TakeStock();
        ActionSet.Enter(device);
    }

    // First its actions end, so that the last state does not look like a player who lets go.
    static void Leave(InputDevice device)
    {
        ActionSet.Leave(device);
        device.PrepareRest();
        Deliver(device);
        (device as Gamepad)?.Rumble(0, 0);
        device.Present = false;
        device.Connection++;
        present.Remove(device);
        TakeStock();
    }

    static void TakeStock()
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

    // Pads of one model look alike and many tell no serial number: then the one lost last is the likeliest.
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

/// <summary>What happened to a device.</summary>
public enum DeviceChange { Added, Removed, Disconnected, Reconnected }
