/// <summary>F12 paints everything by its tag: green or, when it moves, blue where hands hold; red where they slip.</summary>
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
                GrabTarget => DebugManager.Holds,
                _ => Colour.Grey,
            });
            if (renderer.GameObject.Tag == GrabTarget) renderer.Enabled = true;
        }
    }
}
