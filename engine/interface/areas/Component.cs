namespace Toybox;

public abstract partial class Component
{
    /// <summary>The rectangle of the object on its canvas; null when it is not on one.</summary>
    public RectArea? Area => GameObject.Transform as RectArea;

    /// <summary>Called when the object's rectangle has changed its size.</summary>
    protected virtual void OnRectangleChanged() { }

    internal void TellRectangleChanged() => OnRectangleChanged();
}
