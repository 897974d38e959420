/*
 * Static fields share one restriction among the enabled instances. The first counted one saves the
 * allowed players and subscribes to user changes, ForceMainInput narrows input to the main
 * controller, and the last one switched off restores the saved list and unsubscribes.
 */
using LV.CorePlatform;

namespace KZ.UI.Utils;

/// <summary>On platforms whose users come and go: while any of these is on, only the main user's controller steers the interface.</summary>
public sealed class UIForceMainOnlyInput : Component
{
    static int _activeForcers;
    static int[]? _beforeChange;

    /// <summary>
    /// Remembers what OnEnabled decided, so that OnDisabled lowers the count only if this instance
    /// raised it, even if DynamicUsers differs by then.
    /// </summary>
    bool counted;

    public static void ForceMainInput()
    {
        var platform = BasePlatformManager.Instance;
        if (platform.MainUserID < 0)
        {
            Allow([]);
            Log.Info("[GAME] UIForceMainOnlyInput: No main");
        }
        Log.Info($"[GAME] UIForceMainOnlyInput: Setting to controller | Controller: {platform.MainController}");
        Allow(platform.MainController < 0 ? [] : [platform.MainController]);
    }

    protected override void OnEnabled()
    {
        counted = BasePlatformManager.Instance.Live() is { DynamicUsers: true };
        if (!counted)
        {
            Log.Info("[GAME] UIForceMainOnlyInput: Skipped");
            return;
        }
        // Only the step from 0 to 1 saves the list; a later one would save the list already
        // narrowed.
        if (_activeForcers++ == 0)
        {
            PlatformEvents.OnLocalUserChanged += OnUserChanged;
            _beforeChange = KZUIInputHandler.Current.Live()?.AllowedInputPlayerID;
        }
        Log.Info($"[GAME] UIForceMainOnlyInput: Enabled | Active: {_activeForcers}");
        ForceMainInput();
    }

    protected override void OnDisabled()
    {
        if (!counted) return;
        // The count drops inside this message, so the line cannot go without moving the decrement.
        Log.Info($"[GAME] UIForceMainOnlyInput: Disable | Active: {--_activeForcers}");
        if (_activeForcers > 0) return;
        if (_beforeChange is not null) Allow(_beforeChange);
        PlatformEvents.OnLocalUserChanged -= OnUserChanged;
    }

    internal static void ResetStatics() => (_activeForcers, _beforeChange) = (0, null);

    static void OnUserChanged(int slot, int localID, bool joined)
    {
        if (localID == BasePlatformManager.Instance.MainUserID) ForceMainInput();
    }

    static void Allow(int[] players)
    {
        if (KZUIInputHandler.Current.Live() is { } input) input.AllowedInputPlayerID = players;
    }
}
