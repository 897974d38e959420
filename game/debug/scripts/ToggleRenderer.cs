/// <summary>Hides its object when left Ctrl and 1 are pressed, and shows it with left Ctrl and 2.</summary>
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
