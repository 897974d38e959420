/*
 * Collects strokes in a static list and draws those of one depth setting in a single GL call.
 * Spheres and boxes are broken up into calls of Line, so they share its rules for time and depth.
 * Draw only reads the list, so several calls can show the same strokes. Age removes them and has
 * to run after the drawing, or a stroke of zero seconds would vanish unseen.
 */
using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>Draws lines over the finished picture, for debugging. A line lasts one frame, or so many scaled seconds.</summary>
public static class DebugDraw
{
    struct Stroke
    {
        public Vector3 From, To;
        public Colour Colour;
        /// <summary>
        /// A time on Clock.Now. With 0 seconds it equals the present time, so the next Age removes
        /// the stroke even if the clock stands still.
        /// </summary>
        public double Until;
        public bool DepthTest;
    }

    const int Segments = 24;

    static readonly List<Stroke> Strokes = [];
    [KeptOnReset("room to reuse")] static QuadVertex[] vertices = new QuadVertex[256];
    [KeptOnReset("made anew for the next window")] static readonly GpuVertices Store = new();

    public static void Line(Vector3 from, Vector3 to, Colour colour, float seconds = 0, bool depthTest = true)
    {
        if (!Application.CanDraw) return;
        Strokes.Add(new Stroke { From = from, To = to, Colour = colour, Until = Clock.Now + seconds, DepthTest = depthTest });
    }

    public static void Ray(Vector3 from, Vector3 way, Colour colour, float seconds = 0, bool depthTest = true) => Line(from, from + way, colour, seconds, depthTest);

    /// <summary>Draws a sphere as three circles.</summary>
    public static void WireSphere(Vector3 centre, float radius, Colour colour, float seconds = 0, bool depthTest = true)
    {
        for (var i = 0; i < Segments; i++)
        {
            // Each step spans 360 / 24 = 15 degrees, and a sphere adds 3 * 24 = 72 strokes.
            var (s0, c0) = MathF.SinCos(i * MathF.Tau / Segments);
            var (s1, c1) = MathF.SinCos((i + 1) * MathF.Tau / Segments);
            Line(centre + new Vector3(c0, s0, 0) * radius, centre + new Vector3(c1, s1, 0) * radius, colour, seconds, depthTest);
            Line(centre + new Vector3(0, c0, s0) * radius, centre + new Vector3(0, c1, s1) * radius, colour, seconds, depthTest);
            Line(centre + new Vector3(c0, 0, s0) * radius, centre + new Vector3(c1, 0, s1) * radius, colour, seconds, depthTest);
        }
    }

    /// <summary>Draws the twelve edges of a box; the size is the full one.</summary>
    public static void WireBox(Vector3 centre, Vector3 size, Quaternion rotation, Colour colour, float seconds = 0, bool depthTest = true)
    {
        // The bits of a corner are its sides in x, y and z. An edge is drawn only from the end
        // whose bit is 0, so none comes twice: corner 5 (binary 101) has just the y bit clear and
        // gives the edge to 7.
        for (var corner = 0; corner < 8; corner++)
            for (var axis = 0; axis < 3; axis++)
                if ((corner & 1 << axis) == 0) Line(At(corner), At(corner | 1 << axis), colour, seconds, depthTest);

        // Corner 5 becomes (0.5, -0.5, 0.5) before the size scales it.
        Vector3 At(int corner) =>
            centre + Vector3.Transform(new Vector3((corner & 1) - 0.5f, (corner >> 1 & 1) - 0.5f, (corner >> 2 & 1) - 0.5f) * size, rotation);
    }

    public static void WireBox(Vector3 centre, Vector3 size, Colour colour, float seconds = 0, bool depthTest = true) =>
        WireBox(centre, size, Quaternion.Identity, colour, seconds, depthTest);

    /// <summary>Draws either the lines with a depth test, or those without.</summary>
    internal static void Draw(GL gl, bool depthTest)
    {
        var count = 0;
        foreach (var stroke in Strokes)
        {
            if (stroke.DepthTest != depthTest) continue;
            // A stroke needs two vertices: 256 hold 128 strokes, and the 129th doubles the array
            // to 512.
            if (count + 2 > vertices.Length) Array.Resize(ref vertices, vertices.Length * 2);
            vertices[count++] = new QuadVertex(stroke.From, default, stroke.Colour);
            vertices[count++] = new QuadVertex(stroke.To, default, stroke.Colour);
        }
        if (count == 0 || Shader.Find("Toybox/Lines")?.Program(Variant.Plain, 0) is not { } program) return;
        if (Store.Open(gl)) QuadBatch.VertexLayout(gl);
        // Only the filled part is uploaded; the rest of the array may hold vertices of earlier
        // calls.
        gl.BufferData<QuadVertex>(BufferTargetARB.ArrayBuffer, vertices.AsSpan(0, count), BufferUsageARB.StreamDraw);
        DrawState.Use(gl, program);
        DrawState.Set(gl, 5, 10, false, 0);
        gl.DrawArrays(PrimitiveType.Lines, 0, (uint)count);
    }

    /// <summary>Removes the lines whose time is over.</summary>
    internal static void Age() => Strokes.RemoveAll(static stroke => stroke.Until <= Clock.Now);

    internal static void Reset() => Strokes.Clear();
}
