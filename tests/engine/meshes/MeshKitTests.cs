/*
 * Checks the generated meshes by geometry instead of by stored vertices. Shapes pairs each mesh
 * with a volume from a formula, and one theory tests them all for closed edges, outward normals
 * and that volume. The other tests cover merged parts, recalculated normals and tangents, and
 * sizes at or beyond the limits, where only finite numbers are asked for.
 */
namespace Tests.engine.meshes;

public class MeshKitTests
{
    static readonly Vector3[] Bow = [new(-1, 0, 0), new(-0.4f, 0.5f, 0.2f), new(0.4f, 0.5f, -0.2f), new(1, 0, 0)];
    static readonly Vector3[] Square = [new(-1, 0, -1), new(1, 0, -1), new(1, 0, 1), new(-1, 0, 1)];

    /// <summary>Each shape with the volume it should nearly have.</summary>
    public static TheoryData<string, Mesh, float> Shapes => new()
    {
        { "box", MeshKit.Box(2, 1, 3, 0.05f), 6 },
        { "sharp box", MeshKit.Box(2, 1, 3, 0), 6 },
        { "box that is all bevel", MeshKit.Box(new Vector3(1), 0.5f, 6), MathF.PI / 6 },
        { "sphere", MeshKit.Sphere(), MathF.PI / 6 },
        { "capsule", MeshKit.Capsule(0.5f, 2), MathF.PI / 6 + MathF.PI / 4 },
        { "cylinder", MeshKit.Cylinder(), MathF.PI / 2 },
        { "cylinder with round rims", MeshKit.Cylinder(0.5f, 2, 0.05f), MathF.PI / 2 },
        { "cone", MeshKit.Cone(1, 0, 3), MathF.PI },
        { "cone with round rim", MeshKit.Cone(1, 0, 3, 0.05f), MathF.PI },
        { "ring", MeshKit.Ring(1, 0.25f), 2 * MathF.PI * MathF.PI / 16 },
        { "extruded star", MeshKit.Extrude(Outline.Star(5, 1, 0.5f), 1), 5 * MathF.Sin(MathF.PI / 5) * 0.5f },
        { "extrusion that runs backwards", MeshKit.Extrude([new(0, 0), new(0, 2), new(2, 2), new(2, 0)], 1, 0), 4 },
        { "tube", MeshKit.Tube([new(0, 0, 0), new(0, 0, 4)], 0.5f, 24), MathF.PI + MathF.PI / 6 },
        { "leaning tube", MeshKit.Tube([new(0.4f, -1.2f, 0.4f), new(0.42f, 0.2f, 0.42f)], 0.5f, 24), 1.40029f * MathF.PI / 4 + MathF.PI / 6 },
        { "bent tube", MeshKit.Tube(MeshKit.Smooth(Bow), 0.1f), 2.52f * MathF.PI / 100 },
        { "upright beam", MeshKit.Sweep([new(0, 0, 0), new(0, 3, 0)], Outline.Rectangle(1, 2)), 6 },
        { "upright frame", MeshKit.Sweep([new(-1, -1, 0), new(1, -1, 0), new(1, 1, 0), new(-1, 1, 0)], Outline.Rectangle(0.1f, 0.2f), closed: true), 0.16f },
        { "closed frame", MeshKit.Sweep(Square, Outline.Circle(0.1f), closed: true), 8 * MathF.PI / 100 },
    };

    /// <summary>
    /// Volumes include the ends: a tube has round caps, so radius 0.5 and length 4 give π for the
    /// barrel and π / 6 for the two half balls. A unit cube with a bevel of 0.5 is just such a
    /// ball. The closed square path is 8 long, and a section of 0.1 by 0.2 makes 0.16.
    /// </summary>
    [Theory, MemberData(nameof(Shapes))]
    public void Shapes_are_closed_face_outwards_and_are_as_big_as_asked(string name, Mesh mesh, float volume)
    {
        var corners = Assert.Single(mesh.SubMeshes);
        var edges = new Dictionary<(Vector3, Vector3), int>();
        var measured = 0f;
        for (var i = 0; i < corners.Length; i += 3)
        {
            Vector3 a = mesh.Positions[corners[i]], b = mesh.Positions[corners[i + 1]], c = mesh.Positions[corners[i + 2]];
            // Adds the signed volume of the pyramid from the origin to this triangle. Over a
            // closed surface the parts outside the shape cancel out, wherever the origin lies;
            // triangles facing inwards would make the sum negative.
            measured += Vector3.Dot(a, Vector3.Cross(b, c)) / 6;
            foreach (var (from, to) in ((Vector3, Vector3)[])[(a, b), (b, c), (c, a)])
            {
                // Counts a side up in its own direction and down in the other, so two neighbours
                // that run opposite ways cancel to 0. Keys are rounded positions, not indices,
                // because sharp edges have several vertices in one place. Adding 0f in Near turns
                // a negative zero into a plain one.
                edges[(Near(from), Near(to))] = edges.GetValueOrDefault((Near(from), Near(to))) + 1;
                edges[(Near(to), Near(from))] = edges.GetValueOrDefault((Near(to), Near(from))) - 1;
            }
            var outward = Vector3.Cross(b - a, c - a);
            for (var corner = i; corner < i + 3; corner++)
                Assert.True(Vector3.Dot(Vector3.Normalize(outward), mesh.Normals[corners[corner]]) > 0.3f, $"{name}: a normal faces inwards");
        }
        Assert.All(edges, edge => Assert.Equal(0, edge.Value));
        // Flat facets cut into curves and bevels take off edges, so the range allows more loss
        // than gain.
        Assert.InRange(measured, volume * 0.93f, volume * 1.02f);

        // Points that should meet may differ in the last digits.
        static Vector3 Near(Vector3 point) => new(MathF.Round(point.X, 3) + 0f, MathF.Round(point.Y, 3) + 0f, MathF.Round(point.Z, 3) + 0f);
    }

    [Fact]
    public void Merging_keeps_places_colours_and_slots()
    {
        var red = new Colour(1, 0, 0);
        var merged = MeshKit.Merge("sign",
            new MeshPart(MeshKit.Box(1, 1, 1), new Vector3(0, 5, 0), red),
            new MeshPart(MeshKit.Sphere()) { Slot = 1, Scale = new Vector3(-2, 1, 1) });

        Assert.Equal(2, merged.SubMeshes.Length);
        Assert.Equal(red, merged.Colours[merged.SubMeshes[0][0]]);
        Assert.Equal(Colour.White, merged.Colours[merged.SubMeshes[1][0]]);
        // The box is moved up by 5 and reaches 0.5 further; the ball of radius 0.5 is doubled in x
        // and reaches 1.
        Assert.Equal(5.5f, merged.Bounds.Max.Y, 3);
        Assert.Equal(1, merged.Bounds.Max.X, 3);
        var (a, b, c) = (merged.SubMeshes[1][0], merged.SubMeshes[1][1], merged.SubMeshes[1][2]);
        var outward = Vector3.Cross(merged.Positions[b] - merged.Positions[a], merged.Positions[c] - merged.Positions[a]);
        // The ball is centred on the origin, so the position of a corner also points outwards.
        Assert.True(Vector3.Dot(outward, merged.Positions[a]) > 0, "a mirrored part is inside out");
    }

    [Fact]
    public void Recalculated_normals_and_tangents_fit_the_shape()
    {
        var ball = MeshKit.Sphere(2);
        ball.RecalculateNormals();
        ball.RecalculateTangents();
        foreach (var i in ball.SubMeshes[0])
        {
            // The radius is 2, so half the position is the exact normal, and the recalculated one
            // may differ only slightly.
            Assert.True(Vector3.Dot(ball.Normals[i], ball.Positions[i] / 2) > 0.95f);
            var tangent = new Vector3(ball.Tangents[i].X, ball.Tangents[i].Y, ball.Tangents[i].Z);
            Assert.Equal(0, Vector3.Dot(tangent, ball.Normals[i]), 3);
        }
    }

    [Fact]
    public void Odd_sizes_give_a_mesh_with_finite_vertices()
    {
        // Covers a side of zero, bevels larger than the shape, empty and repeated points, an
        // outline that crosses itself and a path that turns straight back.
        Mesh[] odd =
        [
            MeshKit.Box(0, 1, 1), MeshKit.Box(1, 1, 1, 99), MeshKit.Sphere(0), MeshKit.Cylinder(1, 1, 5, 1), MeshKit.Lathe([]),
            MeshKit.Extrude([new(0, 0), new(0, 0), new(1, 0)], 1), MeshKit.Extrude([new(0, 0), new(1, 1), new(1, 0), new(0, 1)], 1),
            MeshKit.Tube([], 1), MeshKit.Tube([Vector3.Zero, Vector3.Zero], 1), MeshKit.Tube([Vector3.Zero, new(0, 1, 0), Vector3.Zero], 1),
        ];
        // An empty mesh passes too, as there is nothing in it to be infinite. Texture coordinates
        // are widened to three numbers so that one check serves them all.
        Assert.All(odd, static mesh => Assert.All(
            [.. mesh.Positions, .. mesh.Normals, .. mesh.Coordinates.Select(static place => new Vector3(place, 0))],
            static value => Assert.True(Maths.IsFinite(value))));
    }
}
