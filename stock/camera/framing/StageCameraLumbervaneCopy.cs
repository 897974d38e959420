using Voriz;

namespace KZ.View;

/// <summary>A <see cref="StageCamera"/> that frames only this machine's own bruiser when there is one, and rests in a headset.</summary>
public sealed class StageCameraLumbervaneCopy : StageCamera
{
    protected override float Spread => targets.Last(targetsCenter);

    public override void RefreshCameraTargets()
    {
        base.RefreshCameraTargets();
        var own = targets.Found.FindLast(static target => target.Root.Get<Actor>().Live() is { isLocalPlayer: true });
        if (own == null) return;
        targets.Found.Clear();
        targets.Found.Add(own);
    }

    protected override void OnLateFrame()
    {
        if (VRUtils.GetVRDeviceType() == "") UpdateCamera();
    }
}
