using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>A vertex of a quad: its position, texture coordinates and display colour.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct QuadVertex(Vector3 Position, Vector2 Coordinates, Colour Colour);

/// <summary>The space in which a batch of quads is drawn.</summary>
public enum QuadSpace
{
    /// <summary>Over everything, in pixels from the lower left.</summary>
    Overlay,

    /// <summary>Before one camera: x right, y up, z forward from it, in metres.</summary>
    Camera,

    /// <summary>In the world, for every camera that sees its layer.</summary>
    World,
}

/// <summary>Quads and triangles of the interface, drawn in their order with unchanged colours. They are kept until cleared.</summary>
/// <remarks>Batching: neighbours with the same texture, material and clip rectangle become one draw call.</remarks>
public sealed class QuadBatch
{
    struct Run
    {
        public Texture? Texture;
        public Material? Material;
        public Vector4 Clip;
        public int Start, Count;
    }

    static readonly Vector4 Open = new(float.MinValue, float.MinValue, float.MaxValue, float.MaxValue);

    static readonly Property MainTexture = "_MainTex";

    static readonly List<QuadBatch> Shown = [];
    [KeptOnReset("empty between drawings")] static readonly PropertyBlock One = new();

    readonly GpuVertices store = new();

    QuadVertex[] vertices = new QuadVertex[64];
    int[] indices = new int[96];
    Run[] runs = new Run[4];
    int vertexCount, indexCount, runCount;
    bool stale = true;
    Vector4 clip = Open;

    internal static List<QuadBatch> All => Shown;

    public QuadSpace Space { get; set; }

    /// <summary>The camera of <see cref="QuadSpace.Camera"/>.</summary>
    public Camera? Camera { get; set; }

    /// <summary>Whether the batch is drawn without a depth test.</summary>
    public bool OnTop { get; set; }

    /// <summary>The batches of one space are drawn in this order, the lowest first.</summary>
    public int Order { get; set; }

    /// <summary>The layer of a batch in the world, by which cameras choose it.</summary>
    public int Layer { get; set; }

    /// <summary>Converts the vertices to the batch's space: canvas units to pixels, or to metres.</summary>
    public Matrix4x4 Matrix { get; set; } = Matrix4x4.Identity;

    /// <summary>Whether the batch is drawn; a batch that is no longer needed must be hidden.</summary>
    public bool Visible
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (value) Shown.Add(this);
            else Shown.Remove(this);
        }
    }

    /// <summary>Empties the batch for new content.</summary>
    public void Clear()
    {
        Array.Clear(runs, 0, runCount);
        vertexCount = indexCount = runCount = 0;
        clip = Open;
        stale = true;
    }

    /// <summary>Clips what is added from now on to a rectangle, given by its lower left and upper right corner before the matrix.</summary>
    public void Clip(Vector2 least, Vector2 most) => clip = new Vector4(least, most.X, most.Y);

    /// <summary>Adds an upright rectangle. Without a texture it is plain; the material is the engine's own unless given.</summary>
    public void Add(Vector2 least, Vector2 most, Colour colour, Texture? texture = null, Vector2 from = default, Vector2? to = null, Material? material = null)
    {
        var end = to ?? Vector2.One;
        Span<QuadVertex> four =
        [
            new(new Vector3(least, 0), from, colour), new(new Vector3(least.X, most.Y, 0), new Vector2(from.X, end.Y), colour),
            new(new Vector3(most, 0), end, colour), new(new Vector3(most.X, least.Y, 0), new Vector2(end.X, from.Y), colour),
        ];
        Add(four, [0, 1, 2, 0, 2, 3], texture, material);
    }

    /// <summary>Adds triangles: vertices, and three indices for each.</summary>
    public void Add(ReadOnlySpan<QuadVertex> with, ReadOnlySpan<int> triangles, Texture? texture = null, Material? material = null)
    {
        if (triangles.Length == 0) return;
        while (vertexCount + with.Length > vertices.Length) Array.Resize(ref vertices, vertices.Length * 2);
        while (indexCount + triangles.Length > indices.Length) Array.Resize(ref indices, indices.Length * 2);
        with.CopyTo(vertices.AsSpan(vertexCount));
        if (runCount == 0 || !Joins(runs[runCount - 1], texture, material))
        {
            if (runCount == runs.Length) Array.Resize(ref runs, runCount * 2);
            runs[runCount++] = new Run { Texture = texture, Material = material, Clip = clip, Start = indexCount };
        }
        foreach (var corner in triangles) indices[indexCount++] = corner + vertexCount;
        runs[runCount - 1].Count += triangles.Length;
        vertexCount += with.Length;
        stale = true;
    }

    /// <summary>The number of draw calls that the batch needs.</summary>
    public int Runs => runCount;

    bool Joins(in Run run, Texture? texture, Material? material) =>
        ReferenceEquals(run.Texture, texture) && ReferenceEquals(run.Material, material) && run.Clip == clip;

    internal unsafe void Draw(GL gl, in Matrix4x4 toPicture, Material plain)
    {
        if (runCount == 0) return;
        Send(gl);
        store.Bind(gl);
        for (var i = 0; i < runCount; i++)
        {
            ref readonly var run = ref runs[i];
            var material = run.Material != null ? run.Material : plain;
            if (material.Program(Variant.Plain) is not { } program) continue;
            DrawState.Use(gl, program, material, depthOnly: false);
            if (run.Texture != null) run.Texture.KeepsMips = true;
            One.SetTexture(MainTexture, run.Texture);
            program.Apply(gl, run.Texture != null ? One : null, null, material.Values);
            DrawState.SetMatrix(gl, program.World, Matrix * toPicture);
            if (program.Clip >= 0) gl.Uniform4(program.Clip, run.Clip.X, run.Clip.Y, run.Clip.Z, run.Clip.W);
            gl.DrawElements(PrimitiveType.Triangles, (uint)run.Count, DrawElementsType.UnsignedInt, (void*)(run.Start * sizeof(int)));
            DrawList.Calls++;
        }
        One.Clear();
    }

    unsafe void Send(GL gl)
    {
        if (store.Open(gl))
        {
            VertexLayout(gl);
            Gpu.Watch(this, store);
            stale = true;
        }
        if (!stale) return;
        stale = false;
        gl.BufferData<QuadVertex>(BufferTargetARB.ArrayBuffer, vertices.AsSpan(0, vertexCount), BufferUsageARB.DynamicDraw);
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, indices.AsSpan(0, indexCount), BufferUsageARB.DynamicDraw);
    }

    /// <summary>Sets the vertex layout of the bound vertex array for the bound buffer.</summary>
    internal static unsafe void VertexLayout(GL gl)
    {
        var size = (uint)sizeof(QuadVertex);
        gl.EnableVertexAttribArray(0);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, size, null);
        gl.EnableVertexAttribArray(3);
        gl.VertexAttribPointer(3, 2, VertexAttribPointerType.Float, false, size, (void*)12);
        gl.EnableVertexAttribArray(4);
        gl.VertexAttribPointer(4, 4, VertexAttribPointerType.Float, false, size, (void*)20);
    }

    /// <summary>Frees the graphics memory; the batch can be used again.</summary>
    public void Free()
    {
        Visible = false;
        store.Free();
    }

    internal static void Reset() => Shown.Clear();
}
