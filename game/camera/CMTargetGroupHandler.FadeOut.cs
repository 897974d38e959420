
// How dead bruisers fade out of the picture, and how the camera fades over to a survivor when the last of a crew has died.
public sealed partial class CMTargetGroupHandler
{
    readonly HashSet<(CMTrackedObject, TargetGroupAndTrackingInfo)> fading = [];
    TargetMember _SpectatingTarget;

    void FadeOut(CMTrackedObject dead, TargetGroupAndTrackingInfo record)
    {
        if (fading.Add((dead, record))) Run(FadeOutRoutine(dead, record));
    }

    IEnumerator<Wait> FadeOutRoutine(CMTrackedObject dead, TargetGroupAndTrackingInfo record)
    {
        yield return Wait.NextFrame;
        var handsOver = IsLastOfLocalCrew(dead, record);
        yield return DeadBruiserRemovalDelay;

        for (var seconds = Clock.Delta; record.IndexOf(dead.Target) >= 0; seconds += Clock.Delta)
        {
            if (handsOver ? HandOver(dead, record, seconds) : FadeStep(dead, record)) break;
            yield return Wait.NextFrame;
        }
        fading.Remove((dead, record));
        if (TargetGroupPool == null) yield break;

        var pool = TargetGroupPool;
        if (pool.Tracking(dead.Target, record.group))
            pool.RemoveFromTargetGroup(dead.Target, record, pool.NumOfGroupsTracking(dead.Target, false) == 1);
        OnTrackingTargetChanged?.Invoke();
        // Another crew's group may still hold the last of a crew. The next refill would add it again, and the camera would fade over once
        // more.
        if (handsOver || !pool.Tracking(dead.Target, null)) dead.track = false;
        if (!handsOver || OnLocalGroupDead is null) yield break;
        Spectating = true;
        OnLocalGroupDead(_SpectatingTarget);
    }

    /// <summary>Whether nobody of this machine is left in its own crew's group.</summary>
    static bool IsLastOfLocalCrew(CMTrackedObject dead, TargetGroupAndTrackingInfo record) =>
        !IsAllLiving(record) && GetLocalPlayersInCrew(record) == 0 && IsLocalCrew(record.trackingInfo.CrewID)
        && dead.bruiser.Live() is { } bruiser && IsLocalCrew(bruiser.crewID);

    /// <summary>Takes a frame's share of weight and radius from a dead bruiser; true when nothing is left.</summary>
    bool FadeStep(CMTrackedObject dead, TargetGroupAndTrackingInfo record)
    {
        ref var member = ref record.group.Members[record.IndexOf(dead.Target)];
        // All groups share the dead bruiser's record. A group in which it has no weight must not write that down, or the fade in its own
        // crew's group would end.
        if (member.Weight <= 0 && member.Radius <= 0) return true;
        dead.Weight = Math.Max(0, member.Weight - WeightLerpSpeed * Clock.Delta);
        dead.Radius = Math.Max(0, member.Radius - RadiusLerpSpeed * Clock.Delta);
        member = member with { Weight = dead.Weight, Radius = dead.Radius };
        return dead.Weight <= 0 && dead.Radius <= 0;
    }

    /// <summary>Fades from the last of a crew to the first survivor; true when the survivor has its full weight.</summary>
    /// <param name="seconds">The time since the fade began. Counting from it lets the fade go on when a refill resets the weights.</param>
    bool HandOver(CMTrackedObject dead, TargetGroupAndTrackingInfo record, float seconds)
    {
        if (TargetGroupPool == null || TargetGroupPool.AllLiving is not { } living || living.group.IsEmpty) return true;
        var found = Array.FindIndex(living.group.Members, member => member.Transform != null && !living.IsMarkedToRemove(member.Transform));
        if (found < 0) return true;
        _SpectatingTarget = living.group.Members[found];

        var arrived = true;
        var weight = WeightLerpSpeed * seconds;
        var radius = RadiusLerpSpeed * seconds;
        foreach (ref var member in record.group.Members.AsSpan())
        {
            if (ReferenceEquals(member.Transform, dead.Target))
            {
                var left = (Weight: Math.Max(0, dead.Weight - 1.9f * weight), Radius: Math.Max(0, dead.Radius - 1.9f * radius));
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
}
