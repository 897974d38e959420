/*
 * Grows one skin around four rounded shapes and checks its surface, its bone weights and its
 * baking. Grow supplies the mesh: shapes 1 to 3 are children of the trunk, shape 0, so each may
 * melt into the trunk but not into each other. The cell size sets how fine the surface is, and the
 * bind poses are identities, so bone matrices act directly on the grown positions.
 */
namespace Tests.engine.meshes;

public class MeltedSkinTests
{
    /// <summary>A trunk with two arms that do not belong together but pass each other closely.</summary>
    static readonly RoundShape[] Shapes =
    [
        RoundShape.Box(0, Vector3.Zero, new Vector3(0.6f, 0.3f, 0.3f), 0.14f),
        RoundShape.Limb(1, new(-0.25f, 0.05f, 0), new(-0.05f, 0.6f, 0), 0.07f, 0.06f),
        RoundShape.Limb(2, new(0.25f, 0.05f, 0), new(0.1f, 0.6f, 0), 0.07f, 0.06f),
        RoundShape.Ball(3, new(-0.4f, 0, 0), new(0.18f, 0.15f, 0.15f)),
    ];

    static Mesh Grow(float cell = 0.02f)
    {
        var skin = new MeltedSkin(Shapes, [-1, 0, 0, 0]).Grow("Skin", cell);
        skin.BindPoses = [Matrix4x4.Identity, Matrix4x4.Identity, Matrix4x4.Identity, Matrix4x4.Identity];
        return skin;
    }

    [Fact]
    public void The_skin_is_closed_smooth_and_wraps_the_shapes()
    {
        var skin = Grow();
        var corners = skin.SubMeshes[0];
        var edges = new HashSet<(int, int)>();
        // Stores each side of a triangle in its direction, the third corner leading back to the
        // first. Together with the next check this means that each side has exactly one neighbour
        // running the other way, so there are no holes and no flipped triangles. It compares
        // indices, so neighbours must share their vertices.
        for (var i = 0; i < corners.Length; i++) Assert.True(edges.Add((corners[i], corners[i % 3 == 2 ? i - 2 : i + 1])), "an edge is used twice in one direction");
        Assert.All(edges, edge => Assert.Contains((edge.Item2, edge.Item1), edges));
        for (var i = 0; i < corners.Length; i += 3)
        {
            var outward = Vector3.Cross(skin.Positions[corners[i + 1]] - skin.Positions[corners[i]], skin.Positions[corners[i + 2]] - skin.Positions[corners[i]]);
            Assert.True(Vector3.Dot(Maths.Direction(outward), skin.Normals[corners[i]]) > 0.5f);
        }
        // The ball reaches -0.4 - 0.18 = -0.58 and the arms reach 0.6 + 0.06 = 0.66; the tolerance
        // is one cell.
        Assert.Equal(-0.58f, skin.Bounds.Min.X, 0.02f);
        Assert.Equal(0.66f, skin.Bounds.Max.Y, 0.02f);
    }

    /// <summary>
    /// The finer cell is needed to resolve the gap between the arms. Trunk and ball both end at a
    /// height of 0.15, so skin above 0.155 beside the arm shows the blend.
    /// </summary>
    [Fact]
    public void The_skin_blends_only_parts_that_share_a_joint()
    {
        // The arms' ends lie 3 cm apart: melted they would have skin in between.
        var skin = Grow(0.01f);
        Assert.DoesNotContain(skin.Positions, static point => point.Y > 0.5f && MathF.Abs(point.X - 0.03f) < 0.008f);
        // The hollow between trunk and arm is filled.
        Assert.Contains(skin.Positions, static point => point.Y > 0.155f && point.X is > -0.4f and < -0.28f && MathF.Abs(point.Z) < 0.02f);
    }

    [Fact]
    public void Bone_weights_are_sorted_strongest_first()
    {
        var skin = Grow();
        Assert.All(skin.Weights, static weight =>
        {
            Assert.Equal(1, weight.Weight0 + weight.Weight1 + weight.Weight2 + weight.Weight3, 3);
            Assert.True(weight.Weight0 >= weight.Weight1 && weight.Weight1 >= weight.Weight2 && weight.Weight2 >= weight.Weight3);
        });
    }

    [Fact]
    public void Baking_bends_with_the_bones_and_mixes_blend_shapes_in()
    {
        var skin = Grow();
        var up = new Vector3[skin.Positions.Length];
        Array.Fill(up, new Vector3(0, 0.1f, 0));
        skin.BlendShapes = [new BlendShape("Up", up, [])];
        // Turns first and then moves by 5. All bones share this matrix, so the result does not
        // depend on how the weights are spread.
        var turn = Matrix4x4.CreateFromQuaternion(Maths.AxisAngle(Vector3.UnitY, 90)) * Matrix4x4.CreateTranslation(5, 0, 0);
        Matrix4x4[] bones = [turn, turn, turn, turn];
        var baked = new Mesh();

        // Blend weights are percentages, so 50 adds half of 0.1. The last matrix takes back the
        // shift of 5.
        MeshBaker.Bake(skin, bones, [50], Matrix4x4.CreateTranslation(-5, 0, 0), baked);

        for (var i = 0; i < skin.Positions.Length; i++)
        {
            // A quarter turn about the y axis carries z to x and x to -z.
            var expected = new Vector3(skin.Positions[i].Z, skin.Positions[i].Y + 0.05f, -skin.Positions[i].X);
            Assert.True(Vector3.Distance(expected, baked.Positions[i]) < 0.001f);
        }
        Assert.Equal(skin.TriangleCount, baked.TriangleCount);
    }
}
