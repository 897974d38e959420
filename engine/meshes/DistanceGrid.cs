namespace Toybox;

/// <summary>A signed distance field on a regular grid: smoothed, sampled between its points, and turned into triangles.</summary>
sealed class DistanceGrid
{
    readonly Vector3 origin;
    readonly float cell;
    readonly int width, height, depth;
    float[] values;

    /// <summary>Samples a distance function at every grid point of a box.</summary>
    public DistanceGrid(Vector3 from, Vector3 to, float cell, Func<Vector3, float> distance)
    {
        this.cell = cell;
        origin = from - new Vector3(cell * 2);
        var count = (to - from) / cell + new Vector3(6);
        width = (int)count.X;
        height = (int)count.Y;
        depth = (int)count.Z;
        values = new float[width * height * depth];
        Parallel.For(0, depth, z =>
        {
            var i = z * width * height;
            for (var y = 0; y < height; y++)
                for (var x = 0; x < width; x++) values[i++] = distance(origin + new Vector3(x, y, z) * cell);
        });
    }

    /// <summary>The interpolated distance at any point.</summary>
    public float At(Vector3 point)
    {
        var at = Vector3.Clamp((point - origin) / cell, Vector3.Zero, new Vector3(width - 1.001f, height - 1.001f, depth - 1.001f));
        int x = (int)at.X, y = (int)at.Y, z = (int)at.Z;
        float u = at.X - x, v = at.Y - y, w = at.Z - z;
        var i = Index(x, y, z);
        return Between(Between(Edge(i), Edge(i + width), v), Between(Edge(i + width * height), Edge(i + width * height + width), v), w);

        float Edge(int from) => Between(values[from], values[from + 1], u);

        static float Between(float a, float b, float amount) => a + (b - a) * amount;
    }

    /// <summary>The outward normal of the surface at a point.</summary>
    public Vector3 Outward(Vector3 point)
    {
        float Slope(Vector3 axis) => At(point + axis * cell) - At(point - axis * cell);
        return Maths.Direction(new Vector3(Slope(Vector3.UnitX), Slope(Vector3.UnitY), Slope(Vector3.UnitZ)));
    }

    /// <summary>The surface at distance 0 as triangles, with one vertex in each cell that it crosses.</summary>
    public Mesh Surface(string name)
    {
        var builder = new MeshBuilder();
        var corners = new int[values.Length];
        for (var z = 0; z < depth - 1; z++)
            for (var y = 0; y < height - 1; y++)
                for (var x = 0; x < width - 1; x++)
                    if (Crossing(x, y, z) is { } point) corners[Index(x, y, z)] = Corner(builder, point);

        int right = 1, up = width, on = width * height;
        for (var z = 1; z < depth - 1; z++)
        {
            for (var y = 1; y < height - 1; y++)
            {
                for (var x = 1; x < width - 1; x++)
                {
                    var i = Index(x, y, z);
                    Face(i, i + right, up, on);
                    Face(i, i + up, on, right);
                    Face(i, i + on, right, up);
                }
            }
        }
        return builder.Build(name);

        // Four cells share each edge between two grid points. Where it pierces the surface, their vertices make a face.
        void Face(int from, int to, int a, int b)
        {
            bool inside = values[from] < 0;
            if (inside == values[to] < 0) return;
            int c0 = corners[from - a - b], c1 = corners[from - b], c2 = corners[from], c3 = corners[from - a];
            if (inside) builder.Quad(c0, c1, c2, c3);
            else builder.Quad(c0, c3, c2, c1);
        }
    }

    int Corner(MeshBuilder builder, Vector3 point)
    {
        // Moved onto the surface itself, or the outline would show the grid.
        for (var i = 0; i < 3; i++) point -= Outward(point) * At(point);
        return builder.Vertex(point, Outward(point), new Vector2(point.X, point.Y));
    }

    /// <summary>The mean of the points where the surface crosses the edges of a cell.</summary>
    Vector3? Crossing(int x, int y, int z)
    {
        var sum = Vector3.Zero;
        var count = 0;
        for (var corner = 0; corner < 8; corner++)
        {
            for (var axis = 1; axis < 8; axis <<= 1)
            {
                if ((corner & axis) != 0) continue;
                float a = Value(corner), b = Value(corner | axis);
                if (a < 0 == b < 0) continue;
                sum += Vector3.Lerp(Offset(corner), Offset(corner | axis), a / (a - b));
                count++;
            }
        }
        return count == 0 ? null : origin + (new Vector3(x, y, z) + sum / count) * cell;

        float Value(int corner) => values[Index(x + (corner & 1), y + (corner >> 1 & 1), z + (corner >> 2))];

        static Vector3 Offset(int corner) => new(corner & 1, corner >> 1 & 1, corner >> 2);
    }

    int Index(int x, int y, int z) => (z * height + y) * width + x;
}
