using KZ;

namespace Tests.game.physics;

public sealed class CutTests : EngineTest
{
    [Theory]
    [InlineData("pane", 12, 16)]
    [InlineData("disc", 12, 16)]
    [InlineData("block", 6, 10)]
    [InlineData("sharp beam", 6, 10)]
    [InlineData("ball", 6, 10)]
    [InlineData("cone", 6, 10)]
    public void The_cells_of_a_cut_are_closed_and_convex_and_fill_the_whole(string shape, int fewest, int most)
    {
        var whole = (shape switch
        {
            "pane" => MeshKit.Box(2, 1.5f, 0.12f),
            "disc" => MeshKit.Cylinder(1, 0.1f),
            "block" => MeshKit.Box(1, 1, 1, 0.1f),
            "sharp beam" => MeshKit.Box(0.4f, 3, 0.4f, 0),
            "ball" => MeshKit.Sphere(0.5f, 16),
            _ => MeshKit.Cone(0.6f, 0, 1),
        }).Paint(new Colour(0.5f, 0, 0));
        // The rounded corners of a box are themselves a little dented.
        var allowed = Dent(whole) + 0.003f;
        for (var seed = 0; seed < 8; seed++)
        {
            var cells = FractureCut.Cells(whole, seed).ConvertAll(static cell => cell.Mesh);
            Assert.InRange(cells.Count, fewest, most);
            Assert.Equal(1, cells.Sum(Volume) / Volume(whole), 0.01f);
            foreach (var cell in cells)
            {
                Assert.True(Volume(cell) > 0);
                Assert.True(Faces(cell).Aggregate(Vector3.Zero, static (sum, face) => sum + face.Area).Length() < 1e-3f, "It is open.");
                Assert.InRange(Dent(cell), 0, allowed);
                Assert.Contains(cell.Colours, static colour => colour.G > 0.3f);
            }
            Assert.Contains(cells[0].Colours, static colour => colour.G == 0);
        }
    }

    /// <summary>How far a vertex stands out before a face.</summary>
    static float Dent(Mesh mesh) => Faces(mesh).Where(static face => face.Area.Length() > 1e-4f)
        .Max(face => mesh.Positions.Max(point => Vector3.Dot(point - face.Corner, Vector3.Normalize(face.Area))));

    static float Volume(Mesh mesh) => Faces(mesh).Sum(static face => Vector3.Dot(face.Corner, face.Area)) / 3;

    static IEnumerable<(Vector3 Corner, Vector3 Area)> Faces(Mesh mesh) => mesh.SubMeshes[0].Select(index => mesh.Positions[index]).Chunk(3)
        .Select(static corners => (corners[0], Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]) / 2));
}
