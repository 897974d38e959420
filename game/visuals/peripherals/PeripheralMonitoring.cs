using KZ.Input;
using LV.CorePlatform;

namespace KZ.Utils;

/// <summary>
/// Monitors whether a headset has everything that it needs: the device, its tracker, a controller, the window's focus and the wearer.
/// </summary>
public sealed class PeripheralMonitoring : Component
{
    /// <summary>The names, in lower case, of headsets that need no separate tracker.</summary>
    [KeptOnReset("a table")]
    public static readonly string[] TRACKERLESS_DEVICES = ["oculus rift s", "oculus quest", "oculus quest 2"];

    /// <summary>Switches for developers, which replace the real states with the fake ones below.</summary>
    public bool useFakeHMDPresent, useFakeHMDPresentAtStartup, useFakeTrackerPresent, useFakeContPresent, useFakeInFocus, useFakeUserPresent;
    public bool fakeHMDPresent = true, fakeHMDPresentAtStartup = true, fakeTrackerPresent = true;
    public bool fakeContPresent = true, fakeInFocus = true, fakeUserPresent = true;

    readonly List<HeadsetDevice> _devices = [];
    bool hmdReallyPresent = true, trackerReallyPresent = true, controllerReallyPresent = true, reallyInFocus = true;

    public event Action? gotHMD, gotTracker, gotController, gotFocus, gotHMDUserPresent, gotAny;
    public event Action? lostHMD, lostTracker, lostController, lostFocus, lostHMDUserPresent, lostAny;

    public bool hmdPresent => WhileEnabled(Present.HMD);
    public bool trackerPresent => WhileEnabled(Present.Tracker);
    public bool controllerPresent => WhileEnabled(Present.Controller);
    public bool inFocus => WhileEnabled(Present.Focus);

    // The wearer and the state at the start cannot be detected. Without a fake value both count as present.
    public bool hmdUserPresent => WhileEnabled(Present.User);
    public bool hmdPresentAtStartup => WhileEnabled(!useFakeHMDPresentAtStartup || fakeHMDPresentAtStartup);

    /// <summary>Whether everything is present. Unlike the others, this can be read while the monitor is disabled.</summary>
    public bool allPresent => Present is (true, true, true, true, true);

    (bool HMD, bool Tracker, bool Controller, bool Focus, bool User) Present => (
        useFakeHMDPresent ? fakeHMDPresent : hmdReallyPresent,
        useFakeTrackerPresent ? fakeTrackerPresent : trackerReallyPresent,
        useFakeContPresent ? fakeContPresent : controllerReallyPresent,
        useFakeInFocus ? fakeInFocus : reallyInFocus,
        !useFakeUserPresent || fakeUserPresent);

    public static bool TrackerDeviceNeeded(string? deviceName) => !TRACKERLESS_DEVICES.Contains(deviceName?.ToLowerInvariant());

    /// <summary>Checks all devices again, and raises the events for those that have come or gone.</summary>
    public void UpdateStates()
    {
        var before = Present;
        _devices.Clear();
        _devices.AddRange(Headsets.Devices);
        hmdReallyPresent = _devices.Exists(static device => device.HeadMounted);
        trackerReallyPresent = _devices.Exists(static device => !device.HeadMounted || !TrackerDeviceNeeded(device.Name));
        controllerReallyPresent = AnyPlayerHasPad();

        var now = Present;
        RaiseChange(before.HMD, now.HMD, gotHMD, lostHMD);
        RaiseChange(before.Tracker, now.Tracker, gotTracker, lostTracker);
        RaiseChange(before.Controller, now.Controller, gotController, lostController);
        RaiseChange(before.Focus, now.Focus, gotFocus, lostFocus);
        RaiseChange(before.User, now.User, gotHMDUserPresent, lostHMDUserPresent);
    }

    protected override void OnCreated()
    {
        PlatformEvents.OnPlatformGamePauseEvent += GamePaused;
        Headsets.DevicesChanged += UpdateStates;
        InputDevices.Changed += OnDeviceChanged;
        UpdateStates();
    }

    protected override void OnDestroyed()
    {
        PlatformEvents.OnPlatformGamePauseEvent -= GamePaused;
        Headsets.DevicesChanged -= UpdateStates;
        InputDevices.Changed -= OnDeviceChanged;
    }

    /// <summary>Whether a player has a gamepad. Before the first players have been paired, none can be missing.</summary>
    static bool AnyPlayerHasPad()
    {
        if (!EngineInputSystemManager.HasInstance || EngineInputSystemManager.Instance.GetNumUsers() == 0) return true;
        foreach (var pad in InputDevices.Gamepads)
            if (pad.User is not null) return true;
        return false;
    }

    void GamePaused(bool paused)
    {
        reallyInFocus = !paused;
        UpdateStates();
    }

    // Checked in the next frame, because the gamepad is paired with a player only after this event.
    void OnDeviceChanged(InputDevice device, DeviceChange change)
    {
        if (device is Gamepad) this.Later(UpdateStates, 0);
    }

    void RaiseChange(bool before, bool now, Action? got, Action? lost)
    {
        if (before == now) return;
        SafeCall.Raise(now ? got : lost);
        SafeCall.Raise(now ? gotAny : lostAny);
    }

    bool WhileEnabled(bool answer) => Enabled ? answer : throw new InvalidOperationException("The monitor is switched off.");
}
