using KZ.View.Effects;

namespace KZ.VRGUI;

/// <summary>A pause for headsets: the system button hides the world behind a sky dome and shows a menu, while the game goes on.</summary>
/// <remarks>The game's <see cref="UI.Menu.PauseManager"/> serves headsets too, and listens to the same button.</remarks>
public sealed class PauseController : Component
{
    const float FadeTime = 0.5f;

    /// <summary>Metres between camera and menu.</summary>
    public float zDistanceFromCamera = 2;

    public GameObject menu = null!, skydome = null!;

    CameraEffects camEffects;
    Camera? mainCam;
    int originalLayerMask;

    public bool IsPaused { get; private set; }

    public void SetPauseItemsActive(bool active)
    {
        menu.SetActive(active);
        skydome.SetActive(active);
    }

    protected override void OnStarted()
    {
        mainCam = Camera.Main;
        originalLayerMask = mainCam.Live()?.Mask ?? 0;
        camEffects = new CameraEffects(mainCam);
        SetPauseItemsActive(false);
    }

    protected override void OnFrame()
    {
        if (SystemButton.Pressed()) EffectsRegistry.Play(EffectKeys.EFFECT_FADE, Toggle, FadeTime, 1f, 0f);
    }

    void Toggle()
    {
        IsPaused = !IsPaused;
        if (mainCam != null)
        {
            if (IsPaused) originalLayerMask = mainCam.Mask;
            // Without a layer of that name this is the last one.
            mainCam.Mask = IsPaused ? 1 << Layers.Find(GameLayers.HeadsetPause) : originalLayerMask;
            menu.Transform.Position = mainCam.Transform.Position + mainCam.Transform.Forward * zDistanceFromCamera;
            skydome.Transform.Position = mainCam.Transform.Position;
        }
        camEffects.SetCameraEffectsActive(!IsPaused);
        SetPauseItemsActive(IsPaused);
    }
}
