namespace Toybox;

/// <summary>Fades everything below an object, and decides whether its controls can be used and hit.</summary>
public sealed class ControlGroup : Component
{
    /// <summary>The opacity from 0 to 1, multiplied by that of the groups above.</summary>
    public float Opacity
    {
        get;
        set
        {
            if (field == value || float.IsNaN(value)) return;
            field = value;
            CanvasChanges.Places = true;
        }
    } = 1;

    /// <summary>Whether the controls below can be used.</summary>
    public bool Interactive
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Control.GroupChanged(this);
        }
    } = true;

    /// <summary>Whether pointers hit anything below.</summary>
    public bool TakesHits { get; set; } = true;

    /// <summary>The next group above, as found when the canvas was last sorted.</summary>
    internal ControlGroup? Above;

    /// <summary>The opacity multiplied by that of all groups above.</summary>
    internal float CombinedOpacity
    {
        get
        {
            var whole = Math.Clamp(Opacity, 0, 1);
            for (var at = Above; at is not null; at = at.Above) whole *= Math.Clamp(at.Opacity, 0, 1);
            return whole;
        }
    }

    /// <summary>Whether all groups above an object allow its controls to be used.</summary>
    internal static bool AllInteractive(GameObject thing)
    {
        for (var at = thing.Transform; at is not null; at = at.Parent)
            if (at.GameObject.Get<ControlGroup>() is { Enabled: true, Interactive: false }) return false;
        return true;
    }

    protected override void OnEnabled() => Switched();
    protected override void OnDisabled() => Switched();

    void Switched()
    {
        CanvasChanges.Order = true;
        if (!Interactive) Control.GroupChanged(this);
    }
}
