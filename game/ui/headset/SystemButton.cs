using KZ.Input;

namespace KZ.VRGUI;

static class SystemButton
{
    /// <summary>Whether any player has pressed the system button in this frame. Several presses count as one.</summary>
    public static bool Pressed()
    {
        if (!EngineInputSystemManager.HasInstance) return false;
        for (var player = 0; EngineInputSystemManager.Instance.TryGetUser(player, out var user); player++)
            if (user.Valid && user.Actions is KerfuffleZooInputControls { UI.SystemButton.PerformedNow: true }) return true;
        return false;
    }
}
