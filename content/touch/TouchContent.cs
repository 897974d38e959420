using KZ.MobileControls;

namespace KZ.Content.Touch;

/// <summary>The artwork of the touch controls, by key.</summary>
static class TouchContent
{
    public static void Register() => BuiltIn.Register("MobileControls/KZEstilosTactiles", static () => new KZEstilosTactiles { iconos = ToyPad.Draw() });
}
