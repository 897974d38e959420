/// <summary>Replaces the first object by the second when Tab is pressed. There is no way back.</summary>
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
