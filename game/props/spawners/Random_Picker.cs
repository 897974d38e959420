/// <summary>Shows one random object of a set, chosen at the start. Developers can choose again with the key T.</summary>
public sealed class Random_Picker : Decoration
{
    /// <summary>Index of the visible object.</summary>
    public int randomPicker = 1;

    public GameObject[] objectsToTurnOff = [];

    /// <summary>Enables the key T.</summary>
    public bool teclasDepuracion;

    protected override void OnStarted() => Pick();

    protected override void OnFrame()
    {
        if (teclasDepuracion && InputDevices.Keyboard is { } keys && keys[Key.T].Pressed) Pick();
    }

    void Pick()
    {
        if (objectsToTurnOff.Length == 0) return;
        randomPicker = Dice.Range(0, objectsToTurnOff.Length);
        foreach (var thing in objectsToTurnOff) thing.SetActive(false);
        objectsToTurnOff[randomPicker].SetActive(true);
    }
}
