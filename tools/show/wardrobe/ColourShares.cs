/*
 * Measures how much of a figure's visible surface has a material named "Primary" or "Costume". For
 * each view it projects the corners of the skinned meshes into a small picture, fills the
 * triangles with a depth test, and counts the pixels by material name. It reads the mesh positions
 * as stored, without applying a pose.
 */
namespace KZ.Show;

/// <summary>How much of a standing figure's picture shows its crew: as bare skin, and as cloth.</summary>
public readonly record struct ColourShares(float Primary, float Costume)
{
    const int Pixels = 100;
    const float Reach = 2.5f;

    /// <summary>From the front, from the back and from above. Each maps a point to its place in the picture and its depth.</summary>
    static readonly Func<Vector3, Vector3>[] Views =
        [static at => new(at.X, at.Y - 1.1f, -at.Z), static at => new(at.X, at.Y - 1.1f, at.Z), static at => new(at.X, at.Z, -at.Y)];

    /// <summary>An entry for each view.</summary>
    public static ColourShares[] Of(GameObject figure) => Array.ConvertAll(Views, view => Seen(figure, view));

    public override string ToString() => $"{Primary + Costume,4:0%} ({Costume,3:0%} cloth)";

    static ColourShares Seen(GameObject figure, Func<Vector3, Vector3> view)
    {
        var picture = new (float Depth, string? Material)[Pixels * Pixels];
        foreach (var renderer in figure.GetAllInChildren<SkinnedRenderer>())
        {
            // Puts the view's origin in the middle of the picture: 0 becomes 50 and 1.25 becomes
            // 100, so a pixel is 0.025 units wide. Depth is scaled alike, which keeps its order.
            var corners = Array.ConvertAll(renderer.Mesh!.Positions, at => (view(at) / Reach + new Vector3(0.5f)) * Pixels);
            foreach (var (triangles, material) in renderer.Mesh.SubMeshes.Zip(renderer.SharedMaterials))
                for (var i = 0; i < triangles.Length; i += 3)
                    Fill(corners[triangles[i]], corners[triangles[i + 1]], corners[triangles[i + 2]], material.Name);
        }
        return new(Share("Primary"), Share("Costume"));

        float Share(string word) =>
            picture.Count(pixel => pixel.Material?.Contains(word) == true)
            / (float)picture.Count(static pixel => pixel.Material is not null);

        void Fill(Vector3 a, Vector3 b, Vector3 c, string material)
        {
            Vector3 least = Vector3.Min(a, Vector3.Min(b, c)), most = Vector3.Max(a, Vector3.Max(b, c));
            // The box around the triangle is cut to the picture, so whatever lies outside is
            // dropped and the index below stays in range.
            for (var y = Math.Max((int)least.Y, 0); y <= Math.Min(most.Y, Pixels - 1); y++)
                for (var x = Math.Max((int)least.X, 0); x <= Math.Min(most.X, Pixels - 1); x++)
                {
                    var at = new Vector3(x, y, 0);
                    // The weight of each corner at this pixel: at corner a they are (1, 0, 0).
                    // Dividing by the whole area cancels its sign, so triangles count whichever
                    // way they wind.
                    var shares = new Vector3(Area(at, b, c), Area(a, at, c), Area(a, b, at)) / Area(a, b, c);
                    var depth = Vector3.Dot(shares, new(a.Z, b.Z, c.Z));
                    // A reference into the array, so the assignment below changes the picture
                    // itself.
                    ref var pixel = ref picture[y * Pixels + x];
                    // Inside means that no weight is negative. The smaller depth is nearer and
                    // wins; a null material marks a pixel not yet covered.
                    if (shares is { X: >= 0, Y: >= 0, Z: >= 0 } && (pixel.Material is null || depth < pixel.Depth))
                        pixel = (depth, material);
                }
        }
    }

    /// <summary>
    /// Twice the area, with a sign for the winding; the factor of two cancels in the division
    /// above.
    /// </summary>
    static float Area(Vector3 a, Vector3 b, Vector3 c) => Vector3.Cross(b - a, c - a).Z;
}
