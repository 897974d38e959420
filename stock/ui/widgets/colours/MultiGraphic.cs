namespace KZ.UI.Widgets;

/// <summary>A control's target that stands for several graphics: it draws nothing, and hands each fade on.</summary>
public sealed class MultiGraphic : Graphic
{
    public Graphic[] targets = [];

    public override void CrossFade(Colour to, float seconds, bool ignoreTimeScale, bool withAlpha)
    {
        foreach (var target in targets) target.CrossFade(to, seconds, ignoreTimeScale, withAlpha);
    }
}
