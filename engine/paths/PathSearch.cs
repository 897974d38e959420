using System.Runtime.InteropServices;

namespace Toybox;

/// <summary>Finds the cheapest way over rectangles and links, by A*.</summary>
sealed class PathSearch
{
    /// <summary>How a rectangle is reached: at which point, and through which portal or from which end of a link.</summary>
    public readonly record struct Step(
        NavInstance Instance, int Patch, Vector3 Entry, float Cost, int Before,
        NavEdge Portal = default, NavLink? Link = null, Vector3 LinkStart = default);

    readonly List<Step> steps = [], route = [];
    readonly List<(NavLink Link, NavPlace From, NavPlace To)> links = [];
    readonly HashSet<(NavInstance, int)> settled = [];
    readonly PriorityQueue<int, float> open = new();

    /// <summary>
    /// Finds the cheapest steps from the start to the goal's rectangle, or to the reachable one that is nearest to the goal.
    /// </summary>
    public ReadOnlySpan<Step> Run(NavPlace start, NavPlace goal, int areaMask, ReadOnlySpan<float> areaCosts)
    {
        Begin(areaMask);
        var target = goal.World;
        var (best, nearest) = (0, float.MaxValue);
        Offer(new Step(start.Instance, start.Patch, start.Local, 0, -1), target);
        while (open.TryDequeue(out var index, out _))
        {
            var (instance, at, entry, cost, _, _, _, _) = steps[index];
            if (!settled.Add((instance, at))) continue;
            var data = instance.Data;
            var patch = data.Patches[at];
            var aim = instance.ToLocal(target);
            var arrived = instance == goal.Instance && at == goal.Patch;
            var distance = Vector3.Distance(patch.Nearest(aim), aim);
            if (arrived || distance < nearest) (best, nearest) = (index, distance);
            if (arrived) break;

            var price = data.CostOf(patch.Area, areaCosts);
            for (var e = patch.FirstEdge; e < patch.EndEdge; e++)
            {
                var edge = data.Edges[e];
                if (edge.IsBorder || !Allows(areaMask, data.Patches[edge.Other].Area)) continue;
                var through = Crossing(edge, entry, aim);
                Offer(new Step(instance, edge.Other, through, cost + Vector3.Distance(entry, through) * price, index, edge), target);
            }
            foreach (var (link, from, to) in links)
            {
                if (from.Instance != instance || from.Patch != at) continue;
                var toll = Vector3.Distance(entry, from.Local) * price + Vector3.Distance(from.World, to.World) * link.Cost;
                Offer(new Step(to.Instance, to.Patch, to.Local, cost + toll, index, Link: link, LinkStart: from.Local), target);
            }
        }

        for (var index = best; index >= 0; index = steps[index].Before) route.Add(steps[index]);
        route.Reverse();
        return CollectionsMarshal.AsSpan(route);
    }

    void Begin(int areaMask)
    {
        steps.Clear();
        route.Clear();
        links.Clear();
        settled.Clear();
        open.Clear();
        foreach (var link in NavMesh.AllLinks)
        {
            if (!link.Open || !Allows(areaMask, link.Area)) continue;
            var (start, end) = link.Places;
            links.Add((link, start, end));
            if (link.BothWays) links.Add((link, end, start));
        }
    }

    void Offer(Step step, Vector3 target)
    {
        if (settled.Contains((step.Instance, step.Patch))) return;
        open.Enqueue(steps.Count, step.Cost + Vector3.Distance(step.Instance.ToWorld(step.Entry), target));
        steps.Add(step);
    }

    static bool Allows(int mask, int area) => (mask >> area & 1) != 0;

    /// <summary>
    /// The point of a portal on the straight way between two others. The portal's middle would make large rectangles look like
    /// detours.
    /// </summary>
    static Vector3 Crossing(NavEdge edge, Vector3 from, Vector3 to)
    {
        var (before, behind) = (Math.Abs(Vector3.Dot(from - edge.From, edge.Inward)), Math.Abs(Vector3.Dot(to - edge.From, edge.Inward)));
        return edge.Nearest(before + behind > 0 ? Vector3.Lerp(from, to, before / (before + behind)) : from);
    }
}
