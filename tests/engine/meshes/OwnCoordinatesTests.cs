/*
 * Checks that the flat coordinates given to a face are in true lengths and centred on zero. Each
 * case names a shape, one of its faces and the size that face must have when unrolled; the test
 * picks the points of that face and measures their spread.
 */
namespace Tests.engine.meshes;

public class OwnCoordinatesTests
{
    /// <summary>
    /// The tube is 0.2 across and 5 + √29 ≈ 10.4 long; the extruded wall unrolls to its perimeter,
    /// 2 × (3 + 1) = 8.
    /// </summary>
    public static TheoryData<string, Mesh, FaceKind, Faces, Vector2> Shapes => new()
    {
        { "top of a box", MeshKit.Box(4, 1, 2, 0), FaceKind.Rectangle, Faces.Top, new(4, 2) },
        { "end of a box", MeshKit.Box(4, 1, 2, 0), FaceKind.Rectangle, Faces.Left, new(2, 1) },
        { "lid of a cylinder", MeshKit.Cylinder(1, 3), FaceKind.Disc, Faces.Top, new(2, 2) },
        { "wall of a cylinder", MeshKit.Cylinder(1, 3), FaceKind.Band, Faces.Sides, new(MathF.Tau, 3) },
        { "sphere", MeshKit.Sphere(1), FaceKind.Skin, Faces.Sides, new(MathF.Tau, MathF.PI) },
        { "bent tube", MeshKit.Tube([default, new(0, 0, 5), new(2, 0, 10)], 0.1f, 24), FaceKind.Skin, Faces.Sides, new(MathF.Tau / 10, 10.4f) },
        { "wall of an extrusion", MeshKit.Extrude(Outline.Rectangle(3, 1), 0.5f, 0), FaceKind.Band, Faces.Left | Faces.Right, new(8, 0.5f) },
    };

    [Theory, MemberData(nameof(Shapes))]
    public void A_face_laid_flat_has_its_true_size_round_its_middle(string name, Mesh shape, FaceKind kind, Faces side, Vector2 size)
    {
        // A face number packs the kind into the part below 8 and the sides above it.
        var points = OwnCoordinates.Give(shape).Own.Where(point => point.Face == (int)kind + 8 * (int)side).ToArray();
        var spots = points.Select(static point => point.Spot).ToArray();
        // Largest spot, negated smallest and stored half must all double to the size within 4 %,
        // so an off-centre face fails too.
        Assert.All([spots.Aggregate(Vector2.Max), -spots.Aggregate(Vector2.Min), points[0].Half],
            half => Assert.True(Vector2.Distance(half * 2 / size, Vector2.One) < 0.04f, $"{name}: {half * 2}"));
    }
}
