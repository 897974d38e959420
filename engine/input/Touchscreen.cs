namespace Toybox;

/// <summary>A finger on the screen.</summary>
public readonly record struct Finger(int Id, Vector2 Position);

/// <summary>A place for one finger, which the finger keeps until it is lifted.</summary>
public sealed class Touch
{
    readonly InputControl id;
    readonly InputControl position;
    readonly InputControl press;

    internal Touch(InputControl whole, InputControl id, InputControl position, InputControl press)
    {
        Control = whole;
        this.id = id;
        this.position = position;
        this.press = press;
    }

    public InputControl Control { get; }

    /// <summary>The finger's number, which can still be read after it was lifted.</summary>
    public int Id => (int)id.Value;
    public Vector2 Position => position.Vector;
    public bool Held => press.Held;
    public bool Pressed => press.Pressed;
    public bool Released => press.Released;
}

/// <summary>A touchscreen. Positions are pixels of the picture from its bottom left corner.</summary>
public sealed class Touchscreen : PointingDevice
{
    /// <summary>The most fingers at a time.</summary>
    public const int Places = 10;

    const int PlaceLength = 4;

    readonly Touch[] touches = new Touch[Places];
    readonly float[] latest = new float[(Places + 1) * PlaceLength];
    readonly long[] usedIn = new long[Places];

    public Touchscreen(string name = "Touchscreen") : base(name, "Touchscreen")
    {
        PrimaryTouch = AddTouch("primaryTouch", synthetic: true);
        for (var i = 0; i < Places; i++) touches[i] = AddTouch($"touch{i}", synthetic: false);
        Array.Fill(usedIn, -1);
    }

    /// <summary>All places for fingers, including the free ones.</summary>
    public IReadOnlyList<Touch> Touches => touches;

    /// <summary>The finger that touched first, until it is lifted.</summary>
    public Touch PrimaryTouch { get; }

    /// <summary>Queues all fingers on the screen for the next update.</summary>
    public void Queue(params ReadOnlySpan<Finger> fingers)
    {
        var wasFree = true;
        for (var place = 1; place <= Places; place++)
        {
            var slots = At(place);
            wasFree &= slots[0] == 0;
            if (slots[0] == 0 || Contains(fingers, (int)slots[3])) continue;
            slots[0] = 0;
            usedIn[place - 1] = Clock.Frame;
        }
        var primary = At(0);
        if (primary[0] != 0 && !Contains(fingers, (int)primary[3])) primary[0] = 0;
        foreach (var finger in fingers)
        {
            if (Place(finger.Id) is var place && place < 0) continue;
            usedIn[place] = Clock.Frame;
            Write(At(place + 1), finger);
            if (wasFree || (primary[0] != 0 && primary[3] == finger.Id)) Write(primary, finger);
            wasFree = false;
        }
        Queue(latest);
    }

    // The place of a lifted finger stays free for the rest of the frame if possible, so that both fingers can be read.
    int Place(int id)
    {
        var free = -1;
        for (var i = 0; i < Places; i++)
        {
            var slots = At(i + 1);
            if (slots[0] != 0 && slots[3] == id) return i;
            if (slots[0] == 0 && (free < 0 || (usedIn[free] == Clock.Frame && usedIn[i] != Clock.Frame))) free = i;
        }
        return free;
    }

    Span<float> At(int place) => latest.AsSpan(place * PlaceLength, PlaceLength);

    static bool Contains(ReadOnlySpan<Finger> fingers, int id)
    {
        foreach (var finger in fingers)
            if (finger.Id == id) return true;
        return false;
    }

    static void Write(Span<float> slots, Finger finger)
    {
        slots[0] = 1;
        slots[1] = finger.Position.X;
        slots[2] = finger.Position.Y;
        slots[3] = finger.Id;
    }

    Touch AddTouch(string name, bool synthetic)
    {
        var slot = Slots(Range.Button);
        Slots(Range.Free, PlaceLength - 1);
        var whole = AddSingle(name, ControlKind.Touch, slot, null);
        var press = AddSingle("press", ControlKind.Button, slot, whole);
        var position = AddVector("position", slot + 1, whole, synthetic: synthetic);
        var id = AddSingle("id", ControlKind.Axis, slot + 3, whole);
        return new Touch(whole, id, position, press);

        InputControl AddSingle(string called, ControlKind kind, int at, InputControl? parent) =>
            Add(new InputControl(this, parent, called, kind, InputControl.Source.Slot, at, 1) { Synthetic = synthetic });
    }
}
