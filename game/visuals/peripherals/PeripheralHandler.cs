using KZ.Core;
using KZ.Data;
using KZ.UI;
using KZ.View.Controllers;
using KZ.View.Effects;
using KZ.View.UI;
using LV.CorePlatform;

namespace KZ.Utils;

public enum PeripheralFail { ControllerDisconnected = 1, HeadsetRemoved, TrackerDisconnected, HeadsetDisconnected, FocusLost }

/// <summary>Shows a message in place of the game while a device that a headset needs is missing.</summary>
[CallOrder(UIController.AfterCamera)]
public sealed class PeripheralHandler : Component
{
    public enum PeripheralFailState { None, Fading, Shown, Sleep }

    /// <summary>The layer of the alert's canvas.</summary>
    public const int Layer = 26;

    /// <summary>Real seconds after the start in which devices are not checked yet.</summary>
    const float StartPause = 2;

    const float FadeTime = 0.4f, Distance = 5;

    static PeripheralHandler? _instance;

    /// <summary>The layers that the camera draws during an alert.</summary>
    public int AlertUIMask = 1 << Layer;
    public Colour AlertBackgroundColour = Colour.Black;
    public Backdrop AlertClearFlags = Backdrop.Colour;

    public Label? AlertUIRef;
    public Canvas _uiRoot = null!;

    /// <summary>A camera for the alert's canvas, if the game's camera doesn't draw it.</summary>
    public Camera? _uiCamera;

    public PeripheralMonitoring _monitor = null!;

    PeripheralFailState currentState = PeripheralFailState.Sleep;
    PeripheralFail _alertType;
    string _reason = "";

    /// <summary>The camera's settings before the alert; null while no alert uses the camera.</summary>
    (int Mask, Colour Background, Backdrop Backdrop)? _previous;

    public static PeripheralHandler? Instance => _instance.Live();

    /// <summary>Whether the message is on the screen.</summary>
    public bool AlertActive => currentState == PeripheralFailState.Shown;

    static Camera? ActiveCamera => ViewController.Instance.Live()?.ActiveCamera;

    public bool IsUserPresent() => _monitor.hmdUserPresent;

    /// <summary>Darkens the view, then shows the text with a key.</summary>
    public void StartAlert(string key)
    {
        currentState = PeripheralFailState.Fading;
        _reason = key;
        Place();
        ShowReason();
        PlayFade(0, 1, FlipToAlert);
    }

    public void FlipToAlert()
    {
        if (EndedByLoading()) return;
        currentState = PeripheralFailState.Shown;
        SwitchCanvas(true);
        Place();
        if (ActiveCamera.Live() is { } camera) Take(camera);
        PlayFade(1, 0, null);
    }

    /// <param name="immediate">Whether a loading screen has taken over the camera, whose settings are then not restored here.</param>
    public void FlipFromAlert(bool immediate)
    {
        currentState = PeripheralFailState.Fading;
        if (!immediate && _previous is { } before && ActiveCamera.Live() is { } camera)
            (camera.Mask, camera.Background, camera.Backdrop) = before;
        _previous = null;
        SwitchCanvas(false);
        if (immediate) AlertEnded();
        else PlayFade(1, 0, AlertEnded);
    }

    public void AlertEnded()
    {
        if (AlertUIRef != null) AlertUIRef.Text = "";
        currentState = PeripheralFailState.None;
        KZUIInputHandler.OverrideUIInput = BasePlatformManager.Instance.Live() is { GUIActive: true };
    }

    /// <summary>Applies a running alert to a new camera.</summary>
    public void UpdateActiveCamera(Camera? camera)
    {
        if (currentState != PeripheralFailState.Shown || Scenes.Active.Name == Global.MENU_SCENE_NAME || camera == null) return;
        Take(camera);
        ShowReason();
    }

    protected override void OnCreated()
    {
        _instance = this;
        SwitchCanvas(false);
        _uiRoot.GameObject.SetActive(true);
        ViewController.OnNewActiveCamera += UpdateActiveCamera;
        Run(EndStartPause());
    }

    protected override void OnLateFrame()
    {
        if (ActiveCamera == null) return;
        if (Global.HasInstance && Global.Instance.LevelLoadSystem.Live() is { LoadScreenActive: true })
        {
            if (currentState != PeripheralFailState.None) FlipFromAlert(immediate: true);
            return;
        }
        if (currentState == PeripheralFailState.None)
        {
            Watch();
            return;
        }
        Place();
        if (currentState != PeripheralFailState.Shown || !IsDeviceBack()) return;
        currentState = PeripheralFailState.Fading;
        PlayFade(0, 1, () =>
        {
            if (!EndedByLoading()) FlipFromAlert(immediate: false);
        });
    }

    protected override void OnDestroyed() => ViewController.OnNewActiveCamera -= UpdateActiveCamera;

    IEnumerator<Wait> EndStartPause()
    {
        yield return Wait.RealSeconds(StartPause);
        currentState = PeripheralFailState.None;
    }

    void Watch()
    {
        if (_monitor.allPresent) return;
        (_alertType, var key) =
            !_monitor.controllerPresent ? (PeripheralFail.ControllerDisconnected, "CONTROLLER_DISCONNECTED")
            : !_monitor.trackerPresent ? (PeripheralFail.TrackerDisconnected, "VR_TRACKER_DISCONNECTED")
            : !_monitor.hmdPresent ? (PeripheralFail.HeadsetDisconnected, "VR_HEADSET_DISCONNECTED")
            : !_monitor.hmdUserPresent ? (PeripheralFail.HeadsetRemoved, "VR_HEADSET_REMOVED")
            : (PeripheralFail.FocusLost, "");
        StartAlert(key);
    }

    bool IsDeviceBack() => _alertType switch
    {
        PeripheralFail.ControllerDisconnected => _monitor.controllerPresent,
        PeripheralFail.TrackerDisconnected => _monitor.trackerPresent,
        PeripheralFail.HeadsetDisconnected => _monitor.hmdPresent,
        PeripheralFail.HeadsetRemoved => _monitor.hmdUserPresent,
        _ => _monitor.inFocus,
    };

    /// <summary>
    /// Checks whether a loading screen has ended the alert while the view was darkening for it. If so, the view is faded back in.
    /// </summary>
    bool EndedByLoading()
    {
        if (currentState == PeripheralFailState.Fading) return false;
        PlayFade(1, 0, null);
        return true;
    }

    void ShowReason()
    {
        if (AlertUIRef != null) AlertUIRef.Text = _reason == "" ? "" : StringLoader.LoadString(_reason) ?? _reason;
    }

    // A headset's new camera may be a copy of one that already shows the alert. The settings from before the alert are then kept.
    void Take(Camera camera)
    {
        if (_previous is null || camera.Mask != AlertUIMask) _previous = (camera.Mask, camera.Background, camera.Backdrop);
        camera.Mask = AlertUIMask;
        camera.Background = AlertBackgroundColour;
        camera.Backdrop = AlertClearFlags;
    }

    void Place()
    {
        if (ActiveCamera.Live()?.Transform.Live() is { } eye) _uiRoot.Transform.SetPose(eye.Position + eye.Forward * Distance, eye.Rotation);
    }

    void SwitchCanvas(bool on)
    {
        _uiRoot.Enabled = on;
        if (_uiCamera != null) _uiCamera.Enabled = on;
    }

    static void PlayFade(float from, float to, Action? then) =>
        EffectsRegistry.Play(EffectKeys.EFFECT_PERIPHERAL_WARNING, then, FadeTime, from, to);

    internal static void ResetStatics() => _instance = null;
}
