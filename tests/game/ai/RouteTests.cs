/*
 * Checks the route tables of movement nodes on a small graph. Join ties pairs, Fill receives the
 * nodes, and two frames later the pathWeights of a node name, for each destination it can reach,
 * the last node before it.
 */
namespace Tests.game.ai;

public sealed class RouteTests : EngineTest
{
    [Fact]
    public void A_node_knows_the_node_before_each_destination_on_the_shortest_route()
    {
        // By way of far, d is two hops but about 18.3 long; through b and c it is three hops and 3
        // long, so length decides.
        MovementNode a = Node("a", 0, 0), b = Node("b", 1, 0), c = Node("c", 2, 0), d = Node("d", 3, 0), far = Node("far", 1, 9), lone = Node("lone", 5, 5);
        foreach (var (from, to) in new[] { (a, far), (far, d), (a, b), (b, c), (c, d) }) NodeRoutes.Join(from, to);
        NodeRoutes.Fill(a, b, c, d, far, lone);
        Frames(2);
        Assert.Equal(["b<a", "c<b", "d<c", "far<a"], a.pathWeights.Select(static entry => $"{entry.Key.Name}<{entry.Value.Name}").Order());
        Assert.Same(b, d.pathWeights[a]);
        Assert.Empty(lone.pathWeights);
    }

    static MovementNode Node(string name, float x, float z)
    {
        var node = new GameObject(name).Add<MovementNode>();
        node.Transform.Position = new Vector3(x, 0, z);
        return node;
    }
}
