namespace Toybox;

/// <summary>Sizes that a layout uses in place of those that the object's content wants; below 0 the content decides.</summary>
public sealed class LayoutSize : Component
{
    /// <summary>The least size, which no layout goes below.</summary>
    public float MinimumWidth { get; set => Change(ref field, value); } = -1;
    public float MinimumHeight { get; set => Change(ref field, value); } = -1;
    /// <summary>The preferred size.</summary>
    public float PreferredWidth { get; set => Change(ref field, value); } = -1;
    public float PreferredHeight { get; set => Change(ref field, value); } = -1;
    /// <summary>The weight when spare room is shared out.</summary>
    public float FlexibleWidth { get; set => Change(ref field, value); } = -1;
    public float FlexibleHeight { get; set => Change(ref field, value); } = -1;

    /// <summary>Whether the layout above ignores the object.</summary>
    public bool Ignored
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Tell();
        }
    }

    internal Extent Override(Extent content, bool vertical)
    {
        var (minimum, preferred, flexible) = vertical
            ? (MinimumHeight, PreferredHeight, FlexibleHeight)
            : (MinimumWidth, PreferredWidth, FlexibleWidth);
        var least = minimum >= 0 ? minimum : content.Minimum;
        return new Extent(least, Math.Max(least, preferred >= 0 ? preferred : content.Preferred), flexible >= 0 ? flexible : content.Flexible);
    }

    protected override void OnEnabled() => Tell();
    protected override void OnDisabled() => Tell();

    void Change(ref float field, float value)
    {
        if (field == value || !float.IsFinite(value)) return;
        field = value;
        Tell();
    }

    void Tell()
    {
        if (GameObject is not null && Area is { } area) Layout.Mark(area);
    }
}
