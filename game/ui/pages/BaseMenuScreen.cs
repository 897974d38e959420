using KZ.Menu;
using KZ.Platform.Utils;
using KZ.View;
using KZ.View.Controllers;

namespace KZ.UI.Menu;

/// <summary>
/// A page of a menu. While it has the focus, it controls the prompts Accept and Cancel, and handles submits and cancels that no control
/// uses.
/// </summary>
public partial class BaseMenuScreen : Component
{
    public const float kInputLockTime = 0.55f;

    // Waits until the previous page has faded out and the camera is moving.
    const float FadeInDelay = 0.5f;

    public bool ShowConfirmButton = true;

    /// <summary>Whether the page can be cancelled, for each platform. This also shows the Cancel prompt.</summary>
    public PlatformBools ShowCancelButton = new() { OnNone = true };

    /// <summary>Text keys for the prompts; empty for the default texts.</summary>
    public string overrideAcceptString = "", overrideCancelString = "";

    /// <summary>Shows and hides the page without a fade.</summary>
    public bool alwaysShow;

    public float fadeTime = 0.1f;

    /// <summary>The viewpoint for headsets when the page gets the focus.</summary>
    public CameraAnchor? _vrAnchorPoint;

    public readonly Bindable cancelEvent = new(), submitEvent = new();

    readonly AnimFloat alphaAnim = new();
    MenuController? _currentController;
    ControlGroup? cg;
    bool inputEnabled, _selectLast, ownsButtons;
    float inputLockTimer;

    /// <summary>Raised when a page has been activated, before it fades in.</summary>
    public static event Action? Appears;

    public bool HasFocus => _currentController != null;

    /// <summary>Whether the page accepts input, which begins shortly after it gets the focus.</summary>
    public bool IsInputEnabled => inputEnabled;

    /// <summary>Whether the page has got the focus back from a later page.</summary>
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
        // Activating the page may already have opened another one.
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
        // A page that is fading out must not accept another press.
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
