namespace Toybox;

[Flags]
public enum MouseButtons { None, Left = 1, Right = 2, Middle = 4, Back = 8, Forward = 16 }

/// <summary>All mice of the system as one device. Positions are pixels of the picture from its bottom left corner.</summary>
public sealed class Mouse : PointingDevice
{
    /// <summary>The value of one notch of the wheel.</summary>
    public const float Notch = 120;

    readonly InputControl position;
    readonly InputControl motion;
    readonly InputControl wheel;

    public Mouse(string name = "Mouse") : base(name, "Mouse")
    {
        position = AddVector("position", Slots(Range.Free, 2), noisy: true);
        motion = AddVector("motion", Slots(Range.Motion, 2), noisy: true);
        wheel = AddVector("scroll", Slots(Range.Motion, 2));
        LeftButton = AddButton("leftButton", Slots(Range.Button));
        RightButton = AddButton("rightButton", Slots(Range.Button));
        MiddleButton = AddButton("middleButton", Slots(Range.Button));
        AddButton("backButton", Slots(Range.Button));
        AddButton("forwardButton", Slots(Range.Button));
    }

    public Vector2 Position => position.Vector;

    /// <summary>The movement in this frame, in pixels.</summary>
    public Vector2 Motion => motion.Vector;

    /// <summary>The turn of the wheel in this frame, 120 for a notch; up and right are positive.</summary>
    public Vector2 Wheel => wheel.Vector;

    public InputControl LeftButton { get; }
    public InputControl RightButton { get; }
    public InputControl MiddleButton { get; }

    /// <summary>Queues a complete state for the next update. Motion and wheel add up within a frame.</summary>
    public void Queue(Vector2 at, MouseButtons held = MouseButtons.None, Vector2 moved = default, Vector2 turned = default)
    {
        Span<float> whole = [at.X, at.Y, moved.X, moved.Y, turned.X, turned.Y, 0, 0, 0, 0, 0];
        for (var i = 0; i < 5; i++) whole[6 + i] = ((int)held >> i) & 1;
        Queue(whole);
    }
}
