using KZ.View.Effects;

namespace KZ.VRGUI;

/// <summary>A headset's pause: the system button hides the world behind a sky dome and shows a menu. The game goes on.</summary>
/// <remarks>No scene of the game has one: the usual pause serves a headset too, and hears the same button.</remarks>
public sealed class PauseController : Component
{
    /// <summary>The layer that is seen meanwhile.</summary>
    public const string LayerName = "LayerPause";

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
            mainCam.Mask = IsPaused ? 1 << Layers.Find(LayerName) : originalLayerMask;
            menu.Transform.Position = mainCam.Transform.Position + mainCam.Transform.Forward * zDistanceFromCamera;
            skydome.Transform.Position = mainCam.Transform.Position;
        }
        camEffects.SetCameraEffectsActive(!IsPaused);
        SetPauseItemsActive(IsPaused);
    }
}
