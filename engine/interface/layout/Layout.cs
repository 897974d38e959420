namespace Toybox;

/// <summary>
/// Updates rows, columns and fitted sizes. Changed areas are marked and then laid out once a frame, or at once on request.
/// </summary>
public static class Layout
{
    static readonly List<RectArea> Marked = [];

    static bool arranging;

    /// <summary>Marks an area whose content has changed. It and the layouts above it are updated before they are drawn.</summary>
    public static void Mark(RectArea area)
    {
        area.WidthKnown = area.HeightKnown = false;
        var top = area.Line is not null || area.Fit is not null ? area : null;
        for (var at = area.Parent as RectArea; at is not null && (at.Line is not null || at.Fit is not null); at = at.Parent as RectArea)
        {
            at.WidthKnown = at.HeightKnown = false;
            top = at;
        }
        if (top is null || top.LayoutPending) return;
        top.LayoutPending = true;
        Marked.Add(top);
    }

    /// <summary>Lays out an area and everything below it now.</summary>
    public static void Rebuild(RectArea area)
    {
        if (area == null) return;
        MarkBelow(area);
        Settle();
    }

    /// <summary>Lays out everything that has changed now.</summary>
    public static void Settle()
    {
        if (arranging) return;
        // Callbacks may change sizes again. The limit keeps a pair that never agrees from blocking the frame.
        for (var round = 0; Marked.Count > 0 && round < 8; round++)
        {
            for (var left = Marked.Count; left > 0; left--)
            {
                var top = Marked[0];
                Marked.RemoveAt(0);
                top.LayoutPending = false;
                if (top == null || top.GameObject.BeingDestroyed) continue;
                arranging = true;
                try
                {
                    Arrange(top, vertical: false);
                    Arrange(top, vertical: true);
                }
                finally
                {
                    arranging = false;
                }
            }
        }
    }

    /// <summary>The combined wishes of an area's components.</summary>
    public static Extent Measure(RectArea area, bool vertical)
    {
        if (vertical ? area.HeightKnown : area.WidthKnown) return vertical ? area.KnownHeight : area.KnownWidth;

        var extent = new Extent();
        LayoutSize? fixedSize = null;
        var components = area.GameObject.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is LayoutSize { Enabled: true } size) fixedSize = size;
            if (components[i] is not IMeasured measured || !components[i].Enabled) continue;
            var own = Ask(measured, vertical);
            extent = new Extent(
                Math.Max(extent.Minimum, own.Minimum), Math.Max(extent.Preferred, own.Preferred), Math.Max(extent.Flexible, own.Flexible));
        }
        if (fixedSize is not null) extent = fixedSize.Override(extent, vertical);
        if (vertical)
        {
            area.HeightKnown = true;
            area.KnownHeight = extent;
        }
        else
        {
            area.WidthKnown = true;
            area.KnownWidth = extent;
        }
        return extent;
    }

    static Extent Ask(IMeasured measured, bool vertical)
    {
        try
        {
            return measured.Measure(vertical);
        }
        catch (Exception error)
        {
            Log.Exception(error, measured as EngineObject);
            return default;
        }
    }

    /// <summary>Whether an area takes part in the layout of its parent.</summary>
    internal static bool TakesPart(RectArea area) =>
        area.GameObject is { Active: true, BeingDestroyed: false } thing && thing.Get<LayoutSize>() is not { Ignored: true, Enabled: true };

    internal static void Resized(RectArea area, bool width)
    {
        // The height of a text depends on its width.
        if (width)
            for (var at = area; at is { HeightKnown: true }; at = at.Parent as RectArea)
                at.HeightKnown = false;

        var inChain = area.Parent is RectArea { Line: not null } or RectArea { Fit: not null };
        if (area.Line is not null && !(arranging && inChain)) Mark(area);
    }

    static void Arrange(RectArea area, bool vertical)
    {
        if (area.Fit is { } fit) fit.Apply(area, vertical);
        if (area.Line is not { } line) return;
        line.Arrange(area, vertical);
        for (var i = 0; i < area.ChildCount; i++)
            if (area.GetChild(i) is RectArea child && child.GameObject.Active) Arrange(child, vertical);
    }

    static void MarkBelow(RectArea area)
    {
        Mark(area);
        for (var i = 0; i < area.ChildCount; i++)
            if (area.GetChild(i) is RectArea child) MarkBelow(child);
    }

    internal static void Reset()
    {
        Marked.Clear();
        arranging = false;
    }
}
