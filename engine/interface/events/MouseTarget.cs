namespace Toybox;

/// <summary>The base of components that react to the mouse on a collider of their object, as seen through the main camera.</summary>
public abstract class MouseTarget : Component
{
    bool over;

    protected virtual void OnMouseEnter() { }

    /// <summary>Runs in every frame with the mouse on the collider.</summary>
    protected virtual void OnMouseOver() { }

    protected virtual void OnMouseExit() { }

    protected override void OnFrame()
    {
        var before = over;
        over = IsUnderMouse();
        if (over && !before) OnMouseEnter();
        if (over) OnMouseOver();
        else if (before) OnMouseExit();
    }

    protected override void OnDisabled() => over = false;

    bool IsUnderMouse()
    {
        if (InputDevices.Mouse is not { } mouse || Camera.Main is not { } camera) return false;
        var (origin, direction) = camera.ScreenToRay(mouse.Position);
        return Physics.Ray(origin, direction, out var hit, camera.Far, camera.Mask, triggers: true)
            && hit.Collider.GameObject == GameObject;
    }
}
