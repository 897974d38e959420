namespace KZ.View;

/// <summary>Tells whether the game runs in a headset, and in which.</summary>
public static class VRUtils
{
    /// <summary>The layer of panels, which stay sharp when the game is blurred, and are hidden during a loading screen.</summary>
    public const int PanelLayer = 25;

    public const float TRACKING_MULTIPLIER = 2;
    public const string VRNameOculus = "Oculus", VRNamePSVR = "PSVR", VRModelRiftS = "rift s";

    static bool? _vrResult;

    /// <summary>Whether the game was started with "-RunVR". The first answer is kept.</summary>
    public static bool IsVR => _vrResult ??= CommandLineParser.Instance.KeyExists("-RunVR");

    /// <summary>Installs a simulated headset, since the game has no driver for real ones.</summary>
    internal static void InstallSimulatedHeadset()
    {
        if (IsVR) Headsets.Runtime ??= new StandInHeadset();
    }

    /// <summary>The manufacturer of the first head-mounted device, or "".</summary>
    public static string GetVRDeviceType() => Headsets.Devices.FirstOrDefault(static device => device.HeadMounted)?.Manufacturer ?? "";

    /// <summary>Moves all canvases that are attached to a camera into the world.</summary>
    public static void ConvertAllCanvases()
    {
        foreach (var canvas in Find.All<Canvas>())
            if (canvas.Mode == CanvasMode.Camera) canvas.Mode = CanvasMode.World;
    }

    internal static void ResetStatics() => _vrResult = null;
}
