using Skein.StateSync.Dominance;
using Skein.StateSync.Syncs;

namespace KZ.Networking.StateSync.Syncs;

/// <summary>Plays back the pose of a body, and makes the submissive bodies beside it kinematic on clients meanwhile.</summary>
public sealed class DominantRigidbodySync : RigidbodySync, IDominant
{
    readonly Dictionary<SubmissiveRigidbody, Vector3> _SubmissiveOffsets = [];
    bool _SubmissivesLoaded;

    /// <summary>The costume that the group belongs to. Nothing reads this.</summary>
    public Costumes.ActorCostume? _Costume;

    public override void SetSyncing(bool syncing, bool isServer)
    {
        base.SetSyncing(syncing, isServer);
        if (!_SubmissivesLoaded) this.LoadSubmissiveOffsets(_SubmissiveOffsets, Transform);
        _SubmissivesLoaded = true;
        foreach (var submissive in _SubmissiveOffsets.Keys)
            if (submissive != null) submissive.SetSyncing(syncing, isServer);
    }

    /// <summary>The wanted pose of a submissive body; null before the first <see cref="SetSyncing"/>.</summary>
    public Demand? Supplicate(SubmissiveRigidbody sub) => this.CreateDemand(sub, _SubmissiveOffsets, Transform);
}
