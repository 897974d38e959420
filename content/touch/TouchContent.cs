using KZ.MobileControls;

namespace KZ.Content.Touch;

/// <summary>Registers the artwork of the touch controls by key.</summary>
static class TouchContent
{
    public static void Register()
    {
        BuiltIn.Register("MobileControls/KZEstilosTactiles", static () => new KZEstilosTactiles { iconos = ToyPad.Draw() });
        BuiltIn.Register(MobileTouchControls.ResourcePath, static () => new Template(MobileTouchControls.ResourcePath, Controls));
    }

    // The controls are hidden in the menu, whose pages are touched directly.
    static GameObject Controls()
    {
        var controls = MobileTouchControls.CreateDefaultHierarchy(null, null, null);
        controls.visibility = MobileTouchControls.VisibilityMode.InGameOnly;
        return controls.GameObject;
    }
}
