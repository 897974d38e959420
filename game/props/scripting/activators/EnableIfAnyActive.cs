/// <summary>Keeps an object switched on for as long as any of some others is active.</summary>
public sealed class EnableIfAnyActive : Component
{
    public GameObject toActivate = null!;
    public GameObject[] checkForActive = [];

    protected override void OnFrame() => toActivate.SetActive(Array.Exists(checkForActive, static thing => thing != null && thing.Active));
}
