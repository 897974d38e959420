namespace KZ.MobileControls;

/// <summary>The editor for the layout of touch controls. There are no touch controls yet, so it is never open.</summary>
public sealed class TouchControlsLayoutEditor : Component
{
    public static bool IsOpen => false;
}
