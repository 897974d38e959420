using KZ.Core.UI;
using KZ.UI.Menu;
using KZ.View;
using KZ.View.Controllers;
using KZ.View.UI;
using Skein.Threading;

namespace KZ.Core;

/// <summary>Shows the controls in a headset when a stage is entered from the menu, until the player dismisses them.</summary>
// Runs after the camera has moved.
[CallOrder(UIController.AfterCamera)]
public sealed class ControlOverlayController : Component
{
    const float Delay = 0.2f;

    /// <summary>The picture of the controls. Its parent has the component that places it.</summary>
    public Image ControlOverlayRef = null!;
    public Button ControlOverlayDismiss = null!;

    GameObject? _previousSelected;
    string _previousSceneName = "";
    bool _overlayActive;

    protected override void OnStarted()
    {
        ControlOverlayDismiss.Clicked.Add(Hide);
        _previousSceneName = Scenes.Active.Name;
        Scenes.Loaded += OnSceneLoaded;
    }

    protected override void OnLateFrame()
    {
        if (!_overlayActive) return;
        // A pause or a dialog hides the overlay, and leaves nothing selected when it closes.
        var covered = PauseManager.IsPaused || UIDirector.Current.Live() is { ShowingModal: true };
        ControlOverlayRef.GameObject.SetActive(!covered);
        if (covered) return;
        if (EventSystem.Current.Live() is { } system && system.Selected == null) ControlOverlayDismiss.Select();
        PlaceInView();
    }

    protected override void OnDestroyed()
    {
        Scenes.Loaded -= OnSceneLoaded;
        XRController.OnRigCreated -= OnRigCreated;
    }

    void OnSceneLoaded(Scene scene, LoadMode mode)
    {
        var entersStage = _previousSceneName == Global.MENU_SCENE_NAME && scene.Name != Global.MENU_SCENE_NAME;
        _previousSceneName = scene.Name;
        // A player who leaves the stage without dismissing the overlay must not see it in the menu.
        if (_overlayActive && scene.Name == Global.MENU_SCENE_NAME) Hide();
        if (!entersStage || !VRUtils.IsVR) return;
        // The rig usually exists already, since it is kept across scenes.
        if (ViewController.Instance is XRController) OnRigCreated();
        else XRController.OnRigCreated += OnRigCreated;
    }

    void OnRigCreated()
    {
        XRController.OnRigCreated -= OnRigCreated;
        Run(EngineThreadHandler.DelayAction(Delay, Show));
    }

    void Show()
    {
        _previousSelected = EventSystem.Current.Live()?.Selected;
        _overlayActive = true;
        ControlOverlayRef.GameObject.SetActive(true);
        ControlOverlayDismiss.Select();
        PlaceInView();
    }

    void Hide()
    {
        EventSystem.Current.Live()?.Select(_previousSelected.Live());
        _previousSelected = null;
        _overlayActive = false;
        ControlOverlayRef.GameObject.SetActive(false);
    }

    void PlaceInView() => ControlOverlayRef.Transform.Parent!.Get<UIController>()!.MatchCameraLocation();
}
