/// <summary>Activates an object while any object of a list is active, and deactivates it otherwise.</summary>
public sealed class EnableIfAnyActive : Component
{
    public GameObject toActivate = null!;
    public GameObject[] checkForActive = [];

    protected override void OnFrame() => toActivate.SetActive(Array.Exists(checkForActive, static thing => thing != null && thing.Active));
}
