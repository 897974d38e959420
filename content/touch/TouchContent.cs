using KZ.MobileControls;

namespace KZ.Content.Touch;

/// <summary>The artwork of the touch controls, by key.</summary>
static class TouchContent
{
    public static void Register()
    {
        BuiltIn.Register("MobileControls/KZEstilosTactiles", static () => new KZEstilosTactiles { iconos = ToyPad.Draw() });
        BuiltIn.Register(MobileTouchControls.ResourcePath, static () => new Template(MobileTouchControls.ResourcePath, Controls));
    }

    // In the menu they would lie on its pages, which fingers use without them.
    static GameObject Controls()
    {
        var controls = MobileTouchControls.CreateDefaultHierarchy(null, null, null);
        controls.visibility = MobileTouchControls.VisibilityMode.InGameOnly;
        return controls.GameObject;
    }
}
