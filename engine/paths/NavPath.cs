namespace Toybox;

/// <summary>The result of a search. A partial path ends at the reachable point that is nearest to the goal.</summary>
public enum NavPathStatus { Failed, Partial, Complete }

/// <summary>A path as its corners, from start to end. Keep one and fill it again: it holds the search's buffers.</summary>
public sealed class NavPath
{
    /// <summary>A corner, which moves with its mesh. With a link, the way to the next corner is that link.</summary>
    internal readonly record struct Corner(NavInstance Instance, Vector3 Local, NavLink? Link = null)
    {
        public Vector3 World => Instance.ToWorld(Local);
    }

    internal readonly List<Corner> Corners = [];

    readonly PathSearch search = new();
    readonly List<(Vector3 Left, Vector3 Right)> portals = [];

    public NavPathStatus Status { get; private set; }
    public int Count => Corners.Count;
    public Vector3 this[Index corner] => Corners[corner].World;

    /// <summary>The link that leads from a corner to the next, or null where the way is walked.</summary>
    public NavLink? LinkFrom(int corner) => Corners[corner].Link;

    public float Length => LengthFrom(0);

    public void Clear()
    {
        Corners.Clear();
        Status = NavPathStatus.Failed;
    }

    internal float LengthFrom(int corner)
    {
        var length = 0f;
        for (var i = corner + 1; i < Count; i++) length += Vector3.Distance(this[i - 1], this[i]);
        return length;
    }

    internal void Plan(NavPlace start, NavPlace goal, int areaMask, ReadOnlySpan<float> areaCosts)
    {
        Corners.Clear();
        portals.Clear();
        var route = search.Run(start, goal, areaMask, areaCosts);
        Corners.Add(new Corner(start.Instance, start.Local));
        foreach (var step in route[1..])
        {
            if (step.Link is null)
            {
                portals.Add((step.Portal.To, step.Portal.From));
                continue;
            }
            PullTight(step.LinkStart);
            Corners[^1] = Corners[^1] with { Link = step.Link };
            Corners.Add(new Corner(step.Instance, step.Entry));
        }
        var last = route[^1];
        Status = last.Instance == goal.Instance && last.Patch == goal.Patch ? NavPathStatus.Complete : NavPathStatus.Partial;
        PullTight(last.Instance.Data.Patches[last.Patch].Nearest(last.Instance.ToLocal(goal.World)));
    }

    /// <summary>Adds the corners of the shortest way through the collected portals to an end (the funnel algorithm).</summary>
    void PullTight(Vector3 end)
    {
        var (instance, apex, _) = Corners[^1];
        portals.Add((end, end));
        var (left, right, leftAt, rightAt) = (apex, apex, -1, -1);
        for (var i = 0; i < portals.Count; i++)
        {
            var portal = portals[i];
            // A portal on which the apex lies has been reached, and does not narrow the funnel.
            if (i < portals.Count - 1 && IsOn(apex, portal) && Same(left, apex) && Same(right, apex))
            {
                leftAt = rightAt = i;
                continue;
            }
            if (Leftward(apex, right, portal.Right) >= 0)
            {
                if (!Same(apex, left) && Leftward(apex, left, portal.Right) > 0)
                {
                    i = TurnAt(left, leftAt);
                    continue;
                }
                (right, rightAt) = (portal.Right, i);
            }
            if (Leftward(apex, left, portal.Left) > 0) continue;
            if (!Same(apex, right) && Leftward(apex, right, portal.Left) < 0) i = TurnAt(right, rightAt);
            else (left, leftAt) = (portal.Left, i);
        }
        Corners.Add(new Corner(instance, end));
        portals.Clear();

        int TurnAt(Vector3 corner, int portal)
        {
            if (!Same(corner, end)) Corners.Add(new Corner(instance, corner));
            apex = corner;
            left = corner;
            right = corner;
            leftAt = portal;
            rightAt = portal;
            return portal;
        }
    }

    /// <summary>Positive when a point lies to the left of the line of sight from an eye to a mark, seen from above.</summary>
    static float Leftward(Vector3 eye, Vector3 mark, Vector3 point) =>
        (mark.X - eye.X) * (point.Z - eye.Z) - (mark.Z - eye.Z) * (point.X - eye.X);

    static bool Same(Vector3 one, Vector3 other) => ((one - other) with { Y = 0 }).LengthSquared() < 1e-8f;

    static bool IsOn(Vector3 point, (Vector3 Left, Vector3 Right) portal) =>
        Same(point, Vector3.Clamp(point, Vector3.Min(portal.Left, portal.Right), Vector3.Max(portal.Left, portal.Right)));
}
