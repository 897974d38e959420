namespace Toybox;

/// <summary>Walks its object over the navigation mesh, in physics steps. It has its full speed at once and does not avoid others.</summary>
/// <remarks>
/// Its place is kept in the frame of its mesh, so it rides along with a moving deck. Off the mesh it does nothing, and never fails.
/// </remarks>
public sealed class NavAgent : Component
{
    /// <summary>The distance within which it finds a mesh.</summary>
    internal const float Reach = 1;

    const float ReplanSeconds = 0.2f;

    // Heights hardly count while it walks: the floor straight above or below is the right one, even when one beside it is closer.
    const float WalkingHeightWeight = 0.01f;

    readonly NavPath path = new();
    readonly float[] areaCosts = [.. Enumerable.Repeat(1f, NavArea.Count)];
    NavPlace? place, goal;
    double plannedAt;
    int next, plannedVersion;
    float crossed;
    bool goalMoved;

    /// <summary>The speed in metres per second.</summary>
    public float Speed { get; set; } = 6;

    /// <summary>Whether it waits where it is; it keeps its path.</summary>
    public bool Stopped { get; set; }

    /// <summary>The areas that it may enter, a bit each.</summary>
    public int AreaMask { get; set; } = NavArea.All;

    /// <summary>Whether it crosses links by itself. Otherwise it waits at each link for <see cref="CompleteLink"/>.</summary>
    public bool CrossesLinks { get; set; } = true;

    public bool OnMesh => Hold();
    public bool HasPath => Hold() && next < path.Count;
    public NavPathStatus PathStatus => path.Status;

    /// <summary>The whole path, for display.</summary>
    public NavPath Path => path;

    /// <summary>The goal on the mesh; its own position without one. Writing it plans a path.</summary>
    public Vector3 Destination
    {
        get => goal?.World ?? Transform.Position;
        set => SetDestination(value);
    }

    /// <summary>The next corner of the path; its own position without a path.</summary>
    public Vector3 NextCorner => HasPath ? path[next] : Transform.Position;

    public float RemainingLength => HasPath ? Vector3.Distance(Transform.Position, path[next]) + path.LengthFrom(next) : 0;

    /// <summary>The link at which it stands or which it crosses, in its direction; else null.</summary>
    public (Vector3 Start, Vector3 End, int Area)? Link =>
        HasPath && CurrentLink is { } link ? (path[next - 1], path[next], link.Area) : null;

    NavLink? CurrentLink => next > 0 && next < path.Count ? path.Corners[next - 1].Link : null;

    /// <summary>Sets the cost of a metre of an area for this agent, relative to a metre of floor.</summary>
    public void SetAreaCost(int area, float cost) => areaCosts[area] = cost;

    /// <summary>
    /// Sends it to a point; false off the mesh. Cheap to call in every step: a goal in the same rectangle is replanned only after
    /// 0.2 s.
    /// </summary>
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

    /// <summary>
    /// Teleports it and ends its path: onto a mesh within a metre, else to the exact point. Tells whether it is on a mesh.
    /// </summary>
    public bool Warp(Vector3 point)
    {
        ResetPath();
        place = NavMesh.Locate(point, Reach);
        if (Maths.IsFinite(point)) Transform.Position = place?.World ?? point;
        return place is not null;
    }

    /// <summary>Moves it to the far end of its link, from where it goes on.</summary>
    public void CompleteLink()
    {
        if (Link is not { End: var end }) return;
        // Another mesh may lie as close to that point.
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

    /// <summary>Updates its place when the mesh under it was rebuilt, replaced or removed. False off the mesh.</summary>
    bool Hold()
    {
        if (place is not { } before) return false;
        place = NavMesh.Renew(before, Reach);
        if (place is null) ResetPath();
        if (place is not { } now || now.Instance == before.Instance) return place is not null;

        if (!ReferenceEquals(now.Instance.Data, before.Instance.Data)) plannedVersion = -1;
        for (var i = 0; i < path.Count; i++)
            if (NavMesh.CurrentInstance(path.Corners[i].Instance) is { } heir) path.Corners[i] = path.Corners[i] with { Instance = heir };
        return true;
    }

    /// <summary>Whether the mesh has changed under its path, or a link ahead has closed.</summary>
    /// <remarks>From time to time it also follows a goal that has moved, and retries a partial path.</remarks>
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

    /// <summary>Walks along the corners, up to the next link.</summary>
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
            at = corner;
            distance = Math.Max(distance - way.Length(), 0);
            next++;
        }
        if (at != from) place = NavMesh.LocateOn(instance, at, Reach, WalkingHeightWeight) ?? place;
    }
}
