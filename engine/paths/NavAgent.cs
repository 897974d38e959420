namespace Toybox;

/// <summary>Walks its object over the navigation mesh, in physics steps, at full speed at once and without avoiding others.</summary>
/// <remarks>It keeps its place in the frame of the mesh that it is on, so it rides along. Off the mesh it does nothing and never fails.</remarks>
public sealed class NavAgent : Component
{
    /// <summary>How far from a mesh it still takes hold.</summary>
    internal const float Reach = 1;

    const float ReplanSeconds = 0.2f;

    // While it walks, the floor over or under it is the right one, even a step higher than another that is just beside it.
    const float WalkingHeightWeight = 0.01f;

    readonly NavPath path = new();
    readonly float[] areaCosts = [.. Enumerable.Repeat(1f, NavArea.Count)];
    NavPlace? place, goal;
    double plannedAt;
    int next, plannedVersion;
    float crossed;
    bool goalMoved;

    /// <summary>Metres a second.</summary>
    public float Speed { get; set; } = 6;

    /// <summary>It waits where it is, and keeps its path.</summary>
    public bool Stopped { get; set; }

    /// <summary>One bit for each area that it may enter.</summary>
    public int AreaMask { get; set; } = NavArea.All;

    /// <summary>False makes it wait at each link for <see cref="CompleteLink"/>.</summary>
    public bool CrossesLinks { get; set; } = true;

    public bool OnMesh => Hold();
    public bool HasPath => Hold() && next < path.Count;
    public NavPathStatus PathStatus => path.Status;

    /// <summary>Its whole way, for a look at it.</summary>
    public NavPath Path => path;

    /// <summary>Where it has been sent, on the mesh; its own position without a goal. Writing it plans a way.</summary>
    public Vector3 Destination
    {
        get => goal?.World ?? Transform.Position;
        set => SetDestination(value);
    }

    /// <summary>Its own position when it has no path.</summary>
    public Vector3 NextCorner => HasPath ? path[next] : Transform.Position;

    public float RemainingLength => HasPath ? Vector3.Distance(Transform.Position, path[next]) + path.LengthFrom(next) : 0;

    /// <summary>The link at which it stands or which it crosses, in its direction; else null.</summary>
    public (Vector3 Start, Vector3 End, int Area)? Link =>
        HasPath && CurrentLink is { } link ? (path[next - 1], path[next], link.Area) : null;

    NavLink? CurrentLink => next > 0 && next < path.Count ? path.Corners[next - 1].Link : null;

    /// <summary>What a metre of an area costs this agent, against a metre of floor.</summary>
    public void SetAreaCost(int area, float cost) => areaCosts[area] = cost;

    /// <summary>Cheap to call in every step: it plans only for another rectangle, or after 0.2 s. False off the mesh.</summary>
    public bool SetDestination(Vector3 point)
    {
        if (!Hold() || NavMesh.LocateGoal(point, place!.Value.Instance) is not { } found) return false;
        var known = goal is { } old && old.SharesPatchWith(found) && Clock.StepNow - plannedAt < ReplanSeconds;
        (goal, goalMoved) = (found, true);
        if (!known && CurrentLink is null) Plan();
        return true;
    }

    public void ResetPath()
    {
        path.Clear();
        goal = null;
        next = 0;
        crossed = 0;
    }

    /// <summary>Moves it at once and without a path: onto a mesh within a metre, else to the very point. Tells whether it is on a mesh.</summary>
    public bool Warp(Vector3 point)
    {
        ResetPath();
        place = NavMesh.Locate(point, Reach);
        if (Maths.IsFinite(point)) Transform.Position = place?.World ?? point;
        return place is not null;
    }

    /// <summary>Puts it at the far end of its link, from where it goes on.</summary>
    public void CompleteLink()
    {
        if (Link is not { End: var end }) return;
        // Another mesh may lie as near to that point.
        var (wanted, (beyond, local, _)) = (goal, path.Corners[next]);
        if (!Warp(end)) return;
        if (beyond.Valid) place = NavMesh.LocateOn(beyond, local, Reach) ?? place;
        if (wanted is not null) SetDestination(wanted.Value.World);
    }

    protected override void OnEnabled() => Warp(Transform.Position);

    protected override void OnDisabled()
    {
        ResetPath();
        place = null;
    }

    protected override void OnStep()
    {
        if (!Hold()) return;
        if (goal is not null && crossed == 0 && IsStale()) Plan();
        if (!Stopped && CurrentLink is null) Walk(Speed * Clock.Step);
        else if (!Stopped && CrossesLinks) crossed += Speed * Clock.Step;

        if (crossed == 0) Transform.Position = place!.Value.World;
        else if (crossed >= Vector3.Distance(path[next - 1], path[next])) CompleteLink();
        else Transform.Position = Maths.MoveTowards(path[next - 1], path[next], crossed);
    }

    /// <summary>Keeps its place when the mesh under it is rebuilt, replaced or removed. False when it is off the mesh.</summary>
    bool Hold()
    {
        if (place is not { } before) return false;
        place = NavMesh.Renew(before, Reach);
        if (place is null) ResetPath();
        if (place is not { } now || now.Instance == before.Instance) return place is not null;

        if (!ReferenceEquals(now.Instance.Data, before.Instance.Data)) plannedVersion = -1;
        for (var i = 0; i < path.Count; i++)
            if (NavMesh.Heir(path.Corners[i].Instance) is { } heir) path.Corners[i] = path.Corners[i] with { Instance = heir };
        return true;
    }

    /// <summary>Whether the mesh has changed under its path, or a link ahead has closed.</summary>
    /// <remarks>Now and then it also follows a goal that has moved, and tries a partial path again.</remarks>
    bool IsStale()
    {
        if (plannedVersion != place!.Value.Version) return true;
        for (var i = Math.Max(next - 1, 0); i < path.Count; i++)
            if (path.Corners[i].Link is { Open: false }) return true;
        return (goalMoved || path.Status == NavPathStatus.Partial) && CurrentLink is null && Clock.StepNow - plannedAt >= ReplanSeconds;
    }

    void Plan()
    {
        goal = NavMesh.Renew(goal!.Value, float.PositiveInfinity);
        if (goal is not { } wanted)
        {
            ResetPath();
            return;
        }
        path.Plan(place!.Value, wanted, AreaMask, areaCosts);
        next = 1;
        plannedAt = Clock.StepNow;
        plannedVersion = place.Value.Version;
        goalMoved = false;
        Walk(0);
    }

    /// <summary>Along the corners, as far as the next link.</summary>
    void Walk(float distance)
    {
        var (instance, _, at, _) = place!.Value;
        var from = at;
        while (next < path.Count && CurrentLink is null)
        {
            var corner = path.Corners[next].Local;
            var way = (corner - at) with { Y = 0 };
            if (way.Length() > distance + 1e-4f)
            {
                at += Vector3.Normalize(way) * distance;
                break;
            }
            (at, distance) = (corner, Math.Max(distance - way.Length(), 0));
            next++;
        }
        if (at != from) place = NavMesh.LocateOn(instance, at, Reach, WalkingHeightWeight) ?? place;
    }
}
