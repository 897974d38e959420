namespace KZ.Core.UI;

/// <summary>Knows what lies over the game.</summary>
public static class UIDirector
{
    /// <summary>Whether a window waits for an answer; there are none yet.</summary>
    public static bool AnyModalActive => false;
}
