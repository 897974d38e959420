// How new members fade into the picture, in the modes that want that.
public sealed partial class CMTargetGroupHandler
{
    /// <summary>A member that is fading in.</summary>
    public record struct GroupTargetWeight(Transform t, TargetGroup g, int idx, float curWeight, float goalWeight);

    readonly List<GroupTargetWeight> newlyAddedTargets = [];
    Routine? groupTargetWeightRoutine;

    /// <summary>After a refill, starts new members from weight 0 and lets the fades of others go on.</summary>
    void FadeInNewMembers(TargetGroupAndTrackingInfo record, TargetMember[] before)
    {
        var fades = newlyAddedTargets.FindAll(entry => entry.g == record.group);
        newlyAddedTargets.RemoveAll(fades.Contains);
        var members = record.group.Members;
        for (var i = 0; i < members.Length; i++)
        {
            var target = members[i].Transform;
            if (target == null || record.IsMarkedToRemove(target)) continue;
            var running = fades.FindIndex(entry => entry.t == target);
            if (running < 0 && Array.Exists(before, member => member.Transform == target)) continue;
            var weight = running < 0 ? 0 : Math.Min(fades[running].curWeight, members[i].Weight);
            newlyAddedTargets.Add(new GroupTargetWeight(target, record.group, i, weight, members[i].Weight));
            members[i] = members[i] with { Weight = weight };
        }
        if (groupTargetWeightRoutine is null or { Finished: true }) groupTargetWeightRoutine = Run(FadeInRoutine());
    }

    IEnumerator<Wait> FadeInRoutine()
    {
        while (newlyAddedTargets.Count > 0)
        {
            yield return Wait.NextFrame;
            for (var i = newlyAddedTargets.Count - 1; i >= 0; i--)
            {
                var entry = newlyAddedTargets[i];
                if (FadeInStep(ref entry)) newlyAddedTargets.RemoveAt(i);
                else newlyAddedTargets[i] = entry;
            }
        }
    }

    /// <summary>Adds a frame's share of weight; true when the member has its full weight, or has left.</summary>
    bool FadeInStep(ref GroupTargetWeight entry)
    {
        if (entry.g == null || !entry.g.ActiveAndEnabled) return true;
        // The index may have moved since, as members before it leave.
        var members = entry.g.Members;
        var at = Math.Min(entry.idx, members.Length - 1);
        while (at >= 0 && members[at].Transform != entry.t) at--;
        if (at < 0) return true;
        var share = newTargetInterpolateTime > 0 ? Clock.Delta / newTargetInterpolateTime : 1;
        entry.curWeight = Math.Min(entry.goalWeight, entry.curWeight + entry.goalWeight * share);
        members[at] = members[at] with { Weight = entry.curWeight };
        return entry.curWeight >= entry.goalWeight;
    }
}
