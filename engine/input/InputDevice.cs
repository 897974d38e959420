namespace Toybox;

/// <summary>The base of input devices. A device object lives as long as the program, even while it is disconnected.</summary>
public abstract class InputDevice
{
    readonly List<InputControl> controls = [];
    readonly Dictionary<string, InputControl> byPath = [];
    readonly List<Range> ranges = [];
    float[] state = [];
    float[] incoming = [];
    float[] heard = [];
    bool[] muted = [];

    protected InputDevice(string name, string layout)
    {
        Name = name;
        DisplayName = name;
        Layout = layout;
    }

    /// <summary>The range of a value in the device's state.</summary>
    protected enum Range { Button, Axis, Free, Motion }

    /// <summary>The name in paths; unique among the devices.</summary>
    public string Name { get; internal set; }

    public string DisplayName { get; init; }

    /// <summary>The name of this kind of device in stored settings. It never changes.</summary>
    public string Layout { get; }

    public DeviceDescription Description { get; init; } = new();

    /// <summary>Whether the device is connected and in the device list.</summary>
    public bool Present { get; internal set; }

    /// <summary>All controls, parts after their whole, in an order that never changes.</summary>
    public IReadOnlyList<InputControl> Controls => controls;

    /// <summary>The player to whom the device belongs, even while it is disconnected.</summary>
    public InputUser? User { get; internal set; }

    /// <summary>Whether nothing on the device is moved or pressed.</summary>
    public bool AtRest
    {
        get
        {
            for (var i = 0; i < state.Length; i++)
                if (ranges[i] is Range.Button or Range.Axis && state[i] != 0) return false;
            return true;
        }
    }

    /// <summary>A number that grows with each disconnection, so that older queued events can be dropped.</summary>
    internal int Connection { get; set; }

    /// <summary>
    /// The bindings that use this device. The array is replaced as a whole, so that loops over the old one go on undisturbed.
    /// </summary>
    internal BoundControl[] Listeners { get; set; } = [];

    internal ReadOnlySpan<float> State => state;
    internal ReadOnlySpan<float> Incoming => incoming;
    internal int StateLength => ranges.Count;

    /// <summary>The control at a path such as "leftStick/left", if there is one.</summary>
    public InputControl? Find(string localPath) => byPath.GetValueOrDefault(localPath);

    /// <summary>Whether the device's type, or one of its base types, has this name.</summary>
    public bool Is(string kind)
    {
        for (var type = GetType(); type != typeof(InputDevice); type = type.BaseType!)
            if (type.Name == kind) return true;
        return false;
    }

    public override string ToString() => Name;

    private protected int Slots(Range range, int count = 1)
    {
        ranges.AddRange(Enumerable.Repeat(range, count));
        state = new float[ranges.Count];
        incoming = new float[ranges.Count];
        heard = new float[ranges.Count];
        muted = new bool[ranges.Count];
        return ranges.Count - count;
    }

    private protected InputControl Add(InputControl control)
    {
        controls.Add(control);
        byPath.Add(control.LocalPath, control);
        return control;
    }

    private protected InputControl AddButton(string name, int slot, InputControl? parent = null, string? usage = null) =>
        Add(new InputControl(this, parent, name, ControlKind.Button, InputControl.Source.Slot, slot, 1) { Usage = usage });

    private protected InputControl AddVector(string name, int slot, InputControl? parent = null, bool noisy = false, bool synthetic = false)
    {
        return Add(new InputControl(this, parent, name, ControlKind.Vector, InputControl.Source.Pair, slot, 2)
        {
            Noisy = noisy,
            Synthetic = synthetic,
        });
    }

    private protected InputControl AddStick(string name, int slot)
    {
        var stick = Add(new InputControl(this, null, name, ControlKind.Stick, InputControl.Source.Pair, slot, 2));
        Add(new InputControl(this, stick, "x", ControlKind.Axis, InputControl.Source.Slot, slot, 1));
        Add(new InputControl(this, stick, "y", ControlKind.Axis, InputControl.Source.Slot, slot + 1, 1));
        AddHalf("up", InputControl.Source.Positive, slot + 1);
        AddHalf("down", InputControl.Source.Negative, slot + 1);
        AddHalf("left", InputControl.Source.Negative, slot);
        AddHalf("right", InputControl.Source.Positive, slot);
        return stick;

        void AddHalf(string half, InputControl.Source source, int at) =>
            Add(new InputControl(this, stick, half, ControlKind.Button, source, at, 1) { Synthetic = true });
    }

    private protected void Queue(ReadOnlySpan<float> whole) => InputDevices.Queue(this, whole);

    /// <summary>Makes a queued state the incoming one; NaN and infinity count as 0.</summary>
    internal void Prepare(ReadOnlySpan<float> whole)
    {
        for (var i = 0; i < incoming.Length; i++)
        {
            var value = float.IsFinite(whole[i]) ? whole[i] : 0;
            incoming[i] = ranges[i] switch
            {
                Range.Button => Math.Clamp(value, 0, 1),
                Range.Axis => Math.Clamp(value, -1, 1),
                _ => value,
            };
        }
    }

    /// <summary>Makes everything at rest the incoming state, except for positions.</summary>
    internal void PrepareRest()
    {
        for (var i = 0; i < incoming.Length; i++) incoming[i] = ranges[i] == Range.Free ? state[i] : 0;
    }

    /// <summary>Makes the incoming state the present one.</summary>
    internal void Apply()
    {
        for (var i = 0; i < state.Length; i++) state[i] = ranges[i] == Range.Motion ? state[i] + incoming[i] : incoming[i];
        foreach (var control in controls) control.Follow(state);
    }

    /// <summary>Ends the motion of the last frame; true when there was any.</summary>
    internal bool EndMotion()
    {
        var any = false;
        for (var i = 0; i < state.Length; i++)
        {
            if (ranges[i] != Range.Motion || state[i] == 0) continue;
            state[i] = 0;
            any = true;
        }
        return any;
    }

    /// <summary>The state as actions see it, without muted controls.</summary>
    internal ReadOnlySpan<float> ReadForActions()
    {
        for (var i = 0; i < state.Length; i++)
        {
            muted[i] = state[i] != 0 && (muted[i] || InputDevices.ActionsRest && ranges[i] != Range.Free);
            heard[i] = muted[i] || IsDeaf(i) ? 0 : state[i];
        }
        return heard;
    }

    /// <summary>Hides a control from actions until it has been released.</summary>
    internal void Mute(InputControl control)
    {
        for (var i = 0; i < control.SlotCount; i++) muted[control.Slot + i] = true;
    }

    /// <summary>Whether actions ignore a value of the state at present.</summary>
    private protected virtual bool IsDeaf(int slot) => false;
}
