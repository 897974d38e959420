/*
 * Decides whether the touch controls show at all, which of them the current mode needs, and where
 * they may lie on the screen. The ActiveNow properties combine a setting with the kind of scene.
 * Both the refresh and the per-control rule read them, so the two agree. The refresh switches
 * objects only when a key packed from these states changes, or when it is forced. The player's own
 * hidden set is applied on top of the mode's rule. Fitting the layout to the safe area works
 * separately, with its own remembered values.
 */
using KZ.Core;
using KZ.Input;
using KZ.Movil;
using KZ.NetworkedInput;
using KZ.Setup;

namespace KZ.MobileControls;

// Decides which controls are visible, and fits them into the screen's safe area.
public sealed partial class MobileTouchControls
{
    /// <summary>
    /// Filled on the first read of EscenaActiva and then replaced by OnActiveSceneChanged, on which
    /// later menu tests depend for the current name.
    /// </summary>
    static string? _escenaActiva;

    HashSet<string> _layoutHidden = [];
    bool _showHiddenElements;
    /// <summary>
    /// Real keys run from 0 to 127, so -1 matches none and the first refresh goes through unforced.
    /// </summary>
    int _modeStateKey = -1;
    bool _physicalGamepadActive;
    Rect _lastSafeArea;
    Vector2 _lastScreenSize;

    public static string EscenaActiva => _escenaActiva ??= Scenes.Active.Name;

    public bool IsMenuScene => EsEscenaDeMenu(EscenaActiva);
    public bool ZonesActiveNow => triggerZones && InGameOrEditing;
    public bool FloatingStickActiveNow => floatingStick && InGameOrEditing;
    public bool SimplifiedActiveNow => simplified && InGameOrEditing;

    /// <summary>
    /// Editing counts like a match, so the chosen modes stay in effect while the layout is edited
    /// in a menu scene.
    /// </summary>
    bool InGameOrEditing => _editing || !IsMenuScene;

    /// <summary>Whether a loading screen, a pause or a dialog is in front, which gets the touches.</summary>
    static bool IsCovered => InputDriver.PlayerIsAway || Global.HasInstance
        && (Global.Instance.LevelLoadSystem.Live() is { IsClear: false } || GlobalCamera.Current.Live() is { BlurTarget: > 0 });

    public static bool EsEscenaDeMenu(string scene) =>
        scene is Global.MENU_SCENE_NAME or GlobalSceneLoader.BOOT_LOAD_SCENE or GlobalSceneLoader.GLOBAL_LOAD_SCENE;

    /// <summary>
    /// Whether the controls are shown. They hide while a physical gamepad is used, until the next touch or until the last gamepad
    /// disconnects.
    /// </summary>
    public bool IsVisibleNow()
    {
        if (visibility == VisibilityMode.InGameOnly && IsMenuScene) return false;
        if (!hideWhenPhysicalGamepad || KZVentanaMandos.TactilSiempreVisible) return true;
        var any = false;
        var used = false;
        for (var i = 0; i < InputDevices.Gamepads.Count; i++)
        {
            var gamepad = InputDevices.Gamepads[i];
            // Counting the virtual gamepad would let touches relayed through it pass for gamepad
            // use and hide the very controls being touched.
            if (gamepad == VirtualGamepadFeed.Device) continue;
            any = true;
            used |= EngineInputSystemManager.IsActuated(gamepad);
        }
        // The flag latches: one gamepad press hides the controls even after its release. A held
        // touch wins over a gamepad used at the same moment.
        if (InputDevices.Touchscreen is { PrimaryTouch.Held: true }) _physicalGamepadActive = false;
        else _physicalGamepadActive |= used;
        _physicalGamepadActive &= any;
        return !_physicalGamepadActive;
    }

    public void ApplySafeAreaNow() => ApplySafeArea(force: true);

    /// <summary>Keeps the controls clear of rounded corners and camera holes.</summary>
    public void ApplySafeArea(bool force)
    {
        if (layoutRoot == null || layoutRoot == Area) return;
        var screen = ScreenArea.Size;
        var area = useSafeArea ? ScreenArea.Safe : new Rect(Vector2.Zero, screen);
        if (!force && area == _lastSafeArea && screen == _lastScreenSize) return;
        (_lastSafeArea, _lastScreenSize) = (area, screen);
        // Guards the divisions below. A screen without size leaves the previous anchors in place.
        if (screen.X < 1 || screen.Y < 1) return;
        layoutRoot.Stretch();
        // Anchors are shares of the screen: a safe area from 120 to 2280 on a width of 2400 gives
        // 0.05 and 0.95.
        layoutRoot.AnchorMin = area.Min / screen;
        layoutRoot.AnchorMax = area.Max / screen;
        layoutRoot.OffsetMin = layoutRoot.OffsetMax = Vector2.Zero;
    }

    public bool IsLayoutHidden(string id) => _layoutHidden.Contains(id);

    /// <summary>Sets which controls the player has hidden. The layout editor shows those too.</summary>
    public void SetLayoutHidden(IEnumerable<string> hidden, bool showHidden)
    {
        _layoutHidden = [.. hidden];
        _showHiddenElements = showHidden;
        // The hidden set is not part of the key, so without force a change to it alone would be
        // skipped.
        RefreshModeVisibility(force: true);
    }

    public void RefreshModeVisibility(bool force)
    {
        // One bit for each state that IsHiddenByMode or the loop below depends on. A match in
        // simplified mode with zones on gives 1 + 32 = 33, plus 16 if the summoner is available. A
        // new condition needs its own bit, or its changes go unnoticed.
        var key = (ZonesActiveNow ? 1 : 0) | (FloatingStickActiveNow ? 2 : 0) | (_showHiddenElements ? 4 : 0) | (_editing ? 8 : 0)
            | (KZInvocadorMovil.Disponible ? 16 : 0) | (SimplifiedActiveNow ? 32 : 0) | (IsMenuScene ? 64 : 0);
        if (!force && key == _modeStateKey) return;
        _modeStateKey = key;
        // IsHiddenByMode hides stick zones in simplified mode, so this one is switched by its own
        // rule.
        if (simpleStickZone != null) simpleStickZone.GameObject.SetActive(SimplifiedActiveNow);
        foreach (var element in TouchControlElement.Collect(this))
            element.GameObject.SetActive(!IsHiddenByMode(element.GameObject) && (_showHiddenElements || !IsLayoutHidden(element.Id)));
    }

    /// <summary>Whether the current mode has no use for a control.</summary>
    public bool IsHiddenByMode(GameObject element)
    {
        if (element.Get<FloatingStickZone>() is not null) return SimplifiedActiveNow || !FloatingStickActiveNow;
        if (element.Get<TouchActionPad>() is not null) return SimplifiedActiveNow;
        if (element.Get<TouchActionButton>() is not { } button) return false;
        // The first matching test decides. Roles come before the shoulder test at the end because
        // the simplified hands button stores LeftShoulder and would vanish whenever zones are
        // active.
        if (button.rolSimple != 0) return !SimplifiedActiveNow;
        if (button.isZone) return SimplifiedActiveNow || !ZonesActiveNow;
        if (SimplifiedActiveNow && button.GrupoDeslizar != 0) return true;
        if (button.sinMando) return !_editing && !KZInvocadorMovil.Disponible;
        return button.gamepadButton is GamepadButton.LeftShoulder or GamepadButton.RightShoulder && ZonesActiveNow;
    }

    void OnActiveSceneChanged(Scene old, Scene now) => _escenaActiva = now.Name;
}
