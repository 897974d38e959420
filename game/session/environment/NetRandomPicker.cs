using Wire;

namespace KZ.Networking.Environment;

/// <summary>Varies a stage: at its start the server keeps some of the targets and removes the others.</summary>
public sealed class NetRandomPicker : Component
{
    public NetRandomPickerTarget?[] TargetObjects = [null];

    /// <summary>Whether the number to keep is drawn, both bounds included.</summary>
    public bool UseRandomKeepNum;
    public int NumObjectsToKeep = 1, NumObjectsToKeepRandomMin, NumObjectsToKeepRandomMax = 1;

    protected override void OnStarted()
    {
        if (!NetworkServer.active) return;
        if (UseRandomKeepNum) NumObjectsToKeep = Dice.Shared.RangeIncluded(NumObjectsToKeepRandomMin, NumObjectsToKeepRandomMax);
        List<int> unwanted = [.. Enumerable.Range(0, TargetObjects.Length)];
        for (var kept = 0; kept < NumObjectsToKeep && unwanted.Count > 0; kept++) unwanted.RemoveAt(Dice.Shared.Range(0, unwanted.Count));
        for (var i = 0; i < TargetObjects.Length; i++)
        {
            if (TargetObjects[i].Live() is not { } target) continue;
            if (unwanted.Contains(i)) target.TriggerDestroy();
            else target.TriggerSubDestroy();
        }
    }
}
