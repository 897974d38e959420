namespace Toybox;

public abstract partial class Component
{
    /// <summary>The rectangle of the object, when it lies on a canvas; otherwise null.</summary>
    public RectArea? Area => GameObject.Transform as RectArea;

    /// <summary>The object's rectangle has got another size.</summary>
    protected virtual void OnRectangleChanged() { }

    internal void TellRectangleChanged() => OnRectangleChanged();
}
