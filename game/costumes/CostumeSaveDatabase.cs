namespace Costumes;

/// <summary>The content of "costumes.dat".</summary>
public sealed class CostumeSaveDatabase
{
    /// <summary>The most costumes that can be saved, and the most that can be shared at a time.</summary>
    public const int MAX_SAVES = 64, MAX_CLOUD_SAVES = 9;

    public List<CostumeSaveEntry?>? CostumeSaveEntries;
}
