/// <summary>
/// Colours all objects by their tags when F12 is pressed: green or, when movable, blue where hands can hold, red where they can't.
/// </summary>
public sealed class ShowTags : Component
{
    const string GrabTarget = "Helper (Grab Target)";

    protected override void OnFrame()
    {
        if (InputDevices.Keyboard is not { } keys || !keys[Key.F12].Pressed) return;
        foreach (var renderer in Find.All<Renderer>())
        {
            renderer.Material.Live()?.SetColour(URPConstants.idShaderBaseColor, renderer.GameObject.Tag switch
            {
                "Can Climb" => renderer.Get<Body>() != null ? new Colour(0, 0, 1) : new Colour(0, 1, 0),
                "Cant Climb" => new Colour(1, 0, 0),
                GrabTarget => DebugManager.GrabbableColour,
                _ => Colour.Grey,
            });
            if (renderer.GameObject.Tag == GrabTarget) renderer.Enabled = true;
        }
    }
}
