using KZ.Core;
using KZ.Core.Bootstrappers;
using KZ.MobileControls;
using KZ.UI.Menu;
using KZ.View;
using LV.CorePlatform;
using LV.CorePlatform.Utils;

namespace KZ.UI;

/// <summary>The input module of all menus: turns mouse, touches, gamepads and keys into events of the interface.</summary>
public sealed partial class KZUIInputHandler : PointerModule
{
    public delegate void InputHandler(KZUIInputHandler module, InterfaceEvent data);

    /// <summary>The player who has mouse, keyboard and touch screen.</summary>
    public const int k_MouseKeyboardPlayerIndex = 0;

    /// <summary>Blocks gamepads and keys in menus, except in dialogs.</summary>
    public static bool OverrideUIInput;

    /// <summary>The players who can use the menus at first. Change them through <see cref="AllowedInputPlayerID"/>.</summary>
    public int[] _allowInputPlayers = [0];

    public bool isMouseControlEnabled = true;

    readonly List<PointerEvent> _toquesPerdidos = [];
    int[] _defaultInputs = [0];
    int _lastActiveUIPlayer;
    long allowedChangedIn = -1, dialogClosedIn = -1;
    bool systemDialogOpen;

    /// <summary>Raised for a cancel that the selected control hasn't used.</summary>
    public static event InputHandler? OnCancel;

    /// <summary>Raised for a submit that the selected control hasn't used.</summary>
    public static event InputHandler? OnSubmit;

    public static event Action? OnAllowedInputChanged;
    public static event Action<int>? OnLastInputChanged;

    /// <summary>The module of the global object, or null.</summary>
    public static KZUIInputHandler? Current => Global.HasInstance ? Global.Instance.UIinputHandler.Live() : null;

    /// <summary>
    /// The players whose gamepads and keys control the menus. A change takes effect in the next frame, so that a press never counts twice.
    /// </summary>
    [System.Diagnostics.CodeAnalysis.AllowNull]
    public int[] AllowedInputPlayerID
    {
        get => _allowInputPlayers;
        set
        {
            if (allowedChangedIn != Clock.Frame) allowedBefore = _allowInputPlayers;
            allowedChangedIn = Clock.Frame;
            _allowInputPlayers = value ?? [];
            SafeCall.Raise(OnAllowedInputChanged);
        }
    }

    public int LastActiveUIPlayer
    {
        get => _lastActiveUIPlayer;
        set
        {
            if (_lastActiveUIPlayer == value) return;
            _lastActiveUIPlayer = value;
            SafeCall.Raise(OnLastInputChanged, value);
        }
    }

    /// <summary>
    /// The top dialog, or null. Nothing outside it gets moves, submits, cancels or clicks. A cancel that no control uses goes to the
    /// dialog.
    /// </summary>
    public GameObject? Dialog
    {
        get;
        set
        {
            if (value == null) dialogClosedIn = Clock.Frame;
            field = value;
        }
    }

    /// <summary>
    /// Whether a dialog of the game or the platform is open, or has closed in this frame: the press that closed it must not count again.
    /// </summary>
    public bool UnderDialog => Dialog != null || systemDialogOpen || dialogClosedIn == Clock.Frame;

    /// <summary>The selected object, unless a dialog blocks it.</summary>
    GameObject? Target => System.Live()?.Selected.Live() is { } selected && !IsBlocked(selected) ? selected : null;

    /// <summary>
    /// Removes all subscribers of <see cref="OnCancel"/> and <see cref="OnSubmit"/>. This happens whenever another page gets the focus.
    /// </summary>
    public static void ClearButtons() => OnCancel = OnSubmit = null;

    public bool PlayerHasUIControl(int player) => _allowInputPlayers.Contains(player);
    public void ResetActivePlayersToDefault() => AllowedInputPlayerID = _defaultInputs;

    public void ForceClick() => TriggerSubmitEvent(new InterfaceEvent(System));
    public void ForceCancel() => TriggerCancelEvent(new InterfaceEvent(System));
    public void ForceDeselect() => ForceSelect(null);
    public void ForceSelect(GameObject? target) => EventSystem.Current.Live()?.Select(target);

    public override void Process()
    {
        if (!EventSystem.StartPicturesFinished || BasePlatformManager.Instance.Live() is { IsLocalSaving: true }) return;
        // A menu behind the loading screen is invisible, so it must not react.
        var covered = Global.HasInstance && Global.Instance.LevelLoadSystem.Live() is { LoadScreenActive: true };
        if (covered && Dialog == null && !systemDialogOpen && !TopWindows.Any) return;
        if (isMouseControlEnabled) PointWithMouse();
        ProcessTactil();
        if (DeveloperGui.TakesKeys) return;
        if (SeleccionarPrimeroConMandoVirtual()) return;
        if (Target == null && Dialog == null && OnSubmit is null && OnCancel is null)
        {
            restCountsFrom = 0;
            return;
        }
        if (UpdateSelectedObject() || OverrideUIInput && Dialog == null || systemDialogOpen) return;
        if (!ProcessNonMouseMoveEvent()) ProcessNonMouseSubmitEvent();
    }

    /// <summary>
    /// Finds the object under the pointer. While a dialog is open, only the dialog and the button prompts count; while the platform shows
    /// one, only the prompts.
    /// </summary>
    public override Hit? FirstHit(Vector2 screen)
    {
        if (base.FirstHit(screen) is not { } hit) return null;
        return IsPrompt(hit.Object) || TopWindows.Contains(hit.Object) || !systemDialogOpen && !IsBlocked(hit.Object) ? hit : null;
    }

    protected override void Press(PointerEvent pointer)
    {
        if (pointer.Hit is null || !PauseManager.Heeds(k_MouseKeyboardPlayerIndex)) return;
        LastActiveUIPlayer = k_MouseKeyboardPlayerIndex;
        base.Press(pointer);
    }

    // A click on the Accept prompt applies to the selected control, so it must not deselect it.
    protected override bool PressDeselects(GameObject? target) => base.PressDeselects(target) && !IsPrompt(target);

    protected override void OnCreated()
    {
        if (NetworkBootstrapper.IsDedicatedServer)
        {
            Enabled = false;
            return;
        }
        _defaultInputs = _allowInputPlayers;
        if (VRUtils.IsVR) isMouseControlEnabled = false;
        PlatformSystemMessenger.OnMessageChange += OnSystemDialog;
    }

    protected override void OnDestroyed() => PlatformSystemMessenger.OnMessageChange -= OnSystemDialog;

    void OnSystemDialog(bool open)
    {
        if (!open) dialogClosedIn = Clock.Frame;
        systemDialogOpen = open;
    }

    bool IsBlocked(GameObject thing) => Dialog != null && !thing.Transform.IsBelow(Dialog.Transform);

    static bool IsPrompt(GameObject? thing) => thing != null && thing.GetInParents<PersistantButtonAction>() != null;

    void ProcessTactil()
    {
        PointWithFingers();
        // A touch can end without a release, for instance when the screen is disconnected.
        foreach (var pointer in Pointers)
            if (pointer.Id >= 0 && !TouchPointerUtility.IsPointerActive(pointer.Id)) _toquesPerdidos.Add(pointer);
        foreach (var pointer in _toquesPerdidos) Forget(pointer);
        _toquesPerdidos.Clear();
    }

    void TriggerSubmitEvent(InterfaceEvent data)
    {
        Events.Send(Target, EventKind.Submit, data);
        if (!data.Used && Dialog == null) OnSubmit?.Invoke(this, data);
    }

    void TriggerCancelEvent(InterfaceEvent data)
    {
        Events.Send(Target, EventKind.Cancel, data);
        if (data.Used) return;
        if (Dialog != null) Events.Send(Dialog, EventKind.Cancel, data);
        else OnCancel?.Invoke(this, data);
    }

    internal static void ResetStatics()
    {
        ClearButtons();
        OnAllowedInputChanged = null;
        OnLastInputChanged = null;
        OverrideUIInput = false;
    }
}
