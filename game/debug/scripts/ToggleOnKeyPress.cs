/// <summary>Tab puts the second object in the place of the first, for good.</summary>
public sealed class ToggleOnKeyPress : Component
{
    public bool showOnStart;
    public GameObject object1 = null!, object2 = null!;

    protected override void OnFrame()
    {
        if (InputDevices.Keyboard is not { } keys || !keys[Key.Tab].Released) return;
        object2.SetActive(true);
        object1.SetActive(false);
    }
}
