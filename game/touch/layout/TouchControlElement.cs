/*
 * Wraps one touch control so that layouts and the editor can read and change it without knowing
 * its kind. The constructor sorts the component into one of four fields, and the properties then
 * use the field that is set, mostly testing stick zone, stick and pad before falling back on the
 * button. No values are kept here: getters read the control itself and setters write to it.
 * Restyling is a separate step, ApplyStyle, which no setter calls. Collect makes the wrappers for
 * a whole set of controls.
 */
using KZ.Movil;

namespace KZ.MobileControls;

/// <summary>
/// Gives all kinds of touch controls the same properties, for layouts and their editor: sticks, action pads, buttons and zones.
/// </summary>
public sealed class TouchControlElement
{
    /// <summary>
    /// The component has to be one of these four kinds, and the fields for the others stay null.
    /// With another kind, Scale, Opacity, Color and ApplyStyle would fail on the null Button, while
    /// DisplayName would return Id.
    /// </summary>
    public readonly VirtualStick? Stick;
    public readonly TouchActionPad? Pad;
    public readonly TouchActionButton? Button;
    public readonly FloatingStickZone? StickZone;
    public readonly RectArea Rect;

    public TouchControlElement(Component component)
    {
        Stick = component as VirtualStick;
        Pad = component as TouchActionPad;
        Button = component as TouchActionButton;
        StickZone = component as FloatingStickZone;
        Rect = component.Area!;
    }

    /// <summary>
    /// The editor finds both the selected element and its layout entry by this name, so names have
    /// to differ: SelectedElement returns the first match.
    /// </summary>
    public string Id => GameObject.Name;
    public GameObject GameObject => Rect.GameObject;
    public bool IsZone => StickZone != null || Button is { isZone: true };

    public float Scale
    {
        get => StickZone != null ? StickZone.sizeScale : Stick != null ? Stick.sizeScale : Pad != null ? Pad.sizeScale : Button!.sizeScale;
        set
        {
            value = TouchControlsLayout.Within(value, TouchControlsLayout.MinScale, TouchControlsLayout.MaxScale);
            if (StickZone != null) StickZone.sizeScale = value;
            else if (Stick != null) Stick.sizeScale = value;
            else if (Pad != null) Pad.sizeScale = value;
            else Button!.sizeScale = value;
        }
    }

    /// <summary>The opacity while the control is not touched.</summary>
    public float Opacity
    {
        get => StickZone != null ? StickZone.idleAlpha : Stick != null ? Stick.idleAlpha : Pad != null ? Pad.idleAlpha : Button!.idleAlpha;
        set
        {
            value = TouchControlsLayout.Within(value, TouchControlsLayout.MinOpacity, 1);
            if (StickZone != null) StickZone.idleAlpha = value;
            else if (Stick != null) Stick.idleAlpha = value;
            else if (Pad != null) Pad.idleAlpha = value;
            else Button!.idleAlpha = value;
        }
    }

    /// <summary>The colour in the classic style. Setting it keeps the opacity of each part.</summary>
    public Colour Color
    {
        // One part's colour stands for the whole control. Alpha is set to 1 because each part can
        // have its own, which isn't part of the chosen colour.
        get => (StickZone != null ? StickZone.zoneColor : Stick != null ? Stick.borderColor : Pad != null ? Pad.borderColor : Button!.borderColor).WithAlpha(1);
        set
        {
            if (StickZone != null) StickZone.zoneColor = value.WithAlpha(1);
            else if (Stick != null)
            {
                // Takes the new red, green and blue but the old alpha: a border with alpha 0.6
                // stays at 0.6, whatever alpha the given colour has.
                Stick.borderColor = WithAlpha(value, Stick.borderColor.A);
                Stick.knobBorderColor = WithAlpha(value, Stick.knobBorderColor.A);
            }
            else if (Pad != null)
            {
                Pad.borderColor = WithAlpha(value, Pad.borderColor.A);
                Pad.indicatorColor = WithAlpha(value, Pad.indicatorColor.A);
            }
            else
            {
                var button = Button!;
                button.borderColor = WithAlpha(value, button.borderColor.A);
                button.accentColor = WithAlpha(value, button.accentColor.A);
                // Zones have their fill tinted as well; other buttons keep their fill colours.
                if (!button.isZone) return;
                button.fillColor = WithAlpha(value, button.fillColor.A);
                button.pressedFillColor = WithAlpha(value, button.pressedFillColor.A);
            }
        }
    }

    /// <summary>The tint of the artwork. A stick zone shares that of its stick.</summary>
    public Colour ColorXbox
    {
        get
        {
            var stick = StickZone != null ? StickZone.stick : Stick;
            // A stick zone without a stick has no tint to read, so it reports the artwork's own
            // colour. The setter does nothing in that case.
            return (Pad != null ? Pad.colorXbox : Button != null ? Button.colorXbox : stick != null ? stick.colorXbox : KZEstilosTactiles.ColorXbox).WithAlpha(1);
        }
        set
        {
            value = value.WithAlpha(1);
            // Setting the tint of a stick zone recolours its stick, so if both are set in turn,
            // the later value stays.
            var stick = StickZone != null ? StickZone.stick : Stick;
            if (Pad != null) Pad.colorXbox = value;
            else if (Button != null) Button.colorXbox = value;
            else if (stick != null) stick.colorXbox = value;
        }
    }

    /// <summary>The name of the control for players.</summary>
    public string DisplayName
    {
        get
        {
            if (StickZone != null) return KZIdioma.T("Zona del joystick", "Joystick area");
            if (Stick != null) return KZIdioma.T("Joystick", "Joystick");
            if (Pad != null) return KZIdioma.T("Panel de acciones", "Action pad");
            if (Button == null) return Id;
            // The order of the checks counts: a button with a rolSimple is named after it even if
            // it is also a zone, and the caption is used only when none of the earlier cases
            // applies.
            if (Button.rolSimple != 0) return KZIdioma.T("Botón", "Button") + " " + KZIdioma.T(
                MobileTouchControls.NombreSimple(Button.rolSimple, espanol: true), MobileTouchControls.NombreSimple(Button.rolSimple, espanol: false));
            if (Button.isZone) return KZIdioma.T("Zona", "Zone") + " " + Button.letter;
            if (Button.sinMando) return KZIdioma.T("Botón invocador", "Summon button");
            var word = KZIdioma.T("Boton", "Button") + " ";
            if (Button.caption != "") return $"{word}{Button.letter} ({Button.caption})";
            // The switch binds tighter than the plus, so it chooses just what follows the word, as
            // in "Button Pause" or "Button A".
            return word + Button.gamepadButton switch
            {
                GamepadButton.Start => KZIdioma.T("Pausa", "Pause"),
                GamepadButton.Select => "Select",
                _ => Button.letter,
            };
        }
    }

    /// <summary>The controls that move together with this one: the buttons around an action pad.</summary>
    public IEnumerable<RectArea> GroupedRects =>
        Pad == null ? [] : Pad.targets.Where(static target => target.button != null).Select(static target => target.button!.Area!);

    /// <summary>All controls, from back to front.</summary>
    public static List<TouchControlElement> Collect(MobileTouchControls controls)
    {
        controls.ResolveReferences();
        var found = new List<TouchControlElement>();
        Add(controls.stickZone);
        // Two passes over the buttons put the zones in the list before the stick, the pad and the
        // other buttons, which therefore count as being in front of them. Empty entries are
        // skipped.
        foreach (var button in controls.buttons)
            if (button != null && button.isZone) Add(button);
        Add(controls.stick);
        Add(controls.pad);
        foreach (var button in controls.buttons)
            if (button != null && !button.isZone) Add(button);
        return found;

        void Add(Component? component)
        {
            // A control that is missing gets no wrapper, so users of the list needn't check for
            // it.
            if (component != null) found.Add(new TouchControlElement(component));
        }
    }

    public void ApplyStyle()
    {
        if (StickZone != null) StickZone.ApplyStyle();
        else if (Stick != null) Stick.ApplyStyle();
        else if (Pad != null) Pad.ApplyStyle();
        else Button!.ApplyStyle();
    }

    public static Colour WithAlpha(Colour color, float alpha) => color.WithAlpha(alpha);
}
