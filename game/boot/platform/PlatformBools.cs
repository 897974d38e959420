using KZ.View;
using LV.CorePlatform;

namespace KZ.Platform.Utils;

/// <summary>Forces a switch; <see cref="Root"/> leaves it to the platform's own field.</summary>
public enum PlatformOverride { Root, True, False }

/// <summary>A switch with one value for each platform.</summary>
public struct PlatformBools
{
    public bool OnNone, OnSteam, OnPS4VR, OnPS4NoneVR, OnOculusVR, OnOculusNoneVR, OnXboxOne, OnSwitch;

    /// <summary>Takes the place of <see cref="OnXboxOne"/>, and of no other.</summary>
    public PlatformOverride OnOverride;

    /// <summary>Carried for an editor; the running game does not read it.</summary>
    public PlatformOverride OnEditorOverride;

    bool? value;

    /// <summary>The switch of the running platform, as it was when first asked.</summary>
    public bool Value => value ?? Check();

    /// <summary>Reads the running platform's switch and remembers it; false on a platform without one.</summary>
    public bool Check() => value ??= Pick() == true;

    /// <summary>The running platform's switch; null on a platform without one.</summary>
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
