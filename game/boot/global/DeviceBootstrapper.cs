using Bootstrap;
using KZ.View;

namespace KZ.Core.Bootstrappers;

/// <summary>Logs whether the game needs a headset. It adds no components.</summary>
public sealed class DeviceBootstrapper : Bootstrapper
{
    protected override void Bootstrap()
    {
        if (VRUtils.IsVR) LogLV.LogFormatW("[Bootstrapper] No Device: {0}", VRUtils.GetVRDeviceType());
        else LogLV.LogFormatI("[Bootstrapper] Device not needed");
    }
}
