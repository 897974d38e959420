using Bootstrap;
using KZ.View;
using KZ.View.Controllers;
using KZ.View.Effects;
using Utils;

namespace KZ.Core.Bootstrappers;

/// <summary>Removes the components of the main camera that a screen, or a headset, does not need.</summary>
public sealed class CameraBootstrapper : Bootstrapper
{
    /// <summary>The components to keep. A new component of the main camera must be added here, or it is removed.</summary>
    static readonly Type[] KeptOnFlatScreen =
    [
        typeof(CameraBootstrapper), typeof(Camera), typeof(AudioListener), typeof(Fade), typeof(GlobalCamera), typeof(CameraBrain),
        typeof(CMTargetGroupHandler), typeof(CMOffsets), typeof(ForceBruiserTarget), typeof(Volume), typeof(URPSettingsApplicator),
        typeof(GlobalViewController), typeof(CameraAnchors),
    ];

    static readonly Type[] KeptInHeadset = [typeof(CameraBootstrapper), typeof(Camera), typeof(AudioListener), typeof(GlobalCamera)];

    protected override void Bootstrap()
    {
        ComponentUtils.RemoveAllExcept(GameObject, VRUtils.IsVR ? KeptInHeadset : KeptOnFlatScreen);
        if (!VRUtils.IsVR) Bootstrap<GlobalViewController>();
        else if (VRUtils.GetVRDeviceType() == VRUtils.VRNamePSVR) Bootstrap<PSVRViewController>();
        else Bootstrap<XRController>();
        if (VRUtils.IsVR) VRUtils.ConvertAllCanvases();
        Bootstrap<CameraAnchors>();
    }
}
