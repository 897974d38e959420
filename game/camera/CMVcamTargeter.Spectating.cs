using KZ.Input;
using Voriz;

// Spectating: the camera shows the survivors when all players of this machine are dead, or have joined too late.
public sealed partial class CMVcamTargeter
{
    /// <summary>The bruiser that a spectator watches. Null for a whole group.</summary>
    public Transform? GetSpectatingCurrentTarget()
    {
        if (_CurrentTargetGroup is not { } shown) return null;
        if (shown.group.Members.Length == 1) return shown.group.Members[0].Transform;
        return myTrackType == trackType.Single && _CurrentTarget != null ? _CurrentTarget : null;
    }

    /// <summary>The group that a spectator sees: all who live. When nobody is left, that of a crew still shows the stage.</summary>
    TargetGroupAndTrackingInfo? Watched =>
        _TargetGroups!.AllLiving is { group.IsEmpty: true } nobody
            ? _TargetGroups.ActiveTargetGroups.Find(static record => !record.group.IsEmpty) ?? nobody
            : _TargetGroups.AllLiving;

    void Watch()
    {
        var left = _CurrentTargetGroup;
        _CurrentTargetGroup = Watched;
        GlideFrom(left);
    }

    /// <summary>Lets the picture glide to the group that is framed now, where it would jump.</summary>
    void GlideFrom(TargetGroupAndTrackingInfo? left)
    {
        if (left is not null && left != _CurrentTargetGroup) _CurrentTargetGroup?.group.TakeOver(left.group);
    }

    void OnLocalGroupDead(TargetMember next)
    {
        ResetOrientation();
        StartSpectating(next.Transform);
    }

    void StartSpectating(Transform? target)
    {
        _Spectating = true;
        Watch();
        if (target == null && _TargetGroups!.AllLiving is { } living)
            target = Array.Find(living.group.Members, member => member.Transform != null && member.Transform != _CurrentTarget).Transform;
        if (target == null) return;
        _CurrentTarget = target;
        myTrackType = trackType.Single;
    }

    void JoinLate()
    {
        if (Actor.RemoteActors.Count == 0) return;
        if (_CurrentTargetGroup is null || _CurrentTargetGroup != _TargetGroups!.AllLiving)
        {
            StartSpectating(null);
            _LateJoiners = true;
        }
        Spectate();
    }

    void Spectate()
    {
        if (_CurrentTargetGroup is not { } shown) return;
        KZCamaraVirtual.LookAt = shown.group.Transform;
        if (_TargetGroups!.AllLiving is not { } living || living.group.Members.Length == 0) return;
        foreach (ref var member in living.group.Members.AsSpan())
            Weigh(ref member, myTrackType != trackType.Single || member.Transform == _CurrentTarget);
        if (_RoundOver) return;
        if (IsGone(_CurrentTarget))
            _CurrentTarget = Array.Find(living.group.Members, static member => !IsGone(member.Transform)).Transform;

        if (!EngineInputSystemManager.HasInstance) return;
        var input = EngineInputSystemManager.Instance;
        for (var i = 0; i < input.GetNumUsers(); i++)
        {
            if (input.GetUser(i).Actions is not KerfuffleZooInputControls controls) continue;
            if (controls.Player.PrevSpectator.PerformedNow) StepSpectator(shown.group.Members, -1);
            if (controls.Player.NextSpectator.PerformedNow) StepSpectator(shown.group.Members, 1);
        }
    }

    static bool IsGone(Transform? target) => GetActorFromTransform(target) is not { actorState: not Actor.ActorState.Dead };

    // Steps through the members one by one, then shows all together, and starts again.
    void StepSpectator(TargetMember[] members, int sign)
    {
        var at = Array.FindIndex(members, member => member.Transform == _CurrentTarget);
        if (at < 0) return;
        var end = sign > 0 ? members.Length - 1 : 0;
        if (at != end)
        {
            if (myTrackType == trackType.Crew) myTrackType = trackType.Single;
            else _CurrentTarget = members[at + sign].Transform;
        }
        else if (myTrackType == trackType.Single)
        {
            myTrackType = trackType.Crew;
        }
        else
        {
            myTrackType = trackType.Single;
            _CurrentTarget = members[sign > 0 ? 0 : members.Length - 1].Transform;
        }
    }
}
