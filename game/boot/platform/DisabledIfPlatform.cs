/*
 * Copies its ticks into a PlatformBools when created and on each enabling, and sets the object's
 * active state to the opposite of the current platform's tick.
 */
namespace KZ.Platform.Utils;

/// <summary>Deactivates its object on the platforms that are ticked, whenever it is activated.</summary>
public sealed class DisabledIfPlatform : Component
{
    public bool OnNone, OnSteam, OnPS4VR, OnPS4NoneVR, OnOculusVR, OnOculusNoneVR, OnXboxOne, OnSwitch;
    public PlatformOverride OnEditorOverride, OnOverride;

    protected override void OnCreated() => Check();
    protected override void OnEnabled() => Check();

    void Check()
    {
        var switches = new PlatformBools
        {
            OnNone = OnNone,
            OnSteam = OnSteam,
            OnPS4VR = OnPS4VR,
            OnPS4NoneVR = OnPS4NoneVR,
            OnOculusVR = OnOculusVR,
            OnOculusNoneVR = OnOculusNoneVR,
            OnXboxOne = OnXboxOne,
            OnSwitch = OnSwitch,
            OnOverride = OnOverride,
        };
        // With OnSteam ticked, Steam gives true and the object goes inactive; null, for an
        // unlisted platform, leaves it untouched.
        if (switches.Pick() is { } off) GameObject.SetActive(!off);
    }
}
