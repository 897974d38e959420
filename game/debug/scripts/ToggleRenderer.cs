/// <summary>Left Ctrl with 1 hides its object, with 2 shows it.</summary>
public sealed class ToggleRenderer : Component
{
    public Renderer? toggleRenderer;

    protected override void OnStarted() => toggleRenderer = Get<Renderer>();

    protected override void OnFrame()
    {
        if (toggleRenderer == null || InputDevices.Keyboard is not { } keys || !keys[Key.LeftCtrl].Held) return;
        if (keys[Key.Digit1].Pressed) toggleRenderer.Enabled = false;
        else if (keys[Key.Digit2].Pressed) toggleRenderer.Enabled = true;
    }
}
