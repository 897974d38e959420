using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>Quads in the world that a renderer makes anew for each camera: particles, trails, lines.</summary>
public sealed class QuadStream : Geometry
{
    QuadVertex[] vertices = new QuadVertex[64];
    readonly GpuVertices store = new();
    int count, indexed;
    Vector3 right, up;

    /// <summary>The number of quads.</summary>
    public int Count => count / 4;

    /// <summary>Adds a quad by its vertices, in their order round it.</summary>
    public void Add(in QuadVertex a, in QuadVertex b, in QuadVertex c, in QuadVertex d)
    {
        if (count + 4 > vertices.Length) Array.Resize(ref vertices, vertices.Length * 2);
        vertices[count++] = a;
        vertices[count++] = b;
        vertices[count++] = c;
        vertices[count++] = d;
    }

    /// <summary>Adds a quad that faces the camera (a billboard).</summary>
    /// <param name="turn">The rotation about the view axis, in radians.</param>
    /// <param name="from">The lower left corner of the part of the texture; the whole texture unless given.</param>
    public void Add(Vector3 centre, Vector2 size, float turn, Colour colour, Vector2 from = default, Vector2? to = null)
    {
        var (sine, cosine) = MathF.SinCos(turn);
        var x = (right * cosine + up * sine) * (size.X / 2);
        var y = (up * cosine - right * sine) * (size.Y / 2);
        var end = to ?? Vector2.One;
        Add(new QuadVertex(centre - x - y, from, colour), new QuadVertex(centre - x + y, new Vector2(from.X, end.Y), colour),
            new QuadVertex(centre + x + y, end, colour), new QuadVertex(centre + x - y, new Vector2(end.X, from.Y), colour));
    }

    internal void Begin(Camera camera)
    {
        count = 0;
        right = Vector3.Transform(Vector3.UnitX, camera.Transform.DrawnRotation);
        up = Vector3.Transform(Vector3.UnitY, camera.Transform.DrawnRotation);
    }

    internal bool Send(GL gl)
    {
        if (count == 0) return false;
        if (store.Open(gl))
        {
            QuadBatch.VertexLayout(gl);
            indexed = 0;
        }
        gl.BufferData<QuadVertex>(BufferTargetARB.ArrayBuffer, vertices.AsSpan(0, count), BufferUsageARB.StreamDraw);
        if (count <= indexed) return true;
        indexed = vertices.Length;
        var indices = new int[indexed / 4 * 6];
        for (var i = 0; i < indices.Length; i++) indices[i] = i / 6 * 4 + (i % 6) switch { 0 or 3 => 0, 1 => 1, 2 or 4 => 2, _ => 3 };
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, indices, BufferUsageARB.StaticDraw);
        return true;
    }

    internal override int Parts => 1;
    internal override void Bind(GL gl) => store.Bind(gl);
    internal override unsafe void Draw(GL gl, int? part, bool far) => gl.DrawElements(PrimitiveType.Triangles, (uint)(count / 4 * 6), DrawElementsType.UnsignedInt, null);
    internal override void DrawShape(GL gl, int? part) => Draw(gl, 0, false);

    internal void Free() => store.Free();
}
