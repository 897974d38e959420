using KZ.Core.Bootstrappers;
using KZ.Input;
using LV.CorePlatform;

namespace KZ.UI.Widgets;

/// <summary>A button that any input presses, once the start-up pictures are over.</summary>
public sealed class AnyInputOnClick : Component
{
    Button button = null!;

    /// <summary>The button can't be selected, since any input presses it.</summary>
    public bool Interactable() => false;

    protected override void OnStarted()
    {
        button = Get<Button>()!;
        if (Find.First<NetworkBootstrapper>() is { AutoRunServer: true }) GameObject.SetActive(false);
    }

    protected override void OnFrame()
    {
        button.Interactable = EventSystem.StartPicturesFinished;
        if (button.Interactable && !BasePlatformManager.Instance.GUIActive && EngineInputSystemManager.Instance.AnyInputDetected())
            button.Clicked.Raise();
    }
}
