namespace KZ.MobileControls;

/// <summary>A player's arrangement of the touch controls, in its stored form.</summary>
public sealed class TouchControlsLayout
{
    public const string PrefsKey = "KZ.MobileControls.Layout.v1";
    public const float MinScale = 0.4f, MaxScale = 2.5f, MinOpacity = 0.1f, MinGlobalOpacity = 0.2f;

    /// <summary>
    /// The limit of a stored position, far outside any screen. Still larger numbers, as in a damaged file, could not be placed.
    /// </summary>
    const float Farthest = 100_000;

    public int version = 1;
    public float globalOpacity = 1;
    public bool useSafeArea = true;
    public bool triggerZones;
    public bool floatingStick;

    /// <summary>When trigger zones are visible: 0 for always, 1 while pressed, 2 for never.</summary>
    public int zoneFeedback;
    public int style;
    public bool slideButtonsOff;
    public bool simplified;
    public bool runByArea;
    public List<Element> elements = [];

    /// <summary>The settings of a single control.</summary>
    public sealed class Element
    {
        public string id = "";
        public Vector2 position;
        public float scale = 1;
        public float opacity = 1;

        /// <summary>The colour in the classic style and the tint of the artwork. Their alpha is ignored.</summary>
        public Colour color = Colour.White, colorXbox = KZEstilosTactiles.ColorXbox;
        public bool hidden;
    }

    /// <summary>Reads the stored layout. Null if there is none or, with a warning, if it can't be read.</summary>
    public static TouchControlsLayout? Load()
    {
        try
        {
            var text = Preferences.Get(PrefsKey, "");
            // A layout without controls would only reset the options.
            return text == "" ? null : Json.Read<TouchControlsLayout>(text) is { elements.Count: > 0 } layout ? layout : null;
        }
        catch (Exception error)
        {
            Log.Warning("[MobileControls] No se pudo leer la disposicion guardada de los controles: " + error.Message);
            return null;
        }
    }

    public void Save()
    {
        Preferences.Set(PrefsKey, Json.Write(this));
        Preferences.Flush();
    }

    public static void DeleteSaved()
    {
        Preferences.Delete(PrefsKey);
        Preferences.Flush();
    }

    public Element? Find(string? id)
    {
        foreach (var element in elements)
            if (element is not null && element.id == id) return element;
        return null;
    }

    public TouchControlsLayout Clone() => Json.Read<TouchControlsLayout>(Json.Write(this))!;

    /// <summary>Reads the layout from the controls.</summary>
    public static TouchControlsLayout Capture(MobileTouchControls controls) => new()
    {
        globalOpacity = controls.globalOpacity,
        useSafeArea = controls.useSafeArea,
        triggerZones = controls.triggerZones,
        floatingStick = controls.floatingStick,
        zoneFeedback = (int)controls.zoneFeedback,
        style = controls.controlStyle,
        slideButtonsOff = !controls.slideBetweenButtons,
        simplified = controls.simplified,
        runByArea = controls.stick != null && controls.stick.runByArea,
        elements = TouchControlElement.Collect(controls).ConvertAll(element => new Element
        {
            id = element.Id,
            position = element.Rect.AnchoredPosition,
            scale = element.Scale,
            opacity = element.Opacity,
            color = element.Color,
            colorXbox = element.ColorXbox,
            hidden = controls.IsLayoutHidden(element.Id),
        }),
    };

    /// <summary>Applies the layout to the controls. A control that it doesn't name stays as it is.</summary>
    /// <param name="showHidden">Also shows controls that the player has hidden, so that they can be edited.</param>
    public void ApplyTo(MobileTouchControls controls, bool showHidden)
    {
        controls.globalOpacity = Within(globalOpacity, MinGlobalOpacity, 1);
        controls.useSafeArea = useSafeArea;
        controls.triggerZones = triggerZones;
        controls.floatingStick = floatingStick;
        controls.zoneFeedback = (MobileTouchControls.ZoneFeedback)Math.Clamp(zoneFeedback, 0, 2);
        controls.controlStyle = Math.Clamp(style, 0, KZEstilosTactiles.Cantidad - 1);
        controls.slideBetweenButtons = !slideButtonsOff;
        controls.simplified = simplified;
        if (controls.stick != null) controls.stick.runByArea = runByArea;

        var hidden = new List<string>();
        foreach (var control in TouchControlElement.Collect(controls))
        {
            if (Find(control.Id) is not { } element) continue;
            control.Rect.AnchoredPosition = new Vector2(Within(element.position.X, -Farthest, Farthest), Within(element.position.Y, -Farthest, Farthest));
            control.Scale = element.scale;
            control.Opacity = element.opacity;
            control.Color = Within(element.color);
            // The stick zone shares its stick's tint, which the stick's own entry has.
            if (control.StickZone == null || simplified) control.ColorXbox = Within(element.colorXbox);
            if (element.hidden) hidden.Add(control.Id);
        }
        controls.SetLayoutHidden(hidden, showHidden);
        controls.ApplyAllStyles();
        controls.ApplySafeAreaNow();
    }

    /// <summary>Clamps a stored number. NaN counts as 0, which is then clamped too.</summary>
    internal static float Within(float value, float least, float most) => Math.Clamp(float.IsNaN(value) ? 0 : value, least, most);

    static Colour Within(Colour colour) => new(Within(colour.R, 0, 1), Within(colour.G, 0, 1), Within(colour.B, 0, 1));
}
