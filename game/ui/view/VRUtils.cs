namespace KZ.View;

/// <summary>How the game is looked at: always on a flat screen.</summary>
public static class VRUtils
{
    public static bool IsVR => false;

    public static string GetVRDeviceType() => "";
}
