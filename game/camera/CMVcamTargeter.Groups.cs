using KZ.Networking.Utils;
using Skein.Utils;
using Voriz;

// The choice of the group to frame while a player of this machine is alive, and of the members in it that count.
public sealed partial class CMVcamTargeter
{
    /// <summary>Whether one of this machine's players is alive and in the picture.</summary>
    bool TrackingLocalPlayers
    {
        get
        {
            if (_TargetGroups == null || _TargetGroups.AllLiving is not { } living) return false;
            foreach (var member in living.group.Members)
                if (member.Transform != null && !living.IsMarkedToRemove(member.Transform)
                    && GetActorFromTransform(member.Transform).Live() is { } actor && Actor.LocalPlayers.Contains(actor)) return true;
            return false;
        }
    }

    /// <summary>Chooses the group to frame. Called whenever the members of the groups have changed.</summary>
    void UpdateTarget()
    {
        if (_TargetGroups == null) return;
        if (NetUtils.IsLocalGame)
        {
            ChooseFullCrew(_TargetGroups);
        }
        else if (TrackingLocalPlayers)
        {
            var left = _CurrentTargetGroup;
            _Spectating = false;
            ChooseLocalCrew(_TargetGroups);
            GlideFrom(left);
        }
        else if (_Spectating)
        {
            Watch();
        }

        if (_CurrentTargetGroup is null) return;
        if (_CurrentTargetGroup.group == null)
        {
            _CurrentTargetGroup = _TargetGroups.AllLiving;
            LogLV.Log("Camera: Current Target group was null, switched to all living", LogLV.LogType.LogError, alwaysLog: true);
        }
        if (_CurrentTargetGroup is { } framed) KZCamaraVirtual.LookAt = framed.group.Transform;
    }

    /// <summary>Chooses a group on one machine, where the group of each crew holds all bruisers. The first complete one will do.</summary>
    void ChooseFullCrew(CMTargetGroupPool groups)
    {
        if ((_CurrentTargetGroup ??= groups.GetLocalPlayerTargetGroup()) is not { } framed) return;
        if (_CurrentTarget == null)
            _CurrentTarget = Array.Find(framed.group.Members, static member => member.Transform != null).Transform;
        myTrackType = trackType.Crew;
        var living = groups.AllLiving?.group.Members.Length ?? 0;
        _CurrentTargetGroup = groups.ActiveTargetGroups.Find(record => record != groups.AllLiving && record.group.Members.Length >= living)
            ?? framed;
    }

    /// <summary>Chooses a group online: that of the first player of this machine whose crew has one.</summary>
    void ChooseLocalCrew(CMTargetGroupPool groups)
    {
        var isAlone = Actor.LocalPlayers.Count == 1;
        if (!isAlone) myTrackType = trackType.Crew;
        foreach (var player in Actor.LocalPlayers)
        {
            if (groups.GetTargetGroup(player.crewID) is not { } group)
            {
                // A dead player keeps the id of a crew that may no longer exist, and one who is changing crews has none.
                if (player.actorState == Actor.ActorState.Dead || player.crewID == KZNetUtils.NoCrew) continue;
                var kind = isAlone ? "Solo queue: online game: Could not find local target group with crewid:"
                    : "Group Join: Online game: Could not find local target group with crewid: ";
                LogLV.Log($"Camera: {kind}{player.crewID}", LogLV.LogType.LogError, alwaysLog: true);
                continue;
            }
            if (isAlone && group != _CurrentTargetGroup)
            {
                _CurrentTarget = _LocalBruiser = CMTargetGroupHandler.TargetOf(player);
                _LocalBruiserGroup = group;
                myTrackType = trackType.Crew;
            }
            _CurrentTargetGroup = group;
            return;
        }
    }

    /// <summary>Frames one bruiser, the crew or everybody in turn, by the members' weights. The next refill resets them.</summary>
    void CycleTrackingType()
    {
        myTrackType = (trackType)(((int)myTrackType + 1) % 3);
        var record = _CurrentTargetGroup!;
        foreach (ref var member in record.group.Members.AsSpan())
        {
            if (member.Transform == null) continue;
            var actor = GetActorFromTransform(member.Transform);
            var local = actor != null && Actor.LocalPlayers.Contains(actor);
            var shown = !record.IsMarkedToRemove(member.Transform) && (myTrackType == trackType.All || local
                || (myTrackType == trackType.Crew && actor != null && actor.crewID == record.trackingInfo.CrewID));
            if (shown) Weigh(ref member, true);
            else if (myTrackType == trackType.Single) Weigh(ref member, false);
        }
    }

    static void Weigh(ref TargetMember member, bool shown) => member = member with
    {
        Weight = shown ? CMTargetGroupHandler._HumanTrackingWeight : 0,
        Radius = shown ? CMTargetGroupHandler._HumanTrackingRadius : 0,
    };
}
