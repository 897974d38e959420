using KZ.Core;

namespace KZ.UI.Menu;

/// <summary>Knows whether the game is paused. It has no page yet and never pauses by itself: Escape leaves the stage for the menu.</summary>
public sealed class PauseManager : MenuController
{
    static bool paused;

    /// <summary>One of the platform's dialogs is on the screen.</summary>
    public bool isShowingSystemMessage;

    public static PauseManager? Instance => GlobalManager.HasInstance ? GlobalManager.I!.PauseManager : null;

    public bool PauseAllowed => false;

    /// <summary>The game has been paused or goes on.</summary>
    public static event Action? OnPauseToggled;

    public static bool IsPaused
    {
        get => paused;
        set
        {
            if (paused == value) return;
            paused = value;
            Guard.Raise(OnPauseToggled);
        }
    }

    /// <summary>Pausing is not allowed while there is no page to resume from.</summary>
    public void SetPaused(bool active)
    {
        if (!active) IsPaused = false;
    }

    protected override void OnStarted() { }

    protected override void OnFrame()
    {
        if (Core.UI.UIDirector.Current.Live() is { ShowingModal: true }) return;
        if (InputDevices.Keyboard?[Key.Escape].Pressed != true || !Wire.NetworkClient.active) return;
        Global.Instance.SceneLoader!.LoadMainMenuWithLoadingScreen();
    }

    internal static void ResetStatics()
    {
        paused = false;
        OnPauseToggled = null;
    }
}
