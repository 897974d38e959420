using Voriz;

// How the dead leave the picture, and how the new ones enter it.
public sealed partial class CMTargetGroupHandler
{
    /// <summary>A member on its way in.</summary>
    public record struct GroupTargetWeight(Transform t, TargetGroup g, int idx, float curWeight, float goalWeight);

    readonly HashSet<(CMTrackedObject, TargetGroupAndTrackingInfo)> fading = [];
    readonly List<GroupTargetWeight> newlyAddedTargets = [];
    Routine? groupTargetWeightRoutine;
    TargetMember _SpectatingTarget;

    void FadeOut(CMTrackedObject tracked, TargetGroupAndTrackingInfo record)
    {
        if (fading.Add((tracked, record))) Run(FadeOutRoutine(tracked, record));
    }

    IEnumerator<Wait> FadeOutRoutine(CMTrackedObject tracked, TargetGroupAndTrackingInfo record)
    {
        yield return Wait.NextFrame;
        var crew = record.trackingInfo.CrewID;
        var lastOfCrew = crew != CMTrackingInfo.AllLivingID && GetLocalPlayersInCrew(record) == 0
            && Actor.LocalPlayers.Any(player => player.crewID == crew)
            && tracked.bruiser.Live() is { } dead && Actor.LocalPlayers.Any(player => player.crewID == dead.crewID);
        yield return DeadBruiserRemovalDelay;

        for (var seconds = Clock.Delta; record.IndexOf(tracked.Target) >= 0; seconds += Clock.Delta)
        {
            if (lastOfCrew ? Swap(tracked, record, seconds) : FadeStep(tracked, record)) break;
            yield return Wait.NextFrame;
        }

        fading.Remove((tracked, record));
        if (TargetGroupPool == null) yield break;
        var pool = TargetGroupPool;
        if (pool.Tracking(tracked.Target, record.group))
            pool.RemoveFromTargetGroup(tracked.Target, record, pool.NumOfGroupsTracking(tracked.Target, false) == 1);
        OnTrackingTargetChanged?.Invoke();
        // Kept in another crew's group, it would come back with the next refill, and the camera would go over once more.
        if (lastOfCrew || !pool.Tracking(tracked.Target, null)) tracked.track = false;
        if (!lastOfCrew || OnLocalGroupDead is null) yield break;
        Spectating = true;
        OnLocalGroupDead(_SpectatingTarget);
    }

    /// <summary>Takes one frame's share of weight and radius; true when nothing is left.</summary>
    bool FadeStep(CMTrackedObject tracked, TargetGroupAndTrackingInfo record)
    {
        ref var member = ref record.group.Members[record.IndexOf(tracked.Target)];
        // In another crew's group it may weigh nothing: that must not end the fade in its own.
        if (member.Weight <= 0 && member.Radius <= 0) return true;
        tracked.Weight = Math.Max(0, member.Weight - WeightLerpSpeed * Clock.Delta);
        tracked.Radius = Math.Max(0, member.Radius - RadiusLerpSpeed * Clock.Delta);
        member = member with { Weight = tracked.Weight, Radius = tracked.Radius };
        return tracked.Weight <= 0 && tracked.Radius <= 0;
    }

    /// <summary>Fades the last of a crew out and somebody who lives in; true when that one is there.</summary>
    /// <param name="seconds">Since it began: a refill of the group must not begin it anew.</param>
    bool Swap(CMTrackedObject tracked, TargetGroupAndTrackingInfo record, float seconds)
    {
        if (TargetGroupPool == null || TargetGroupPool.AllLiving is not { } living || living.group.IsEmpty) return true;
        var found = Array.FindIndex(living.group.Members, member => member.Transform != null && !living.IsMarkedToRemove(member.Transform));
        if (found < 0) return true;
        _SpectatingTarget = living.group.Members[found];

        var arrived = true;
        var (weight, radius) = (WeightLerpSpeed * seconds, RadiusLerpSpeed * seconds);
        foreach (ref var member in record.group.Members.AsSpan())
        {
            if (ReferenceEquals(member.Transform, tracked.Target))
            {
                var left = (Weight: Math.Max(0, tracked.Weight - 1.9f * weight), Radius: Math.Max(0, tracked.Radius - 1.9f * radius));
                if (left is { Weight: <= 0.05f, Radius: <= 0.05f }) left = default;
                member = member with { Weight = left.Weight, Radius = left.Radius };
            }
            else if (ReferenceEquals(member.Transform, _SpectatingTarget.Transform))
            {
                member = member with
                {
                    Weight = Math.Max(member.Weight, Math.Min(_HumanTrackingWeight, 2 * weight)),
                    Radius = Math.Max(member.Radius, Math.Min(_HumanTrackingRadius, 2 * radius)),
                };
                arrived = member.Weight >= _HumanTrackingWeight && member.Radius >= _HumanTrackingRadius;
            }
        }
        return arrived;
    }

    /// <summary>After a refill, members that were not there before start from weight 0, and those on their way go on.</summary>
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

    /// <summary>Adds one frame's share of weight; true when the member has arrived or is gone.</summary>
    bool FadeInStep(ref GroupTargetWeight entry)
    {
        if (entry.g == null || !entry.g.ActiveAndEnabled) return true;
        // Members before it may have left.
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
