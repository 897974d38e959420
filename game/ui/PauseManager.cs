namespace KZ.UI.Menu;

/// <summary>Whether the game is paused.</summary>
public static class PauseManager
{
    static bool paused;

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

    internal static void ResetStatics()
    {
        paused = false;
        OnPauseToggled = null;
    }
}
