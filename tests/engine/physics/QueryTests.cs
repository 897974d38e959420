/*
 * Checks the questions that can be put to the physics world without a step: rays, lines, sphere
 * casts, overlaps and closest points. Wall makes slabs named after their place, so the lists of
 * names show which were hit and in what order. The expected distances follow from a wall being 1 m
 * thick and 5 m high. Further tests pin the order of equal results and the handling of broken
 * meshes.
 */
namespace Tests.engine.physics;

public class QueryTests : PhysicsTest
{
    /// <summary>
    /// The faces lie half a metre before and behind x, and the upper side at 2.5. There is no body,
    /// so hits on it carry none.
    /// </summary>
    static GameObject Wall(float x, int layer = 0, bool trigger = false)
    {
        var wall = new GameObject($"Wall {x}") { Layer = layer };
        wall.Transform.Position = new Vector3(x, 0, 0);
        wall.Add<BoxCollider>(box => (box.Size, box.Trigger) = (new Vector3(1, 5, 5), trigger));
        return wall;
    }

    [Fact]
    public void Rays_hit_by_distance_within_layers_and_length_and_skip_what_they_start_in()
    {
        // Made out of order, so sorted results cannot come from the order of creation.
        foreach (var x in new[] { 8, 2, 5 }) Wall(x);
        Wall(3.5f, layer: 2);
        Wall(6.5f, layer: 7);
        Wall(1, trigger: true);
        // The rays from the origin start inside this ball, and its name must not show up in their
        // results.
        var ball = Ball(Vector3.Zero);

        var hits = new RayHit[8];
        string[] Names(int count) => hits.Take(count).Select(hit => hit.Collider.Name).ToArray();
        // A direction of length 3 counts like one of length 1. Wall 3.5 on layer 2 is missing, so
        // the default layers leave that one out, but not layer 7.
        Assert.Equal(["Wall 2", "Wall 5", "Wall 6.5", "Wall 8"], Names(Physics.RayAll(Vector3.Zero, Vector3.UnitX * 3, hits)));
        // Wall 5 begins at 4.5 and is within reach, Wall 6.5 begins at 6.
        Assert.Equal(["Wall 2", "Wall 5"], Names(Physics.RayAll(Vector3.Zero, Vector3.UnitX, hits, length: 5)));
        // A buffer that is too small keeps the nearest hits, not the first ones found.
        Assert.Equal(["Wall 2", "Wall 5"], Names(Physics.RayAll(Vector3.Zero, Vector3.UnitX, hits.AsSpan(0, 2))));
        Assert.Equal(["Wall 1", "Wall 2"], Names(Physics.RayAll(Vector3.Zero, Vector3.UnitX, hits, length: 2, triggers: true)));
        // Layers are a mask with one bit for each; the shifts bind more strongly than the |.
        Assert.Equal(["Wall 3.5", "Wall 6.5"], Names(Physics.RayAll(Vector3.Zero, Vector3.UnitX, hits, layers: 1 << 2 | 1 << 7)));

        // Coming from the right the line meets Wall 8 at 8 + 0.5, which is 1.5 m from its start.
        Assert.True(Physics.Line(new Vector3(10, 1, 0), new Vector3(-10, 1, 0), out var hit));
        Near(new Vector3(8.5f, 1, 0), hit.Point);
        Near(Vector3.UnitX, hit.Normal);
        Assert.Equal(1.5f, hit.Distance, 3);
        Assert.True(hit.Body == null);
        Assert.True(Physics.Ray(new Vector3(-5, 0, 0), Vector3.UnitX, out hit));
        Assert.Same(ball, hit.Body);
        // The line ends at -1, short of the ball's surface at -0.25.
        Assert.False(Physics.Line(new Vector3(-5, 0, 0), new Vector3(-1, 0, 0), out _));

        // Queries see bodies that were moved or switched just before.
        ball.Position = new Vector3(0, 9, 0);
        Assert.False(Physics.Line(new Vector3(-5, 0, 0), new Vector3(1, 0, 0), out _));
        // hits still holds the result of the query by layers, as Line and Ray do not write to it,
        // so this is Wall 6.5.
        hits[1].Collider.Enabled = false;
        Assert.Equal(["Wall 2", "Wall 5", "Wall 8"], Names(Physics.RayAll(Vector3.Zero, Vector3.UnitX, hits)));
    }

    [Fact]
    public void A_ray_down_the_edge_of_two_triangles_hits()
    {
        new GameObject("Ground").Add<MeshCollider>(floor => floor.Mesh = Meshes.Grid(4));
        // A corner shared by several triangles, the middle of a cell's diagonal, and the border of
        // two cells: rounding must not let a ray slip between them.
        foreach (var place in new[] { Vector3.Zero, new Vector3(0.5f, 0, 0.5f), new Vector3(1, 0, 0.3f) })
            Assert.True(Physics.Ray(place + Vector3.UnitY, -Vector3.UnitY, out var hit) && hit.Distance == 1);
        // The triangles face up, so a ray from below passes through.
        Assert.False(Physics.Ray(-Vector3.UnitY, Vector3.UnitY, out _));
    }

    [Fact]
    public void A_sphere_cast_hits_all_in_its_way_and_initial_overlaps_at_distance_0()
    {
        foreach (var x in new[] { 0, 5, 3 }) Wall(x);
        var hits = new List<RayHit>();
        // The sphere's centre runs 0.3 m above the walls' upper sides, so with its radius of 0.5
        // it overlaps Wall 0 and catches the edges of the others.
        Assert.Equal(3, Physics.SphereCast(new Vector3(0, 2.8f, 0), 0.5f, Vector3.UnitX, hits));
        Assert.Equal(["Wall 0", "Wall 3", "Wall 5"], hits.Select(hit => hit.Collider.Name));
        Assert.Equal(0, hits[0].Distance);
        // It touches the edge at x = 2.5 when its centre is sqrt(0.25 - 0.09) = 0.4 before it, so
        // after 2.1 m.
        Assert.Equal(3 - 0.5f - MathF.Sqrt(0.5f * 0.5f - 0.3f * 0.3f), hits[1].Distance, 2);
        Near(new Vector3(2.5f, 2.5f, 0), hits[1].Point, 0.02f);
        Near(Vector3.Normalize(new Vector3(-0.4f, 0.3f, 0)), hits[1].Normal, 0.05f);
        // Wall 5 would be touched after 5 - 0.5 - 0.4 = 4.1 m.
        Assert.Equal(2, Physics.SphereCast(new Vector3(0, 2.8f, 0), 0.5f, Vector3.UnitX, hits, length: 3));
    }

    [Fact]
    public void Overlap_queries_give_colliders_closest_points_and_depths()
    {
        var wall = Wall(0).Get<BoxCollider>()!;
        new GameObject("Ground").Add<MeshCollider>(floor => floor.Mesh = Meshes.Grid(8));
        var found = new Collider[4];
        Assert.Equal(1, Physics.OverlapSphere(new Vector3(0.7f, 2, 0), 0.3f, found));
        Assert.Same(wall, found[0]);
        Assert.Equal(2, Physics.OverlapSphere(new Vector3(0.7f, 0, 0), 0.3f, found));
        // The box reaches 0.5 to each side, so from 0.6, and misses the wall's face at 0.5. Turned
        // by 45 degrees its edge reaches 0.71 and gets in.
        Assert.Equal(0, Physics.OverlapBox(new Vector3(1.1f, 1, 0), new Vector3(0.5f), Quaternion.Identity, found));
        Assert.Equal(1, Physics.OverlapBox(new Vector3(1.1f, 1, 0), new Vector3(0.5f), Maths.FromEuler(0, 45, 0), found));

        Near(new Vector3(0.5f, 1, 2), wall.ClosestPoint(new Vector3(3, 1, 2)));
        // A point inside is its own closest point and is not moved to the surface.
        Near(new Vector3(0.2f, 1, 2), wall.ClosestPoint(new Vector3(0.2f, 1, 2)));
        var ground = Find.First<MeshCollider>()!;
        Near(new Vector3(1.3f, 0, 2.2f), ground.ClosestPoint(new Vector3(1.3f, 4, 2.2f)));
        Near(new Vector3(0.5f, 2.5f, 2.5f), wall.Bounds.Extents);

        var ball = Ball(new Vector3(0.65f, 1, 0)).Get<SphereCollider>()!;
        Assert.True(Physics.Overlap(ball, wall, out var way, out var depth));
        // The ball reaches down to 0.65 - 0.25 = 0.4, so 0.1 m deep. The way points from the wall
        // to the ball, the first argument.
        Near(Vector3.UnitX * 0.1f, way * depth, 0.01f);
        Assert.False(Physics.Overlap(ball, ground, out _, out _));
    }

    [Fact]
    public void What_lies_equally_near_or_inside_is_found_in_the_order_in_which_it_was_made()
    {
        // Each goes through a sphere cast's start, so all have the distance 0. Their places shuffle the solver's tree.
        var dice = new Dice(1);
        var made = new List<Collider>();
        for (var i = 0; i < 30; i++) made.Add(Ball(dice.InSphere() * 0.4f).Get<Collider>()!);
        var found = new Collider[40];
        Assert.Equal(made, found.Take(Physics.OverlapSphere(Vector3.Zero, 1, found)));
        // The balls lie close around the origin, well within this box, and the buffer has room for
        // more than all 30.
        Assert.Equal(made, found.Take(Physics.OverlapBox(Vector3.Zero, Vector3.One, Quaternion.Identity, found)));
        var hits = new List<RayHit>();
        Physics.SphereCast(Vector3.Zero, 1, Vector3.UnitX, hits);
        Assert.Equal(made, hits.Select(static hit => hit.Collider));
    }

    [Fact]
    public void Impossible_shapes_are_refused_once_and_flat_triangles_skipped()
    {
        // The first triangle faces up and is sound. The corners 0, 2 and 3 of the second lie on
        // one line, so it has no area and is left out without a report.
        var mesh = new Mesh
        {
            Positions = [Vector3.Zero, new(0, 0, 4), new(4, 0, 0), new(2, 0, 0)],
            SubMeshes = [[0, 1, 2, 0, 2, 3]],
        };
        var floor = new GameObject("Floor").Add<MeshCollider>(floor => floor.Mesh = mesh);
        Assert.True(Physics.Ray(new Vector3(1, 1, 1), -Vector3.UnitY, out _));
        // Corner 9 does not exist. Each pass assigns a new mesh, yet the refusal is reported once,
        // and the collider keeps its former shape, as the next ray shows.
        for (var i = 0; i < 2; i++) floor.Mesh = new Mesh { Positions = mesh.Positions, SubMeshes = [[0, 1, 9]] };
        Assert.True(Physics.Ray(new Vector3(1, 1, 1), -Vector3.UnitY, out _));
        Assert.False(Physics.Ray(new Vector3(1, float.NaN, 1), -Vector3.UnitY, out _));
        Assert.Single(Complaints);
    }
}
