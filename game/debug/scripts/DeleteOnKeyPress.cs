/// <summary>Left Ctrl with 1 destroys its object.</summary>
public sealed class DeleteOnKeyPress : Component
{
    protected override void OnFrame()
    {
        if (InputDevices.Keyboard is { } keys && keys[Key.LeftCtrl].Held && keys[Key.Digit1].Held) GameObject.Destroy();
    }
}
