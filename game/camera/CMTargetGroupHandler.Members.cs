using KZ.Networking.Objects;
using Skein.Utils;
using Voriz;
using Wire;

// The refill of the groups: who belongs to each, and with which weight and radius.
public sealed partial class CMTargetGroupHandler
{
    /// <summary>Refills every group from the bruisers and things that are there.</summary>
    public void RefreshCrews()
    {
        if (TargetGroupPool != null && (NetUtils.IsLocalGame || NetworkClient.active))
            foreach (var record in TargetGroupPool.ActiveTargetGroups.ToArray())
            {
                if (!record.trackingInfo.AllowRefresh) continue;
                var before = record.group.Members;
                record.group.Members = [];
                record.group.FadesIn = RoundSetupComplete && Clock.Now > gathered;
                Fill(record, NetUtils.IsLocalGame);
                if (newTargetInterpolateTime != 0) FadeInNewMembers(record, before);
            }
        OnTrackingTargetChanged?.Invoke();
    }

    /// <summary>The number of members that are local players who are not fading out.</summary>
    public static int GetLocalPlayersInCrew(TargetGroupAndTrackingInfo record)
    {
        var count = 0;
        foreach (var player in Actor.LocalPlayers)
            foreach (var member in record.group.Members)
                if (member.Transform != null && member.Transform == TargetOf(player) && !record.IsMarkedToRemove(member.Transform)) count++;
        return count;
    }

    void Fill(TargetGroupAndTrackingInfo record, bool localGame)
    {
        foreach (var bruiser in Actor.LocalPlayers) SetBruiserAsGroupTarget(bruiser, record, localGame);
        foreach (var bruiser in Actor.RemoteActors) SetBruiserAsGroupTarget(bruiser, record, localGame);

        if (!IsAllLiving(record))
            foreach (var tracked in trackedObjects)
                if (tracked.bruiser == null && !tracked.IsHuman && tracked.Target != null)
                    AddMember(tracked.Target, record, tracked.Weight, tracked.Radius);

        // Players who share a machine share its picture, so all of them count in full.
        if (Actor.LocalPlayers.Count < 2 || Actor.LocalPlayers[0].crewID != record.trackingInfo.CrewID) return;
        foreach (ref var member in record.group.Members.AsSpan())
            if (IsLocalTarget(member.Transform)) member = member with { Weight = 1, Radius = 1 };
    }

    void SetBruiserAsGroupTarget(Actor bruiser, TargetGroupAndTrackingInfo record, bool localGame)
    {
        if (bruiser == null)
        {
            LogLV.LogFormatE("Null bruiser passed as argument into SetBruiserAsGroupTarget");
            return;
        }
        if (bruiser.IsAI && !TrackAI) return;
        if (NetUtils.GetPlayer<NetBruiser>(bruiser.netId) is not { } player || TargetOf(bruiser).Live() is not { } target) return;

        var belongs = localGame || bruiser.crewID == record.trackingInfo.CrewID;
        if (player.Alive && bruiser.isTrackedByCamera) AddLiving(bruiser, target, record, belongs);
        else if (RoundSetupComplete && !IsAllLiving(record)) AddDead(bruiser, target, record, belongs);
    }

    /// <summary>
    /// Adds a living bruiser. One that is not to be seen is a member without weight, so that the camera can fade over to it later.
    /// </summary>
    void AddLiving(Actor bruiser, Transform target, TargetGroupAndTrackingInfo record, bool belongs)
    {
        var shown = IsAllLiving(record) ? !Spectating || IsSpectated(target) : belongs;
        var weight = bruiser.IsAI ? _AITrackingWeight : _HumanTrackingWeight;
        var radius = bruiser.IsAI ? _AITrackingRadius : _HumanTrackingRadius;
        AddMember(target, record, shown ? weight : 0, shown ? radius : 0);
    }

    /// <summary>Keeps a dead bruiser in a crew's group for as long as it fades out.</summary>
    void AddDead(Actor bruiser, Transform target, TargetGroupAndTrackingInfo record, bool belongs)
    {
        foreach (var tracked in trackedObjects.ToArray())
        {
            if (tracked.bruiser != bruiser || !tracked.track) continue;
            var shown = belongs || (Actor.LocalPlayers.Count >= 2 && IsLocalCrew(bruiser.crewID));
            AddMember(target, record, shown ? tracked.Weight : 0, shown ? tracked.Radius : 0);
            record.markedToRemove.Add(target);
            FadeOut(tracked, record);
        }
    }

    /// <summary>Whether a spectator watches this bruiser, or nobody in particular.</summary>
    bool IsSpectated(Transform target) =>
        GetActiveCamera().Live()?.GetSpectatingCurrentTarget().Live() is not { } watched || watched == target;

    static bool IsAllLiving(TargetGroupAndTrackingInfo record) => record.trackingInfo.CrewID == CMTrackingInfo.AllLivingID;
    static bool IsLocalCrew(int crewID) => Actor.LocalPlayers.Any(player => player.crewID == crewID);
    static bool IsLocalTarget(Transform? target) => target != null && Actor.LocalPlayers.Any(player => TargetOf(player) == target);

    void AddMember(Transform target, TargetGroupAndTrackingInfo record, float weight, float radius) =>
        TargetGroupPool!.AddToTargetGroup(target, record, false, weight, radius, false, false);
}
