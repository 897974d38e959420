namespace KZ.View.UI;

/// <summary>Insets a rectangle from its anchors, a frame later; in a headset it fills them.</summary>
public sealed class UISafeZoneSizer : UISafeZone
{
    public Vector2 _insetAmount = new(50);

    protected override void Fit(RectArea target, RectArea parent) => Run(Inset(target));

    IEnumerator<Wait> Inset(RectArea target)
    {
        yield return Wait.NextFrame;
        if (target == null) yield break;
        var inset = VRUtils.IsVR ? Vector2.Zero : _insetAmount;
        (target.OffsetMin, target.OffsetMax) = (inset, -inset);
    }
}
