using KZ.View;
using LV.CorePlatform;

namespace KZ.Platform.Utils;

/// <summary>Overrides a switch; <see cref="Root"/> leaves it at the platform's own value.</summary>
public enum PlatformOverride { Root, True, False }

/// <summary>A switch with a value for each platform.</summary>
public struct PlatformBools
{
    public bool OnNone, OnSteam, OnPS4VR, OnPS4NoneVR, OnOculusVR, OnOculusNoneVR, OnXboxOne, OnSwitch;

    /// <summary>Overrides <see cref="OnXboxOne"/> only.</summary>
    public PlatformOverride OnOverride;

    /// <summary>Part of the stored data; unused at run time.</summary>
    public PlatformOverride OnEditorOverride;

    bool? value;

    /// <summary>The value for the current platform. It is read once.</summary>
    public bool Value => value ?? Check();

    /// <summary>Reads and keeps the current platform's value; false on a platform without one.</summary>
    public bool Check() => value ??= Pick() == true;

    /// <summary>The current platform's value; null on a platform without one.</summary>
    internal readonly bool? Pick() => (BasePlatformManager.Instance.Live()?.Key ?? PlatformKeys.None) switch
    {
        PlatformKeys.None => OnNone,
        PlatformKeys.Steam => OnSteam,
        PlatformKeys.Oculus => VRUtils.IsVR ? OnOculusVR : OnOculusNoneVR,
        PlatformKeys.Xbox => OnOverride == PlatformOverride.Root ? OnXboxOne : OnOverride == PlatformOverride.True,
        PlatformKeys.Playstation => VRUtils.IsVR ? OnPS4VR : OnPS4NoneVR,
        PlatformKeys.Switch => OnSwitch,
        _ => null,
    };
}
