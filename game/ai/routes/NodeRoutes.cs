/// <summary>Computes the routes of a critters' graph while its stage is built.</summary>
public static class NodeRoutes
{
    /// <summary>Connects two nodes.</summary>
    public static void Join(MovementNode a, MovementNode b)
    {
        a.adjacentNodes = [.. (a.adjacentNodes ?? []).Union([b])];
        b.adjacentNodes = [.. (b.adjacentNodes ?? []).Union([a])];
    }

    /// <summary>Fills the lists of each node with its shortest routes to all others.</summary>
    public static void Fill(params IEnumerable<MovementNode> nodes)
    {
        foreach (var start in nodes) FillFrom(start);
    }

    static void FillFrom(MovementNode start)
    {
        start.NodePathKeys.Clear();
        start.NodePathValues.Clear();
        var reached = new HashSet<MovementNode>();
        var open = new PriorityQueue<(MovementNode Node, MovementNode Before), float>([((start, start), 0)]);
        while (open.TryDequeue(out var step, out var length))
        {
            if (!reached.Add(step.Node)) continue;
            if (step.Node != start)
            {
                start.NodePathKeys.Add(step.Node);
                start.NodePathValues.Add(step.Before);
            }
            foreach (var next in step.Node.adjacentNodes ?? [])
                if (next != null) open.Enqueue((next, step.Node), length + Vector3.Distance(step.Node.Transform.Position, next.Transform.Position));
        }
    }
}
