using KZ.Movil;

namespace KZ.MobileControls;

/// <summary>
/// The touch controls of phones. Touches become the state of a virtual gamepad, which the game reads like any other, so that the first
/// player needs no special treatment.
/// </summary>
public sealed partial class MobileTouchControls : Component
{
    public enum VisibilityMode { InGameOnly, Always }

    /// <summary>When a trigger zone is visible.</summary>
    public enum ZoneFeedback { Always, OnlyWhenPressed, None }

    /// <summary>The built-in path of an optional template. Without it, the controls are created in code.</summary>
    public const string ResourcePath = "MobileTouchControls";
    const float FadesPerSecond = 4, LeastAlphaWhileEdited = 0.2f;

    public bool enableOnMobile = true;
    public bool enableInEditor;
    public VisibilityMode visibility = VisibilityMode.Always;

    /// <summary>Seconds without a touch after which the controls fade out; 0 for never.</summary>
    public float autoHideSeconds = 5;
    public bool hideWhenPhysicalGamepad = true;
    public float globalOpacity = 1;
    public float opacidadXboxPorDefecto = 0.5f;
    public bool useSafeArea = true;
    public int sortingOrder = UI.SortingOrders.TouchControls;

    /// <summary>Applies all styles in every frame, for tuning.</summary>
    public bool liveStyleUpdate;

    public RectArea? layoutRoot;
    public VirtualStick? stick;
    public TouchActionPad? pad;
    public TouchActionButton[] buttons = [];
    public Sprite? circleSprite, ringSprite, roundedSprite;

    /// <summary>Whether two areas of the screen replace the shoulder buttons during a match.</summary>
    public bool triggerZones;

    /// <summary>Whether the stick jumps to the finger.</summary>
    public bool floatingStick;
    public ZoneFeedback zoneFeedback;

    /// <summary>Whether a finger can slide from one button to the next.</summary>
    public bool slideBetweenButtons = true;
    public int controlStyle;
    public TouchActionButton? leftZone, rightZone, summonButton;
    public FloatingStickZone? stickZone;

    static MobileTouchControls? _instance;

    ControlGroup? _rootGroup;
    Canvas? _lienzo;
    bool _wasVisible = true;
    float _idleTimer, _fade = 1;
    bool _editing;
    TouchControlsLayout? _defaultLayout;

    public static MobileTouchControls? Instance => _instance.Live();

    /// <summary>The style of the controls, or -1 if there are none.</summary>
    public static int CurrentStyle => _instance.Live() is { } live ? live.controlStyle : -1;

    public static ZoneFeedback CurrentZoneFeedback => _instance.Live() is { IsEditing: false } live ? live.zoneFeedback : ZoneFeedback.Always;

    public bool IsEditing => _editing;

    /// <summary>The layout before any change by the player.</summary>
    public TouchControlsLayout? DefaultLayout => _defaultLayout;

    /// <summary>Whether the controls are used: on phones, and in an editor that simulates one.</summary>
    public bool ShouldRunOnThisPlatform => KZPlataforma.EsMovil ? enableOnMobile
        : KZPlataforma.SimularEnEditor && (enableInEditor || MobileControlsMouseSimulator.ForcesControlsInEditor(this));

    bool IsAnythingHeld
    {
        get
        {
            if (stick is { IsHeld: true } || pad is { IsHeld: true }) return true;
            foreach (var button in buttons)
                if (button != null && button.IsDown) return true;
            return false;
        }
    }

    /// <summary>Creates the controls on phones, before the first scene loads.</summary>
    public static void Bootstrap()
    {
        if (!KZPlataforma.EsMovil || _instance != null) return;
        var made = BuiltIn.Get<Template>(ResourcePath) is { } template ? template.Instantiate().Live()?.Get<MobileTouchControls>() : null;
        var controls = made.Live() is { } own ? own : CreateDefaultHierarchy(null, null, null);
        controls.GameObject.Name = ResourcePath;
        if (!controls.ShouldRunOnThisPlatform)
        {
            controls.GameObject.Destroy();
            return;
        }
        controls.GameObject.KeepAcrossScenes();
        _instance = controls;
    }

    /// <summary>Sets the opacity of a group if it differs.</summary>
    public static void FijarAlfa(ControlGroup? group, float alpha)
    {
        if (group != null && !AlmostEqual(group.Opacity, alpha)) group.Opacity = alpha;
    }

    internal static bool AlmostEqual(float a, float b) =>
        MathF.Abs(a - b) < Math.Max(1e-6f * Math.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8);

    protected override void OnCreated()
    {
        if (layoutRoot == null || stick == null || pad == null) ResolveReferences();
        _rootGroup = Get<ControlGroup>() is { } own ? own : GameObject.Add<ControlGroup>();
        _lienzo = Get<Canvas>();
        if (_lienzo != null) _lienzo.SortingOrder = sortingOrder;
        ApplyAllStyles();
        ApplySafeArea(force: true);
        if (ShouldRunOnThisPlatform) VirtualGamepadFeed.EnsureDevice();
    }

    protected override void OnEnabled()
    {
        Scenes.ActiveChanged -= OnActiveSceneChanged;
        Scenes.ActiveChanged += OnActiveSceneChanged;
        _escenaActiva = null;
    }

    protected override void OnStarted()
    {
        if (Get<KZAccesoControlesTactiles>() == null) GameObject.Add<KZAccesoControlesTactiles>();
        KZPrepararPrefab();
        TraducirRotulos();
        controlStyle = KZEstilosTactiles.Xbox;
        globalOpacity = opacidadXboxPorDefecto;
        ApplyAllStyles();
        RefreshModeVisibility(force: true);
        _defaultLayout = TouchControlsLayout.Capture(this);
        TouchControlsLayout.Load()?.ApplyTo(this, showHidden: false);
    }

    protected override void OnFrame()
    {
        TranslateCaptionsEverySecond();
        if (liveStyleUpdate) ApplyAllStyles();
        ApplySafeArea(force: false);
        RefreshModeVisibility(force: false);
        if (_editing)
        {
            _idleTimer = 0;
            _fade = 1;
            Show(Math.Max(globalOpacity, LeastAlphaWhileEdited), takesFingers: false);
            return;
        }

        var visible = IsVisibleNow() && !IsCovered;
        var touched = InputDevices.Touchscreen is { PrimaryTouch.Held: true } || IsAnythingHeld;
        if (touched) TryPairTouchscreenWithVirtualUser();
        // Time while the controls are hidden doesn't count; otherwise a match would begin without them.
        _idleTimer = touched || !visible ? 0 : _idleTimer + Clock.RealDelta;
        _fade = Maths.MoveTowards(_fade, autoHideSeconds <= 0 || _idleTimer < autoHideSeconds ? 1 : 0, FadesPerSecond * Clock.RealDelta);
        // During a match, the touch that brings the controls back is already used.
        Show(visible ? globalOpacity * _fade : 0, visible && (!IsMenuScene || _fade > 0.5f));
        if (!VirtualGamepadFeed.IsReady && ShouldRunOnThisPlatform) VirtualGamepadFeed.EnsureDevice();
        if (visible)
        {
            if (!_wasVisible) ResumeTouches();
            _wasVisible = true;
            DeslizarDedos();
            PushInput();
        }
        else
        {
            if (_wasVisible) ReleaseEverything();
            _wasVisible = false;
        }
    }

    protected override void OnDisabled() => Scenes.ActiveChanged -= OnActiveSceneChanged;

    protected override void OnDestroyed()
    {
        if (!ReferenceEquals(_instance, this)) return;
        _instance = null;
        VirtualGamepadFeed.ReleaseAll();
    }

    /// <summary>Finds references that are not assigned.</summary>
    public void ResolveReferences()
    {
        if (layoutRoot == null) layoutRoot = Transform.Find("Safe Area") is RectArea own ? own : Area;
        if (stick == null) stick = GetInChildren<VirtualStick>(true);
        if (pad == null) pad = GetInChildren<TouchActionPad>(true);
        if (buttons.Length == 0) buttons = [.. GetAllInChildren<TouchActionButton>(true)];
        if (leftZone == null) leftZone = ZoneOf(GamepadButton.LeftShoulder);
        if (rightZone == null) rightZone = ZoneOf(GamepadButton.RightShoulder);
        if (stickZone == null) stickZone = GetInChildren<FloatingStickZone>(true);
        if (stickZone != null) stickZone.soloVisibleEnEditor = true;

        TouchActionButton? ZoneOf(GamepadButton shoulder) =>
            Array.Find(buttons, button => button != null && button.isZone && button.gamepadButton == shoulder);
    }

    /// <summary>Creates controls that are missing.</summary>
    public void KZPrepararPrefab()
    {
        EnsureExtraElements();
        EnsureSimplifiedElements();
    }

    public void ApplyAllStyles()
    {
        ResolveReferences();
        if (stick != null)
        {
            stick.estilo = controlStyle;
            stick.ApplyStyle();
        }
        if (pad != null)
        {
            pad.estilo = controlStyle;
            pad.ApplyStyle();
        }
        if (stickZone != null) stickZone.ApplyStyle();
        AplicarEstiloSimplificados();
        foreach (var button in buttons)
        {
            if (button == null) continue;
            button.iconSprite = button.isZone || button.rolSimple != 0 ? null
                : button == summonButton ? KZEstilosTactiles.Pieza(controlStyle, KZEstilosTactiles.Invocador)
                : KZEstilosTactiles.Obtener(controlStyle, button.gamepadButton);
            button.ApplyStyle();
        }
    }

    /// <summary>Hands the controls to the layout editor: they are visible, but have no effect on the game.</summary>
    public void BeginEdit()
    {
        if (_editing) return;
        ReleaseEverything();
        _editing = true;
        _wasVisible = false;
        RefreshModeVisibility(force: true);
        if (_lienzo != null) _lienzo.SortingOrder = UI.SortingOrders.TouchControlsWhileEdited;
    }

    public void EndEdit()
    {
        if (!_editing) return;
        _editing = false;
        _idleTimer = 0;
        RefreshModeVisibility(force: true);
        if (_lienzo != null) _lienzo.SortingOrder = sortingOrder;
    }

    void Show(float alpha, bool takesFingers)
    {
        FijarAlfa(_rootGroup, alpha);
        _rootGroup!.TakesHits = _rootGroup.Interactive = takesFingers;
    }

    internal static void ResetStatics()
    {
        _instance = null;
        _escenaActiva = null;
    }
}
