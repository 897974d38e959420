/*
 * Builds the canvas of touch controls in code and adds the extra elements that a layout lacks.
 * CreateDefaultHierarchy makes the safe area, stick, pad and eight buttons first, then the
 * component that receives them as references. EnsureExtraElements works on an existing set and can
 * be repeated, since it creates an element only where its field is null. Positions count from the
 * anchor, so a negative x leads inwards from the right edge and a negative y down from the top.
 */
using KZ.UI;

namespace KZ.MobileControls;

// Creates the set of controls in code. Sizes are in units of a screen of 1920 by 1080.
public sealed partial class MobileTouchControls
{
    static Colour Pale => new(1, 1, 1, 0.95f);
    static Colour Sky => new(0.35f, 0.8f, 1);

    /// <summary>Creates the canvas with stick, action pad and buttons, and the component that runs them.</summary>
    public static MobileTouchControls CreateDefaultHierarchy(Sprite? circle, Sprite? ring, Sprite? rounded)
    {
        MobileTouchControls? controls = null;
        var canvas = MenuKit.Canvas(ResourcePath, SortingOrders.TouchControls);
        canvas.GameObject.Layer = InterfaceLayer;
        canvas.GameObject.Add<ControlGroup>();
        var root = NewRect("Safe Area", canvas);
        Stretch(root);

        var (topLeft, top, topRight) = (Vector2.UnitY, new Vector2(0.5f, 1), Vector2.One);
        var left = Button("LT", topLeft, new(40, -40), new(240, 100), GamepadButton.LeftShoulder, "LT", 44);
        var right = Button("RT", topRight, new(-40, -40), new(240, 100), GamepadButton.RightShoulder, "RT", 44);
        var pause = Button("Pause", top, new(0, -40), new(120, 80), GamepadButton.Start, "II", 40);
        // With widths of 120 and centres 150 apart, 30 units stay free between this button and the
        // pause button.
        var select = Button("Select", top, new(-150, -40), new(120, 80), GamepadButton.Select, "SEL", 34);

        var stick = CreateStick(root, circle);
        var pad = CreatePad(root, circle);

        // The four face buttons lie 250 units from the pad's centre at (-360, 360). That is the
        // pad's radius of 165 plus the button's 85, so their edges just meet.
        var north = Face("Y", new(-360, 610), GamepadButton.North, "LEVANTAR", new(1, 0.83f, 0.1f));
        var west = Face("X", new(-610, 360), GamepadButton.West, "PATADA", new(0.23f, 0.51f, 0.96f));
        var east = Face("B", new(-110, 360), GamepadButton.East, "CABEZAZO", new(0.94f, 0.27f, 0.27f));
        var south = Face("A", new(-360, 110), GamepadButton.South, "SALTAR", new(0.13f, 0.77f, 0.37f));
        // Angles run anticlockwise from the right, and each has to match the place of its button
        // round the pad.
        pad.targets =
        [
            new() { button = east, angleDegrees = 0 }, new() { button = north, angleDegrees = 90 },
            new() { button = west, angleDegrees = 180 }, new() { button = south, angleDegrees = 270 },
        ];

        controls = canvas.GameObject.Add<MobileTouchControls>(driver =>
        {
            driver.circleSprite = circle;
            driver.ringSprite = ring;
            driver.roundedSprite = rounded;
            driver.layoutRoot = root;
            driver.stick = stick;
            driver.pad = pad;
            driver.buttons = [north, west, east, south, left, right, pause, select];
        });
        // Has to sit on the same object as the controls, because ForcesControlsInEditor looks for
        // it there.
        canvas.GameObject.Add<MobileControlsMouseSimulator>();
        return controls;

        // The corner serves as both anchor and pivot, so the position is the gap to the screen's
        // edges: (40, -40) puts the upper left corner of LT 40 units in and 40 down.
        TouchActionButton Button(string name, Vector2 corner, Vector2 position, Vector2 size, GamepadButton button, string letter, float letterSize)
        {
            var made = CreateButton(root, name, corner, corner, position, size, button, letter, "", Pale, TouchActionButton.Shape.RoundedRect, letterSize, 0);
            made.backgroundSprite = rounded;
            return made;
        }

        // Here the position is the button's centre, counted from the lower right corner. The name
        // is also the letter shown.
        TouchActionButton Face(string name, Vector2 position, GamepadButton button, string caption, Colour colour)
        {
            var made = CreateButton(root, name, Vector2.UnitX, new(0.5f), position, new(170), button, name, caption, colour, TouchActionButton.Shape.Circle, 72, 22);
            made.backgroundSprite = circle;
            return made;
        }
    }

    public static TouchActionButton CreateButton(
        RectArea parent, string name, Vector2 anchor, Vector2 pivot, Vector2 position, Vector2 size, GamepadButton gamepadButton,
        string letter, string caption, Colour accent, TouchActionButton.Shape shape, float letterSize, float captionSize)
    {
        var area = NewRect(name, parent);
        Place(area, anchor, pivot, position, size);
        // This image takes the touches for the whole area, as the ring and the texts let pointers
        // through.
        AddImage(area, Colour.Clear, true);
        var ring = NewRect("Ring", area);
        Stretch(ring);
        AddImage(ring, accent, false);
        var round = shape == TouchActionButton.Shape.Circle;
        // The letter moves up only to make room for a caption. On a round button of 170 it sits
        // 23.8 above the centre and is 93.5 high, with the caption 51 below the centre. Without a
        // caption it stays in the middle.
        AddText("Letter", area, round && caption != "" ? size.Y * 0.14f : 0, size.Y * (round ? 0.55f : 0.8f));
        if (round) AddText("Caption", area, size.Y * -0.3f, size.Y * 0.24f);
        // Only round buttons take accentColor and borderColor from the accent. Rectangular ones
        // get fixed pale colours, whatever accent is passed.
        return area.GameObject.Add<TouchActionButton>(button =>
        {
            button.gamepadButton = gamepadButton;
            button.letter = letter;
            button.caption = caption;
            button.shape = shape;
            (button.letterSize, button.captionSize) = (letterSize, captionSize);
            (button.accentColor, button.borderColor) = round ? (accent, accent) : (Pale, new Colour(1, 1, 1, 0.9f));
        });
    }

    /// <summary>Creates a trigger zone: an area in an upper corner that acts as a shoulder button, behind all other controls.</summary>
    public static TouchActionButton CreateTriggerZone(RectArea parent, bool left)
    {
        var (letter, corner) = left ? ("LT", Vector2.UnitY) : ("RT", Vector2.One);
        var area = CreateZone(parent, letter + " Zone", corner, new(620, 360));
        AddText("Letter", area, 0, 70);
        var zone = area.GameObject.Add<TouchActionButton>(button =>
        {
            // Keeps the zone out of the search for the pause and select buttons in
            // CreateSummonButton.
            button.isZone = true;
            button.shape = TouchActionButton.Shape.RoundedRect;
            button.gamepadButton = left ? GamepadButton.LeftShoulder : GamepadButton.RightShoulder;
            button.letter = letter;
            button.caption = "";
            button.letterSize = 44;
            button.borderWidth = 3;
            (button.accentColor, button.borderColor) = (Sky.WithAlpha(0.55f), Sky.WithAlpha(0.45f));
            (button.fillColor, button.pressedFillColor) = (Sky.WithAlpha(0.06f), Sky.WithAlpha(0.3f));
            // A zone keeps its size under the finger; the press shows in the fill, which goes from
            // 0.06 to 0.3, and in the alpha.
            button.pressedScale = 1;
            button.idleAlpha = 0.8f;
            button.pressedAlpha = 1;
        });
        area.GameObject.Add<TouchZoneMarker>();
        return zone;
    }

    /// <summary>Creates the area in which the stick jumps to the finger.</summary>
    public static FloatingStickZone CreateStickZone(RectArea parent, VirtualStick stick)
    {
        // Large enough to hold the default stick at rest, which spans 110 to 550 across and 100 to
        // 540 up.
        var area = CreateZone(parent, "Stick Zone", Vector2.Zero, new(820, 640));
        var label = AddText("Label", area, 0, 40);
        // Moves the text from the middle to the top edge. Its centre is 32 below the edge and its
        // height 40, so 12 units stay free above it.
        label.Area!.AnchorMin = Vector2.UnitY;
        label.Area.AnchorMax = Vector2.One;
        label.Area.AnchoredPosition = new(0, -32);
        label.Text = "JOYSTICK";
        label.Size = 26;
        return area.GameObject.Add<FloatingStickZone>(zone => (zone.stick, zone.label) = (stick, label));
    }

    /// <summary>Adds the trigger zones, the summon button and the stick zone if they are missing.</summary>
    public void EnsureExtraElements()
    {
        ResolveReferences();
        // Adds nothing unless there is a layout root apart from the component's own area.
        if (layoutRoot == null || layoutRoot == Area) return;
        if (leftZone == null) leftZone = CreateTriggerZone(layoutRoot, left: true);
        if (rightZone == null) rightZone = CreateTriggerZone(layoutRoot, left: false);
        if (summonButton == null) summonButton = CreateSummonButton();
        // Also done for zones that already existed, so that they are in the button list as well;
        // Enter skips those that are.
        Enter(leftZone);
        Enter(rightZone);
        if (summonButton != null) Enter(summonButton);
        // Comes after the trigger zones: each new zone goes to index 0, so a new stick zone lies
        // behind them.
        if (stickZone == null && stick != null) stickZone = CreateStickZone(layoutRoot, stick);
    }

    /// <summary>Creates the summon button as a copy of the pause button, on that button's free side; null without a pause button.</summary>
    public TouchActionButton? CreateSummonButton()
    {
        // The list may have empty places, and the last match wins.
        var pause = Array.FindLast(buttons, static button => button != null && !button.isZone && button.gamepadButton == GamepadButton.Start);
        var select = Array.FindLast(buttons, static button => button != null && !button.isZone && button.gamepadButton == GamepadButton.Select);
        if (pause == null) return null;
        // The copy brings the pause button's size, anchors and look along, so only the differences
        // are set below.
        var copy = pause.GameObject.Copy(pause.Transform.Parent);
        copy.Name = "Summon";
        // The copied pause icons would otherwise show beside the plus sign.
        foreach (var name in (ReadOnlySpan<string>)["Icon", "IconShadow"])
            if (copy.Transform.Find(name) is { } old) old.GameObject.Destroy();
        copy.Transform.Index = pause.Transform.Index + 1;

        const float usual = 30;
        var area = pause.Area!;
        var own = (RectArea)copy.Transform;
        var gap = usual;
        // Positions can be compared only if both buttons count from the same anchor; otherwise the
        // usual gap is used.
        if (select != null && select.Area!.AnchorMin == area.AnchorMin)
        {
            // Repeats the gap between the two buttons. With the default set, 150 - (120 + 120) / 2
            // = 30, so the new button lands at 30 + 120 = 150, opposite the select button.
            gap = MathF.Abs(area.AnchoredPosition.X - select.Area.AnchoredPosition.X) - (area.Size.X + select.Area.Size.X) / 2;
            // Buttons that touch or overlap give no usable gap.
            if (gap <= 0) gap = usual;
        }
        own.AnchoredPosition = area.AnchoredPosition + new Vector2(gap + area.Size.X, 0);
        var button = copy.Get<TouchActionButton>()!;
        button.sinMando = true;
        button.letter = "+";
        button.caption = "";
        button.iconSprite = null;
        // Comes last, so that the new letter and the missing icon are taken into account.
        button.ApplyStyle();
        return button;
    }

    static VirtualStick CreateStick(RectArea root, Sprite? circle)
    {
        var area = NewRect("Stick", root);
        Place(area, Vector2.Zero, new(0.5f), new(330, 320), new(440));
        AddImage(area, new(1, 1, 1, 0.18f), true);
        var knob = NewRect("Knob", area);
        Place(knob, new(0.5f), new(0.5f), Vector2.Zero, new(190));
        // The knob lets pointers through, so a finger on it presses the stick's own area.
        AddImage(knob, new(1, 1, 1, 0.55f), false);
        return area.GameObject.Add<VirtualStick>(stick => stick.backgroundSprite = stick.knobSprite = circle);
    }

    static TouchActionPad CreatePad(RectArea root, Sprite? circle)
    {
        var area = NewRect("Pad", root);
        // Shares its centre with the ring of face buttons; if one moves, the other has to follow.
        Place(area, Vector2.UnitX, new(0.5f), new(-360, 360), new(330));
        AddImage(area, new(1, 1, 1, 0.12f), true);
        var ring = NewRect("Ring", area);
        Stretch(ring);
        AddImage(ring, new(1, 1, 1, 0.35f), false);
        var indicator = NewRect("Indicator", area);
        Place(indicator, new(0.5f), new(0.5f), Vector2.Zero, new(90));
        AddImage(indicator, new(1, 1, 1, 0.55f), false);
        return area.GameObject.Add<TouchActionPad>(pad => pad.backgroundSprite = pad.indicatorSprite = circle);
    }

    static RectArea CreateZone(RectArea parent, string name, Vector2 corner, Vector2 size)
    {
        var area = NewRect(name, parent);
        // Puts the zone behind its siblings, so that controls lying over it get the touch first.
        area.Index = 0;
        // With the corner as anchor and pivot and no offset, the zone sits flush in that corner of
        // the parent.
        Place(area, corner, corner, Vector2.Zero, size);
        AddImage(area, Colour.Clear, true);
        var ring = NewRect("Ring", area);
        Stretch(ring);
        AddImage(ring, Colour.White, false);
        return area;
    }

    void Enter(TouchActionButton button)
    {
        // Adds a button once at most. The array is replaced, not changed, so code that kept the
        // old one doesn't see the new button.
        if (!buttons.Contains(button)) buttons = [.. buttons, button];
    }
}
