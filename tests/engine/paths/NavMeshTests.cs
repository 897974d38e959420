/*
 * Tests path finding and agents on navigation meshes built from simple boxes. A test adds sources
 * as mesh data, then asks NavMesh directly or gives an agent a destination and lets simulated time
 * run, and compares positions with a small tolerance. Slab, taken from SlabTable, describes a box
 * by its extents and top. Several expected numbers rest on the default settings, which keep
 * walkable ground about 0.4 away from walls and rims.
 */
using static Tests.engine.paths.SlabTable;

namespace Tests.engine.paths;

public sealed class NavMeshTests : EngineTest
{
    static readonly Bounds World = new(Vector3.Zero, new Vector3(12, 8, 12));
    static readonly Vector3 West = new(-4, 0, 0), East = new(4, 0, 0);

    /// <summary>
    /// Holds the result of the latest query. xUnit makes a new instance of the class for each test,
    /// so nothing carries over between tests.
    /// </summary>
    readonly NavPath path = new();

    static NavSource Ground => Slab(-5, 5, -3, 3);

    static NavSource Wall(float z0, float z1) => Slab(-0.01f, 0.01f, z0, z1, 2, 2);

    /// <summary>
    /// The box is turned about the origin and not about its own centre, so the lower end of its top
    /// stays at (0, 0, 0), flush with a slab that ends at x = 0. At 25 degrees the top is 4 × tan
    /// 25° ≈ 1.87 high at x = 4, which is the goal of the ramp course.
    /// </summary>
    static NavSource Ramp(float degrees)
    {
        var turn = Maths.FromEuler(0, 0, degrees);
        return NavSource.Box(Vector3.Transform(new Vector3(2.5f, -0.1f, 0), turn), new Vector3(5, 0.2f, 2), turn);
    }

    static NavInstance Add(params NavSource[] sources) => NavMesh.Add(new NavMeshData(sources, World));

    static NavAgent Agent(Vector3 at) => new GameObject("Agent") { Transform = { Position = at } }.Add<NavAgent>();

    static void AssertNear(Vector3 expected, Vector3 actual, float within = 0.11f) =>
        Assert.True(Vector3.Distance(expected, actual) <= within, $"{actual} is not at {expected}");

    /// <summary>
    /// Courses come in pairs on either side of a limit: gaps of 1 and 0.6, steps of 0.3 and 0.5,
    /// slopes of 25 and 30 degrees, headroom of 1.8 and 1. Changing a default setting can therefore
    /// flip a case. The last arm is the way over a bridge, and a misspelt name would land there as
    /// well.
    /// </summary>
    static (NavSource[] Sources, Vector3 Goal) Course(string name) => name switch
    {
        "open" => ([Ground], East),
        "round a wall" => ([Ground, Wall(-3, 1)], East),
        "wide gap" => ([Ground, Wall(-3, -0.5f), Wall(0.5f, 3)], East),
        "narrow gap" => ([Ground, Wall(-3, -0.3f), Wall(0.3f, 3)], East),
        "slabs that touch" => ([Slab(-5, 0.03f, -1, 1), Slab(0.06f, 5, -1, 1)], East),
        "steps" => ([Ground, Slab(1, 5, -3, 3, 0.3f, 0.3f), Slab(2, 5, -3, 3, 0.6f, 0.6f)], East with { Y = 0.6f }),
        "high step" => ([Ground, Slab(1, 5, -3, 3, 0.5f, 0.5f)], East with { Y = 0.5f }),
        "ramp" => ([Slab(-5, 0, -1, 1), Ramp(25)], East with { Y = 1.87f }),
        "steep ramp" => ([Slab(-5, 0, -1, 1), Ramp(30), Slab(4.3f, 7, -1, 1, 2.5f)], new Vector3(6, 2.5f, 0)),
        "under a bridge" => ([Ground, Slab(-1, 1, -3, 3, 2)], East),
        "low bridge" => ([Ground, Slab(-1, 1, -3, 3, 1.2f)], East),
        _ => ([Slab(-5, 0, -1, 1), Ramp(25), Slab(4.5f, 7, -1, 3, 2.1f), Slab(-5, 7, 1, 3, 2.1f), Slab(-5, 7, 1, 3)], new Vector3(-4, 2.1f, 2)),
    };

    [Theory]
    [InlineData("open", 8f)]
    [InlineData("round a wall", 8.5f)]
    [InlineData("wide gap", 8f)]
    [InlineData("narrow gap", null)]
    [InlineData("slabs that touch", 8f)]
    [InlineData("steps", 8f)]
    [InlineData("high step", null)]
    [InlineData("ramp", 8.2f)]
    [InlineData("steep ramp", null)]
    [InlineData("under a bridge", 8f)]
    [InlineData("low bridge", null)]
    [InlineData("over a bridge", 17.2f)]
    public void An_agent_walks_the_shortest_way_or_as_near_as_it_gets(string course, float? length)
    {
        // A length of null marks a goal that cannot be reached. FindPath still returns true then,
        // but with a partial path whose end must lie before the obstacle. Round the wall, the
        // corner at z ≈ 1.4 gives 2 × √(16 + 1.96) ≈ 8.5.
        var (sources, goal) = Course(course);
        Add(sources);
        Assert.True(NavMesh.FindPath(West, goal, path));
        Assert.Equal(length is null ? NavPathStatus.Partial : NavPathStatus.Complete, path.Status);
        if (length is { } expected) Assert.Equal(expected, path.Length, 0.4f);
        else Assert.InRange(path[^1].X, -1.6f, 0.7f);

        var agent = Agent(West);
        agent.Destination = goal;
        // Four seconds must be enough for the longest course, 17.2 metres, so a slower default
        // speed would fail here.
        Seconds(4);
        AssertNear(length is null ? path[^1] : goal, agent.Transform.Position);
    }

    [Fact]
    public void The_finest_meshes_are_walked_from_end_to_end_with_their_links()
    {
        Walk(Chute, new(10, 2.5f, -2.3f), new(-6.7f, 1.5f, 7.7f), new(4.5f, 1.3f, 4), new(-4.5f, 2.5f, -6), new(6.7f, 1.5f, 7.7f));
        Walk(Boat, new(-3.5f, 0, -12.5f), new(-2, 3, 2.5f), new(-2.6f, 0, -5), new(-2.6f, 0.6f, 5), new(0, 0.6f, 12), new(3, 0, -12));
        Walk(Bridge, new(-14, -5.78f, 0), new(14, -5.78f, 0));

        static void Walk(SlabTable table, params Vector3[] stops)
        {
            // The tables overlap in space, so the mesh of the previous one has to go. The new mesh
            // must be in place before its links, since they are asked at once whether they are
            // valid.
            NavMesh.RemoveAll();
            NavMesh.Add(table.Build());
            Assert.All(table.Links, static ends => Assert.True(NavMesh.AddLink(ends.From, ends.To, 3).Valid));
            var agent = Agent(stops[0]);
            foreach (var stop in stops)
            {
                agent.Destination = stop;
                Seconds(10);
                AssertNear(stop, agent.Transform.Position);
            }
        }
    }

    [Fact]
    public void An_agent_ends_at_the_last_of_two_goals_that_are_given_at_once()
    {
        Add(Ground);
        var agent = Agent(West);
        agent.Destination = East;
        // The goals lie 0.4 apart, more than the tolerance of 0.11, so an agent that stopped at
        // the first would be noticed.
        agent.Destination = East - Vector3.UnitX * 0.4f;
        Seconds(3);
        AssertNear(agent.Destination, agent.Transform.Position);
    }

    [Fact]
    public void Paths_among_random_pillars_never_leave_the_mesh()
    {
        var dice = new Dice(5);
        // The spread runs the query once, right here, so the seeded dice place the pillars before
        // they choose any end points. Moving a draw changes the whole course of the test.
        Add([Slab(-10, 10, -10, 10), .. Enumerable.Range(0, 25).Select(_ =>
            NavSource.Box(Anywhere(), new Vector3(dice.Range(0.3f, 3f), 8, 0.5f), Maths.FromEuler(0, dice.Range(0, 180), 0)))]);
        for (var i = 0; i < 300; i++)
        {
            // Random points may fall where there is no mesh; such pairs have no path to check.
            if (!NavMesh.FindPath(Anywhere(), Anywhere(), path)) continue;
            // Samples each leg at steps of 2 % of its length, because corners on the mesh do not
            // prove that the line between them stays on it.
            for (var corner = 1; corner < path.Count; corner++)
                for (var share = 0f; share < 1; share += 0.02f)
                    Assert.True(NavMesh.NearestPoint(Vector3.Lerp(path[corner - 1], path[corner], share), 0.01f, out _), $"path {i}, corner {corner}");
        }

        Vector3 Anywhere() => new(dice.Range(-9f, 9f), 0, dice.Range(-9f, 9f));
    }

    [Theory]
    [InlineData(1, NavArea.All, true)]
    [InlineData(6, NavArea.All, false)]
    [InlineData(1, 1, false)]
    public void Costly_and_forbidden_ground_is_walked_round(float cost, int mask, bool straight)
    {
        // The strip leaves free ground only beyond z = 1.5. Straight across costs 5 + 3 × 6 = 23
        // at a cost of 6, against about 8.8 for the way round, while at a cost of 1 straight is
        // cheapest.
        Add(Ground, Slab(-1.5f, 1.5f, -3, 1.5f, area: NavArea.Avoided));
        // Costs are listed by area number, so the last entry is the one for area 3. A mask of 1
        // admits area 0 alone, which forbids the strip whatever it costs.
        NavMesh.FindPath(West, East, path, mask, [1, 1, 1, cost]);
        // Two corners are just start and goal, hence a straight line.
        Assert.Equal((NavPathStatus.Complete, straight), (path.Status, path.Count == 2));
    }

    [Fact]
    public void An_agent_waits_at_a_link_until_it_is_completed_and_a_one_way_link_does_not_lead_back()
    {
        Add(Ground, Slab(1, 5, -3, 3, 1.2f, 1.2f));
        // The far end hangs 1.8 above the upper deck, too far from any ground to hold.
        Assert.False(NavMesh.AddLink(Vector3.Zero, new Vector3(2, 3, 0)).Valid);
        NavMesh.AddLink(Vector3.Zero, new Vector3(2, 1.2f, 0), area: NavArea.Jump, bothWays: false);
        var (agent, top) = (Agent(West), East with { Y = 1.2f });
        agent.CrossesLinks = false;
        // The destination is set anew before every step, which must not make the agent forget the
        // link at which it waits.
        for (var i = 0; i < 100; i++, Steps(1)) agent.Destination = top;
        Assert.Equal((Vector3.Zero, new Vector3(2, 1.2f, 0), NavArea.Jump), agent.Link);
        agent.CompleteLink();
        Seconds(1);
        AssertNear(top, agent.Transform.Position);
        agent.Destination = West;
        // Read without a step in between, so the path must be known as soon as the destination is
        // set. The upper deck is 1.2 high and the link leads up only, so the way back stays
        // partial.
        Assert.Equal(NavPathStatus.Partial, agent.PathStatus);
    }

    [Fact]
    public void A_hole_that_opens_across_the_way_stops_the_agent_until_it_closes()
    {
        Add(Ground);
        var agent = Agent(West);
        agent.Destination = East;
        Steps(10);
        // The hole is 8 long across ground 6 wide, so there is no way round. Its half width of 0.5
        // and the margin of 0.4 put the agent at -0.9.
        var hole = new GameObject("Hole").Add<NavHole>(static made => made.Size = new Vector3(1, 1, 8));
        Seconds(2);
        AssertNear(new Vector3(-0.9f, 0, 0), agent.Transform.Position);
        hole.Enabled = false;
        Seconds(2);
        AssertNear(East, agent.Transform.Position);
    }

    [Fact]
    public void A_link_between_two_moving_decks_opens_is_crossed_and_closes()
    {
        var deck = new NavMeshData([Slab(-2, 2, -1, 1)], World);
        var (one, other) = (new GameObject("One").Transform, new GameObject("Other").Transform);
        one.Rotation = Maths.FromEuler(8, 0, 0);
        other.Position = new Vector3(9, 0, 0);
        // One set of data is placed twice, and each instance follows its own transform.
        NavMesh.Add(deck, one);
        NavMesh.Add(deck, other);
        // The ends belong to the decks under them: 7.5 lies 1.5 before the middle of the far deck.
        // With that deck at x = 5 the end comes to 3.5, a gap of 2, which is within the 2.5
        // allowed.
        var link = NavMesh.AddLink(new Vector3(1.5f, 0, 0), new Vector3(7.5f, 0, 0));
        link.OpenWithin = (2.5f, 0.5f);
        var agent = Agent(Vector3.Zero);
        agent.Destination = other.Position;
        Seconds(1);
        Assert.InRange(agent.Transform.Position.X, 1, 2);

        other.Position = new Vector3(5, 0, 0);
        Seconds(1.5);
        // After the crossing the agent must ride along with the deck within a single step, while
        // the gap of 17 closes the link.
        other.Position = new Vector3(20, 1, 0);
        Steps(1);
        AssertNear(other.Position, agent.Transform.Position);
        Assert.False(link.Open);
    }

    [Fact]
    public void An_agent_moves_to_the_next_instance_of_its_data_with_its_path_and_is_off_the_mesh_without_one()
    {
        var first = Add(Ground);
        var agent = Agent(West);
        agent.Destination = East;
        Steps(10);
        var second = NavMesh.Add(first.Data, new Vector3(0, 5, 0), Maths.FromEuler(0, 0, 10));
        // The second instance is added before the first is removed, so that the agent has one to
        // move to. The goal, 4 along x, becomes 4 × cos 10° ≈ 3.94 and 5 + 4 × sin 10° ≈ 5.69.
        first.Remove();
        Seconds(2);
        AssertNear(new Vector3(3.94f, 5.69f, 0), agent.Transform.Position);

        second.Remove();
        // No step runs after the removal, so the agent must notice it when asked.
        Assert.False(agent.OnMesh || agent.HasPath || agent.SetDestination(West));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    public void The_normal_of_a_border_points_into_the_mesh_also_on_a_slant(float degrees)
    {
        var turn = Maths.FromEuler(0, degrees, 0);
        Add(NavSource.Box(new Vector3(0, -0.1f, 0), new Vector3(10, 0.2f, 10), turn));
        Assert.True(NavMesh.NearestEdge(Vector3.Transform(new Vector3(3, 0, 0.3f), turn), out var hit));
        // The box ends at 5 and the walkable part at about 4.6, which leaves 1.6 from x = 3.
        Assert.Equal(1.6f, hit.Distance, 0.15f);
        Assert.InRange(Maths.Angle(hit.Normal, Vector3.Transform(-Vector3.UnitX, turn)), 0, 12);
    }

    [Fact]
    public void Only_borders_are_edges_of_a_single_triangle()
    {
        Add(Ground, Wall(-3, 1));
        var (vertices, indices, _) = NavMesh.Triangulate();
        // The index expression gives the next corner within the same triangle: for i = 5 it is 5 -
        // 2 + 0 = 3. Grouping by the rounded sum of both ends ignores direction, so an edge shared
        // by two triangles makes a group of two and drops out.
        var lone = Enumerable.Range(0, indices.Length)
            .Select(i => (From: vertices[indices[i]], To: vertices[indices[i - i % 3 + (i + 1) % 3]]))
            .GroupBy(static edge => Vector3.Round((edge.From + edge.To) * 100)).Where(static same => same.Count() == 1)
            .Sum(static same => Vector3.Distance(same.First().From, same.First().To));
        Assert.Equal(NavMesh.Borders().Sum(static border => Vector3.Distance(border.From, border.To)), lone, 0.01f);
    }

    [Fact]
    public void A_surface_takes_fixed_colliders_has_no_room_inside_them_and_leaves_loose_ones_out()
    {
        Thing(new Vector3(0, -0.5f, 0)).Add<BoxCollider>().Size = new Vector3(12, 1, 12);
        Thing(new Vector3(3, 1.5f, 0)).Add<MeshCollider>(static tower => (tower.Mesh, tower.Convex) = (MeshKit.Box(3, 3, 3, 0), true));
        // The body makes this box a loose one, so the floor under it must stay walkable.
        Thing(new Vector3(-3, 0.5f, 0)).Add<BoxCollider>().GameObject.Add<Body>();
        var surface = Thing(Vector3.Zero).Add<NavSurface>(static made => made.Bounds = World);
        Steps(1);
        // The tower covers x from 1.5 to 4.5, so with the margin no floor is within 1.5 of its
        // middle.
        Assert.False(NavMesh.NearestPoint(new Vector3(3, 0, 0), 1.5f, out _));
        Assert.True(NavMesh.NearestPoint(new Vector3(3, 3, 0), 0.01f, out _) && NavMesh.NearestPoint(new Vector3(-3, 0, 0), 0.01f, out _));
        surface.Destroy();
        // Checked without another step: destroying the surface takes its mesh away at once.
        Assert.Empty(NavMesh.Borders());

        static GameObject Thing(Vector3 at) => new("Thing") { Transform = { Position = at } };
    }

    [Fact]
    public void Empty_meshes_and_points_that_are_not_numbers_find_nothing()
    {
        Add();
        NavMesh.Add(new NavMeshData([Ground], default));
        Assert.False(NavMesh.NearestPoint(Vector3.Zero, 100, out _) || NavMesh.NearestEdge(Vector3.Zero, out _));
        // Real ground is added first, so that the failures below are due to the points and not to
        // an empty mesh.
        Add(Ground);
        Assert.False(NavMesh.FindPath(West, Vector3.NaN, path) || NavMesh.FindPath(Vector3.NaN, West, path) || Agent(West).Warp(Vector3.NaN));
    }

    [Fact]
    public void An_agent_that_is_sent_somewhere_in_every_step_allocates_nothing()
    {
        Add(Ground, Wall(-3, 1));
        var agent = Agent(West);
        // The first round lets buffers grow to their size; the same round again must then do
        // without allocations.
        Wander();
        Assert.Equal(0, Allocated(Wander));

        void Wander()
        {
            for (var i = 0; i < 400; i++, Steps(1)) agent.Destination = i % 200 < 100 ? East : West;
        }
    }
}
