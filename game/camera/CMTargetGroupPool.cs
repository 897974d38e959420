using Skein.Utils;
using Voriz;
using Wire;

/// <summary>The pool of target groups. Each crew gets one while it exists. The first group in use holds all living bruisers.</summary>
public sealed class CMTargetGroupPool : Component
{
    static CMTargetGroupPool? _instance;

    public static bool HasInstance => _instance != null;

    /// <summary>The only pool. Null, with an error line, when there is none.</summary>
    public static CMTargetGroupPool? Instance
    {
        get
        {
            if (_instance != null) return _instance;
            LogLV.LogFormatE("No CMTargetGroupPool found in Global, well thats not right, someone should fix that.");
            return null;
        }
    }

    public readonly List<TargetGroupAndTrackingInfo> InactiveTargetGroups = [];
    public readonly List<TargetGroupAndTrackingInfo> ActiveTargetGroups = [];

    /// <summary>The group of all living bruisers. Null until the first crew arrives.</summary>
    public TargetGroupAndTrackingInfo? AllLiving { get; private set; }

    public void SetupAllLivingGroup()
    {
        if (AllLiving is not null || InactiveTargetGroups.Count == 0) return;
        AllLiving = Activate("TargetGroup_AllLiving", CMTrackingInfo.AllLivingID);
        AllLiving.trackingInfo.TrackingType = CMTrackingInfo.trackType.AllLiving;
    }

    public void SetupTargetGroup(int crewID)
    {
        if (InactiveTargetGroups.Count == 0)
        {
            LogLV.LogFormatE("Attempted to setup a crew group with no TargetGroups available");
            return;
        }
        if (GetTargetGroup(crewID) is not null)
        {
            LogLV.LogFormatI("Target Group with CrewID:{0} Already exists.", crewID);
            return;
        }
        Activate($"TargetGroup_{crewID}", crewID);
    }

    /// <summary>Returns a crew's group to the pool.</summary>
    public void DeactivateTargetGroup(TargetGroup group)
    {
        foreach (var record in ActiveTargetGroups.FindAll(record => record.group == group && record != AllLiving)) Deactivate(record);
    }

    public TargetGroupAndTrackingInfo? GetTargetGroup(int crewID) =>
        ActiveTargetGroups.Find(record => record.trackingInfo.CrewID == crewID);

    /// <summary>The active groups that hold a transform, once for each time that they hold it.</summary>
    public List<TargetGroupAndTrackingInfo> GetTargetGroups(Transform target)
    {
        var found = new List<TargetGroupAndTrackingInfo>();
        foreach (var record in ActiveTargetGroups)
            foreach (var member in record.group.Members)
                if (ReferenceEquals(member.Transform, target)) found.Add(record);
        return found;
    }

    public void AddToTargetGroup(Transform target, TargetGroupAndTrackingInfo? record, bool Human, float weight, float radius,
        bool addToAllLiving, bool MarkedToRemove)
    {
        if (record is null || record.group == null) return;
        var added = !Tracking(target, record.group);
        if (added) Add(target, record, weight, radius, MarkedToRemove);
        if (addToAllLiving && AllLiving is not null && !Tracking(target, AllLiving.group) && (Human || !added))
            Add(target, AllLiving, weight, radius, MarkedToRemove);
    }

    /// <summary>Appends a member to a group.</summary>
    public void Add(Transform target, TargetGroupAndTrackingInfo record, float weight, float radius, bool markedToRemove)
    {
        record.group.Members = [.. record.group.Members, new TargetMember(target, weight, radius)];
        record.SetMarkedToRemove(record.group.Members.Length - 1, markedToRemove);
    }

    /// <summary>Updates the weight and radius of a tracked object in all active groups that hold it.</summary>
    public void Refresh(CMTrackedObject tracked)
    {
        foreach (var record in ActiveTargetGroups)
            foreach (ref var member in record.group.Members.AsSpan())
                if (member.Transform == tracked.Target) member = member with { Weight = tracked.Weight, Radius = tracked.Radius };
    }

    public void RemoveFromTargetGroup(Transform target, TargetGroupAndTrackingInfo record, bool removeFromAllLiving)
    {
        if (record.group.Members.Length > 0)
        {
            record.group.Members = Array.FindAll(record.group.Members, member => !ReferenceEquals(member.Transform, target));
            record.RemoveMarkedToRemove(target);
        }
        if (!removeFromAllLiving || AllLiving is null || AllLiving == record || !Tracking(target, AllLiving.group)) return;
        LogLV.LogFormatI("Removing from all living");
        RemoveFromTargetGroup(target, AllLiving, false);
    }

    /// <summary>Whether a group holds a transform, or any active group when none is given.</summary>
    public bool Tracking(Transform target, TargetGroup? group) =>
        group != null
            ? Array.Exists(group.Members, member => ReferenceEquals(member.Transform, target))
            : ActiveTargetGroups.Exists(record => record.IndexOf(target) >= 0);

    public int NumOfGroupsTracking(Transform target, bool includeAllLiving) =>
        GetTargetGroups(target).FindAll(record => includeAllLiving || record != AllLiving).Count;

    /// <summary>The group of this machine's players.</summary>
    public TargetGroupAndTrackingInfo? GetLocalPlayerTargetGroup()
    {
        if (NetUtils.IsLocalGame) return ActiveTargetGroups.Find(record => record != AllLiving);
        if (!NetworkClient.active) return null;
        foreach (var player in Actor.LocalPlayers)
            if (player.actorState != Actor.ActorState.Dead && GetTargetGroup(player.crewID) is { } group) return group;
        return null;
    }

    /// <summary>Empties all groups, and returns them to the pool when the crews are cleared, too.</summary>
    public void CleanUpTargetGroups(bool clearCrews)
    {
        foreach (var record in ActiveTargetGroups.Concat(InactiveTargetGroups)) record.group.Members = [];
        if (!clearCrews) return;
        AllLiving = null;
        foreach (var record in ActiveTargetGroups.ToArray()) Deactivate(record);
    }

    protected override void OnCreated()
    {
        _instance = this;
        foreach (var group in GetAllInChildren<TargetGroup>())
        {
            group.Enabled = false;
            InactiveTargetGroups.Add(new TargetGroupAndTrackingInfo(group, group.Get<CMTrackingInfo>()!));
        }
    }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(_instance, this)) _instance = null;
    }

    TargetGroupAndTrackingInfo Activate(string name, int crewID)
    {
        var record = InactiveTargetGroups[0];
        InactiveTargetGroups.RemoveAt(0);
        ActiveTargetGroups.Add(record);
        record.group.Members = [];
        record.group.GameObject.Name = name;
        record.trackingInfo.CrewID = crewID;
        record.trackingInfo.AllowRefresh = true;
        record.group.Enabled = true;
        return record;
    }

    void Deactivate(TargetGroupAndTrackingInfo record)
    {
        record.group.Members = [];
        record.markedToRemove.Clear();
        record.group.GameObject.Name = "TargetGroup";
        record.trackingInfo.CrewID = -1;
        record.trackingInfo.AllowRefresh = true;
        ActiveTargetGroups.Remove(record);
        InactiveTargetGroups.Add(record);
    }

    internal static void ResetStatics() => _instance = null;
}
