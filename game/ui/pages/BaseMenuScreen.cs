using KZ.Menu;
using KZ.Platform.Utils;
using KZ.View;
using KZ.View.Controllers;

namespace KZ.UI.Menu;

/// <summary>
/// One page of a menu. While it has the focus it owns the Accept and Cancel prompts and the presses that no control uses.
/// </summary>
public partial class BaseMenuScreen : Component
{
    public const float kInputLockTime = 0.55f;

    // The page before has faded and the camera is on its way by then.
    const float FadeInDelay = 0.5f;

    public bool ShowConfirmButton = true;

    /// <summary>Without the Cancel prompt the page has no cancel action either.</summary>
    public PlatformBools ShowCancelButton = new() { OnNone = true };

    /// <summary>Text keys for the prompts; empty for their default words.</summary>
    public string overrideAcceptString = "", overrideCancelString = "";

    /// <summary>The page comes and goes at once, without a fade.</summary>
    public bool alwaysShow;

    public float fadeTime = 0.1f;

    /// <summary>Where a headset's view moves when the page gets the focus.</summary>
    public CameraAnchor? _vrAnchorPoint;

    public readonly Bindable cancelEvent = new(), submitEvent = new();

    readonly AnimFloat alphaAnim = new();
    MenuController? _currentController;
    ControlGroup? cg;
    bool inputEnabled, _selectLast, ownsButtons;
    float inputLockTimer;

    /// <summary>A page has been switched on, and is about to fade in.</summary>
    public static event Action? Appears;

    public bool HasFocus => _currentController != null;

    /// <summary>The short lock after getting the focus is over.</summary>
    public bool IsInputEnabled => inputEnabled;

    /// <summary>The page got the focus back, rather than anew.</summary>
    public bool LastSelectLast => _selectLast;

    public virtual void OnFocusGained(MenuController controller, bool lastSelect)
    {
        SetupButtoms(true);
        _currentController = controller;
        inputEnabled = false;
        inputLockTimer = kInputLockTime;
        _selectLast = lastSelect;
        BeginCameraGlide();
        GameObject.SetActive(true);
        SafeCall.Raise(Appears);
        // What the activation set off may have moved on to another page already.
        if (!HasFocus) return;
        if (!alwaysShow)
        {
            EventSystem.Current.Live()?.Select(null);
            Group().TakesHits = true;
            alphaAnim.AnimateTo(1, fadeTime, FadeInDelay);
            alphaAnim.OnComplete = null;
        }
        if (_selectOnEnable) SelectDefault(_selectLast);
        if (_vrAnchorPoint != null && VRUtils.IsVR) ViewController.Instance.Live()?.Anchors.Live()?.ChangeToAnchor(_vrAnchorPoint);
    }

    public virtual void OnFocusLost()
    {
        SetupButtoms(false);
        UpdateLastSelected();
        _currentController = null;
        if (alwaysShow)
        {
            GameObject.SetActive(false);
            return;
        }
        Group().TakesHits = false;
        alphaAnim.AnimateTo(0, fadeTime);
        alphaAnim.OnComplete = () => GameObject.SetActive(false);
        // A page that fades out takes no second press.
        if (EventSystem.Current.Live() is { } events && events.Selected != null && events.Selected.Transform.IsBelow(Transform))
            events.Select(null);
    }

    protected override void OnEnabled()
    {
        if (alwaysShow && _selectOnEnable) SelectDefault(_selectLast);
    }

    protected override void OnDisabled()
    {
        if (alwaysShow) return;
        alphaAnim.Value = 0;
        alphaAnim.OnComplete = null;
        _currentController = null;
        if (cg != null) cg.Opacity = 0;
    }

    protected override void OnFrame()
    {
        if (!alwaysShow && cg != null) cg.Opacity = alphaAnim.Update();
        if (!inputEnabled && (inputLockTimer -= Clock.RealDelta) <= 0) inputEnabled = true;
        if (HasFocus) GlideCamera();
    }

    protected override void OnDestroyed()
    {
        if (ownsButtons) SetupButtoms(false);
    }

    internal static void ResetStatics() => Appears = null;

    ControlGroup Group()
    {
        if (cg == null) cg = Get<ControlGroup>();
        return cg != null ? cg : cg = GameObject.Add<ControlGroup>(static group => group.Opacity = 0);
    }

    void SetupButtoms(bool show)
    {
        ownsButtons = show;
        KZUIInputHandler.ClearButtons();
        HandleButton(show && ShowConfirmButton, InputMapActions.Accept, overrideAcceptString);
        HandleButton(show && ShowCancelButton.Value, InputMapActions.Cancel, overrideCancelString);
        if (!show) return;
        KZUIInputHandler.OnCancel += OnCancel;
        KZUIInputHandler.OnSubmit += OnSubmit;
    }

    static void HandleButton(bool show, InputMapActions action, string text)
    {
        var prompts = PersistantButtonController.Current;
        if (prompts == null) return;
        if (!show)
        {
            prompts.HideButton(action);
            return;
        }
        prompts.ShowButton(action);
        prompts.UpdateButtonText(action, text);
    }

    void OnSubmit(KZUIInputHandler module, InterfaceEvent data)
    {
        if (inputEnabled) submitEvent.Raise();
    }

    void OnCancel(KZUIInputHandler module, InterfaceEvent data)
    {
        if (inputEnabled && ShowCancelButton.Value) cancelEvent.Raise();
    }
}
