namespace Skein.StateSync.Dominance;

/// <summary>A dominant body that records the offsets of its submissive bodies at the first call.</summary>
public class DominantRigidbody : Component, IDominant
{
    readonly Dictionary<SubmissiveRigidbody, Vector3> _SubmissiveOffsets = [];
    bool _SubmissivesLoaded;

    public virtual Demand? Supplicate(SubmissiveRigidbody sub)
    {
        if (!_SubmissivesLoaded) this.LoadSubmissiveOffsets(_SubmissiveOffsets, Transform);
        _SubmissivesLoaded = true;
        return this.CreateDemand(sub, _SubmissiveOffsets, Transform);
    }
}
