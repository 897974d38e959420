namespace KZ.View.Utils;

/// <summary>In a headset, shrinks interface units to half millimetres.</summary>
public sealed class LoadVRUIScaleHack : Component
{
    const float Metres = 0.0005f;

    protected override void OnCreated()
    {
        if (!VRUtils.IsVR) return;
        Transform.LocalPosition *= Metres;
        Transform.LocalScale = new Vector3(Metres);
    }
}
