/*
 * Shows where the mouse acts as a finger and logs the button actions that the virtual gamepad
 * triggers. OnCreated builds a canvas with two rings, and OnFrame reports a change of the switch,
 * renews the subscription through Listen and places the rings. The switch is the static
 * MouseFingers.On, so all instances share it, and disabling one turns it off for all. The canvas
 * outlives scene changes, so OnDestroyed has to remove it.
 */
using KZ.UI;

namespace KZ.MobileControls;

/// <summary>
/// Draws a ring round each simulated finger while the mouse stands in for a touch screen, and can log the actions that are triggered.
/// </summary>
public sealed class MobileControlsMouseSimulator : Component
{
    const float RingSize = 84, RingWidth = 7;

    public bool logActions = true;

    ActionSet? heard;
    Image left = null!, right = null!;
    /// <summary>
    /// The switch as last seen by OnFrame, so that a message appears only when it changes.
    /// </summary>
    bool _simulating;

    /// <summary>Whether the mouse acts as fingers, in the whole program.</summary>
    public bool simulateTouchWithMouse { get => MouseFingers.On; set => MouseFingers.On = value; }

    public static bool IsActiveIn(MobileControlsMouseSimulator? simulator) => simulator != null && simulator.Enabled && simulator.simulateTouchWithMouse;

    public static bool ForcesControlsInEditor(MobileTouchControls? controls) => controls != null && IsActiveIn(controls.Get<MobileControlsMouseSimulator>());

    protected override void OnCreated()
    {
        // The rings have their own canvas, so that they stay visible when the controls fade out.
        var canvas = MenuKit.Canvas("Mouse fingers", SortingOrders.MouseFingers);
        canvas.GameObject.KeepAcrossScenes();
        // The rings are only drawn; their canvas must not catch the pointers meant for the
        // controls.
        canvas.GameObject.Get<HitTester>()!.Enabled = false;
        (left, right) = (Ring(canvas), Ring(canvas));
    }

    protected override void OnFrame()
    {
        if (_simulating != simulateTouchWithMouse)
        {
            _simulating = simulateTouchWithMouse;
            Log.Info(_simulating
                ? "[MobileControls] Simulacion tactil con el raton ACTIVADA: el raton actua como un dedo."
                : "[MobileControls] Simulacion tactil con el raton desactivada: el raton vuelve a ser raton.");
        }
        // Asked again in each frame, because the device, its user or the actions may appear later
        // or change.
        Listen(_simulating && logActions ? VirtualGamepadFeed.Device?.User?.Actions : null);
        Mark(left, MouseFingers.Left);
        Mark(right, MouseFingers.Right);
    }

    protected override void OnDisabled()
    {
        Listen(null);
        _simulating = simulateTouchWithMouse = false;
    }

    protected override void OnDestroyed()
    {
        // Both rings share one canvas, so the left one is enough to find it.
        if (left != null) left.Area!.Canvas!.GameObject.Destroy();
    }

    static Image Ring(RectArea canvas)
    {
        // Anchored at the lower left corner with the pivot in the middle, so a position is the
        // ring's centre.
        var area = RectArea.Create("Ring", canvas).Pin(Vector2.Zero, new Vector2(0.5f), Vector2.Zero, new Vector2(RingSize));
        var image = area.GameObject.Add<Image>();
        image.Sprite = MobileControlsSprites.CircleRing(RingWidth, RingSize);
        image.Colour = new Colour(0.35f, 0.8f, 1);
        image.Enabled = false;
        return image;
    }

    static void Mark(Image ring, Vector2? finger)
    {
        ring.Enabled = finger is not null;
        // Turns the finger's position into canvas units: at a scale of 0.5, (400, 300) becomes
        // (800, 600).
        if (finger is { } at) ring.Area!.AnchoredPosition = at / ring.Area.Canvas!.Scale;
    }

    /// <summary>
    /// Moves the subscription from the old set to the new one; null only ends it. The early return
    /// keeps the handler from being added again in each frame.
    /// </summary>
    void Listen(ActionSet? actions)
    {
        if (actions == heard) return;
        foreach (var map in heard?.Maps ?? []) map.Triggered -= OnTriggered;
        heard = actions;
        foreach (var map in heard?.Maps ?? []) map.Triggered += OnTriggered;
    }

    static void OnTriggered(ActionContext context)
    {
        var action = context.Action;
        if (context.Phase != ActionPhase.Performed || action.Kind != ActionKind.Button || action.ActiveControl is not { } control) return;
        // Other devices of the same user can trigger these maps too.
        if (control.Device != VirtualGamepadFeed.Device) return;
        Log.Info($"[MobileControls] Accion disparada por el mando virtual: {action} <- {control.Name}");
    }
}
