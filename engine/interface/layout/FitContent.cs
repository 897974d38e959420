namespace Toybox;

/// <summary>Sets an object's size to the preferred size of its content.</summary>
public sealed class FitContent : Component
{
    /// <summary>Whether the width follows the content; the next one is for the height.</summary>
    public bool Width { get; set => Change(ref field, value); }
    public bool Height { get; set => Change(ref field, value); }

    internal void Apply(RectArea area, bool vertical)
    {
        if (!(vertical ? Height : Width)) return;
        var wanted = Layout.Measure(area, vertical).Preferred;
        area.Size = vertical ? area.Size with { Y = wanted } : area.Size with { X = wanted };
    }

    protected override void OnEnabled()
    {
        if (Area is not { } area) return;
        area.Fit = this;
        Layout.Mark(area);
    }

    protected override void OnDisabled()
    {
        if (Area is { } area && ReferenceEquals(area.Fit, this)) area.Fit = null;
    }

    void Change(ref bool field, bool value)
    {
        if (field == value) return;
        field = value;
        if (GameObject is not null && Area is { } area) Layout.Mark(area);
    }
}
