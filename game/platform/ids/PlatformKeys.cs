using PlatformID = Lumbervane.Platform.Systems.PlatformID;

namespace LV.CorePlatform;

/// <summary>The platforms as the game tells them apart, also on the wire.</summary>
public enum PlatformKeys { None, Steam, Oculus, W10, Xbox, Playstation, Switch, Max }

public static class PlatformKeyUtils
{
    public static PlatformID GetID(PlatformKeys platform) => platform switch
    {
        PlatformKeys.Steam => PlatformID.STEAM,
        PlatformKeys.Xbox => PlatformID.GDK,
        PlatformKeys.Playstation => PlatformID.SONY,
        PlatformKeys.Switch => PlatformID.NINTENDO,
        _ => PlatformID.NONE,
    };

    public static PlatformKeys GetKey(PlatformID platform) => platform switch
    {
        PlatformID.XBOX or PlatformID.GDK or PlatformID.MSGAMEPASS => PlatformKeys.Xbox,
        PlatformID.STEAM => PlatformKeys.Steam,
        PlatformID.SONY => PlatformKeys.Playstation,
        PlatformID.NINTENDO => PlatformKeys.Switch,
        _ => PlatformKeys.None,
    };

    /// <summary>The key of a number from the wire; <see cref="PlatformKeys.None"/>, with an error line, for an unknown one.</summary>
    public static PlatformKeys ConvertPlatformIndexToKey(int platformIndex)
    {
        if (platformIndex is >= 0 and < (int)PlatformKeys.Max) return (PlatformKeys)platformIndex;
        Log.Error($"PlatformKeyUtils ConvertPlatformIndexToKey failed to parse platformIndex : {platformIndex}. Int out of range.");
        return PlatformKeys.None;
    }
}
