/*
 * Checks that meshes lose triangles without losing their form. Closed shapes go through
 * MeshReducer and are judged by triangle count and by Measure, which both proves a surface closed
 * and returns its volume. The two tests of FarTriangles compare vertex indices instead, so they
 * count on the far mesh using the numbering of its source.
 */
namespace Tests.engine.meshes;

public class MeshReducerTests
{
    /// <summary>Closed shapes, how far their surface may move, and how many triangles are enough.</summary>
    public static TheoryData<string, Mesh, float, int> Shapes => new()
    {
        { "block", MeshKit.Box(2, 1, 3, 0.07f), 0.016f, 12 },
        { "ball", MeshKit.Sphere(0.5f, 32), 0.016f, 260 },
        { "two blocks, one on the other", MeshKit.Merge("Blocks", new(MeshKit.Box(1, 1, 1)), new(MeshKit.Box(1, 1, 1), Vector3.UnitY)), 0.016f, 24 },
        { "ring", MeshKit.Ring(1, 0.25f), 0.016f, 720 },
        { "ball that may not change", MeshKit.Sphere(0.5f, 32), 0, 960 },
    };

    [Theory, MemberData(nameof(Shapes))]
    public void Few_triangles_keep_a_shape_closed_and_its_size(string name, Mesh mesh, float tolerance, int most)
    {
        // Measuring the source first also asserts that it is closed, so a faulty input fails here
        // and not after the reduction.
        var before = Measure(mesh, mesh.SubMeshes[0]);
        var left = MeshReducer.Reduce(mesh, tolerance)[0];

        Assert.True(left.Length / 3 <= most, $"{name}: {left.Length / 3} triangles are left");
        Assert.InRange(Measure(mesh, left), before * 0.85f, before * 1.01f);
    }

    [Fact]
    public void What_is_drawn_from_afar_keeps_creases_and_other_slots()
    {
        // A can: its round side may lose triangles, but not the rims where side and lids meet.
        var can = MeshKit.Merge("Can", new(MeshKit.Cylinder(0.5f, 2)), new(MeshKit.Sphere()) { Slot = 1 });
        var far = FarTriangles.Of(can, 0.01f, slots: 1);

        // The test on X drops the centres of the lids, which no crease holds in place. What
        // remains after Except is a rim vertex that the reduced side and lids have stopped using.
        var rim = can.Positions.Index().Where(static point => MathF.Abs(point.Item.Y) == 1 && point.Item.X != 0).Select(static point => point.Index);
        Assert.Empty(rim.Intersect(can.SubMeshes[0]).Except(far.SubMeshes[0]));
        Assert.Equal(can.SubMeshes[1].Length, far.SubMeshes[1].Length);
    }

    [Fact]
    public void What_is_drawn_from_afar_keeps_the_line_between_two_slots()
    {
        var ball = MeshKit.Sphere(0.5f, 32);
        // Whole triangles are sorted by the sign of their summed X, so the halves still share the
        // vertices along the seam.
        ball.SubMeshes = [.. ball.SubMeshes[0].Chunk(3).GroupBy(corners => corners.Sum(corner => ball.Positions[corner].X) > 0)
            .Select(static half => half.SelectMany(static corners => corners).ToArray())];
        var far = FarTriangles.Of(ball, 0.01f);

        Assert.True(far.SubMeshes[0].Length < ball.SubMeshes[0].Length);
        Assert.Empty(ball.SubMeshes[0].Intersect(ball.SubMeshes[1]).Except(far.SubMeshes[0].Intersect(far.SubMeshes[1])));
    }

    /// <summary>The volume inside, after a look at whether each edge has a triangle on either side.</summary>
    static float Measure(Mesh mesh, int[] corners)
    {
        // Counts directed edges: A to B adds 1 to (A, B) and takes 1 from (B, A). A neighbour that
        // runs B to A brings both back to 0, while an open edge leaves 1 and -1.
        var edges = new Dictionary<(Vector3, Vector3), int>();
        var volume = 0f;
        for (var i = 0; i < corners.Length; i += 3)
        {
            Vector3 a = mesh.Positions[corners[i]], b = mesh.Positions[corners[i + 1]], c = mesh.Positions[corners[i + 2]];
            // Signed volume of the tetrahedron to the origin; over a closed surface the parts
            // outside cancel.
            volume += Vector3.Dot(a, Vector3.Cross(b, c)) / 6;
            foreach (var (from, to) in ((Vector3, Vector3)[])[(Near(a), Near(b)), (Near(b), Near(c)), (Near(c), Near(a))])
            {
                edges[(from, to)] = edges.GetValueOrDefault((from, to)) + 1;
                edges[(to, from)] = edges.GetValueOrDefault((to, from)) - 1;
            }
        }
        Assert.All(edges.Values, static sides => Assert.Equal(0, sides));
        return volume;

        // Vertices split for normals or slots must meet in one key, so positions are rounded to
        // thousandths. Adding zero turns -0 into 0.
        static Vector3 Near(Vector3 point) => Vector3.Round(point * 1000) + Vector3.Zero;
    }
}
