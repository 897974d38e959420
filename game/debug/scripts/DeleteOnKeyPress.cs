/// <summary>Destroys its object when left Ctrl and 1 are pressed.</summary>
public sealed class DeleteOnKeyPress : Component
{
    protected override void OnFrame()
    {
        if (InputDevices.Keyboard is { } keys && keys[Key.LeftCtrl].Held && keys[Key.Digit1].Held) GameObject.Destroy();
    }
}
