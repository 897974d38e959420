/*
 * Builds small meshes by arithmetic, so that tests know where each vertex lies. Grid gives an
 * indexed floor whose triangles face up, and Cube gives bare points without triangles.
 */
namespace Tests.engine.physics;

static class Meshes
{
    /// <summary>Triangles of 1 m in the ground plane, around the origin.</summary>
    public static Mesh Grid(int cells)
    {
        // The halves are whole numbers, so the grid is centred for even counts only: 4 cells reach
        // from -2 to 2, but 3 from -1 to 2.
        var positions = new List<Vector3>();
        var corners = new List<int>();
        for (var z = 0; z <= cells; z++)
            for (var x = 0; x <= cells; x++) positions.Add(new Vector3(x - cells / 2, 0, z - cells / 2));
        for (var z = 0; z < cells; z++)
        {
            for (var x = 0; x < cells; x++)
            {
                var near = z * (cells + 1) + x;
                var far = near + cells + 1;
                // Both triangles run near, far, right, which turns their normals to +Y. They share
                // the diagonal from far to near + 1.
                corners.AddRange([near, far, near + 1, near + 1, far, far + 1]);
            }
        }
        return new Mesh { Name = "Grid", Positions = [.. positions], SubMeshes = [[.. corners]] };
    }

    /// <summary>The vertices of a cube of 1 m, and some points inside it.</summary>
    public static Mesh Cube()
    {
        var positions = new List<Vector3> { Vector3.Zero, new(0.2f, 0.1f, 0) };
        // The three bits of the number pick the sides: 5 is 101, so x = 1, y = 0, z = 1, which
        // becomes (0.5, -0.5, 0.5).
        for (var corner = 0; corner < 8; corner++) positions.Add(new Vector3(corner & 1, corner >> 1 & 1, corner >> 2) - new Vector3(0.5f));
        return new Mesh { Name = "Cube", Positions = [.. positions] };
    }
}
