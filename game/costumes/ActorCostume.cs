namespace Costumes;

/// <summary>What dresses a bruiser. There are no pieces to put on.</summary>
public sealed class ActorCostume : Component
{
    public void SetCostumeSeq(CostumeSaveEntry entry, RigCombine combiner, object? remover) { }
    public void ResetCostume() { }
}
