namespace Costumes;

/// <summary>The content of "costumes.dat".</summary>
public sealed class CostumeSaveDatabase
{
    /// <summary>How many costumes can be saved, and how many of them shared at a time.</summary>
    public const int MAX_SAVES = 64, MAX_CLOUD_SAVES = 9;

    public List<CostumeSaveEntry?>? CostumeSaveEntries;
}
