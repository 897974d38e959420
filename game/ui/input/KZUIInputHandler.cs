using KZ.Core;
using KZ.Core.Bootstrappers;
using KZ.MobileControls;
using KZ.View;
using LV.CorePlatform;
using LV.CorePlatform.Utils;

namespace KZ.UI;

/// <summary>Turns mouse, fingers and the allowed players' pads and keys into the events of every menu.</summary>
public sealed partial class KZUIInputHandler : PointerModule
{
    public delegate void InputHandler(KZUIInputHandler module, InterfaceEvent data);

    /// <summary>The player that mouse, keyboard and touch count as.</summary>
    public const int k_MouseKeyboardPlayerIndex = 0;

    /// <summary>While set, pads and keys neither move, submit nor cancel, but in a dialog.</summary>
    public static bool OverrideUIInput;

    /// <summary>The players who may steer, as the template sets them; afterwards use <see cref="AllowedInputPlayerID"/>.</summary>
    public int[] _allowInputPlayers = [0];

    public bool isMouseControlEnabled = true;

    readonly List<PointerEvent> _toquesPerdidos = [];
    int[] _defaultInputs = [0];
    int _lastActiveUIPlayer;
    long allowedChangedIn = -1, dialogClosedIn = -1;
    bool systemDialogOpen;

    /// <summary>A cancel that the selected control did not use.</summary>
    public static event InputHandler? OnCancel;

    /// <summary>A submit that the selected control did not use.</summary>
    public static event InputHandler? OnSubmit;

    public static event Action? OnAllowedInputChanged;
    public static event Action<int>? OnLastInputChanged;

    /// <summary>The module of the global object, or null.</summary>
    public static KZUIInputHandler? Current => Global.HasInstance ? Global.Instance.UIinputHandler.Live() : null;

    /// <summary>The players whose pads and keys steer. A change counts from the next frame, so that one press has one effect.</summary>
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
    /// The dialog on top, if any. Nothing outside it gets a move, submit, cancel or click, and it gets the unused cancels.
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

    /// <summary>A dialog is open, the game's or the platform's, or was until this frame: the press that closed it has had its effect.</summary>
    public bool UnderDialog => Dialog != null || systemDialogOpen || dialogClosedIn == Clock.Frame;

    /// <summary>The selected object, unless a dialog shields it.</summary>
    GameObject? Target => System.Live()?.Selected.Live() is { } selected && !IsShielded(selected) ? selected : null;

    /// <summary>Drops every subscriber of <see cref="OnCancel"/> and <see cref="OnSubmit"/>; every change of focus does.</summary>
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
        // A menu behind the loading screen cannot be seen, so it must not be steered.
        var covered = Global.HasInstance && Global.Instance.LevelLoadSystem.Live() is { LoadScreenActive: true };
        if (covered && Dialog == null && !systemDialogOpen && !TopWindows.Any) return;
        if (isMouseControlEnabled) PointWithMouse();
        ProcessTactil();
        if (DeveloperGui.TakesKeys) return;
        if (SeleccionarPrimeroConMandoVirtual()) return;
        if (Target == null && Dialog == null && OnSubmit is null && OnCancel is null) return;
        if (UpdateSelectedObject() || OverrideUIInput && Dialog == null || systemDialogOpen) return;
        if (!ProcessNonMouseMoveEvent()) ProcessNonMouseSubmitEvent();
    }

    /// <summary>Under a dialog only the dialog and the prompts can be pointed at; under one of the platform's, only the prompts.</summary>
    public override Hit? FirstHit(Vector2 screen)
    {
        if (base.FirstHit(screen) is not { } hit) return null;
        return IsPrompt(hit.Object) || TopWindows.Hold(hit.Object) || !systemDialogOpen && !IsShielded(hit.Object) ? hit : null;
    }

    protected override void Press(PointerEvent pointer)
    {
        if (pointer.Hit is null) return;
        LastActiveUIPlayer = k_MouseKeyboardPlayerIndex;
        base.Press(pointer);
    }

    // The Accept prompt acts on what is selected.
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

    bool IsShielded(GameObject thing) => Dialog != null && !thing.Transform.IsBelow(Dialog.Transform);

    static bool IsPrompt(GameObject? thing) => thing != null && thing.GetInParents<PersistantButtonAction>() != null;

    void ProcessTactil()
    {
        PointWithFingers();
        // A finger can vanish without being lifted, as when the screen is unplugged.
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
