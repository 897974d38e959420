namespace KZ.View;

/// <summary>Whether the game is seen through a headset, and through which.</summary>
public static class VRUtils
{
    /// <summary>What stands on this layer is drawn sharp over whatever blurs the game, and not behind a loading screen.</summary>
    public const int PanelLayer = 25;

    public const float TRACKING_MULTIPLIER = 2;
    public const string VRNameOculus = "Oculus", VRNamePSVR = "PSVR", VRModelRiftS = "rift s";

    static bool? _vrResult;

    /// <summary>Only "-RunVR" leads there; the first answer holds for the run.</summary>
    public static bool IsVR => _vrResult ??= CommandLineParser.Instance.KeyExists("-RunVR");

    /// <summary>No driver for headsets comes with the game, so a stand-in takes its place.</summary>
    internal static void WearHeadset()
    {
        if (IsVR) Headsets.Runtime ??= new StandInHeadset();
    }

    /// <summary>The manufacturer of the first head-mounted device, or "".</summary>
    public static string GetVRDeviceType() => Headsets.Devices.FirstOrDefault(static device => device.HeadMounted)?.Manufacturer ?? "";

    /// <summary>Puts every canvas that lies before a camera into the world.</summary>
    public static void ConvertAllCanvases()
    {
        foreach (var canvas in Find.All<Canvas>())
            if (canvas.Mode == CanvasMode.Camera) canvas.Mode = CanvasMode.World;
    }

    internal static void ResetStatics() => _vrResult = null;
}
