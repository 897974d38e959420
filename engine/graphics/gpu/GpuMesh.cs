/*
 * Keeps one copy of each mesh in graphics memory and draws from it. Of finds the copy in a weak
 * table and calls Send when the mesh's version or the graphics generation has moved on, or when
 * shadow shapes are wanted and absent. Send checks the mesh with Fault, then writes the vertex
 * arrays as consecutive blocks in one buffer and the index lists of parts, shadow shapes and far
 * version in another. Bind must come before Draw or DrawShape, which look up byte ranges in that
 * index buffer. Reshape overwrites the first two vertex blocks only.
 */
using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>A mesh's copy in graphics memory, uploaded again when the mesh has changed.</summary>
sealed class GpuMesh : Geometry, IGpuOwned
{
    /// <summary>
    /// The table holds its keys weakly, so an entry does not keep its mesh alive.
    /// </summary>
    [KeptOnReset("copies end with their context")] static readonly ConditionalWeakTable<Mesh, GpuMesh> Known = [];

    readonly GpuVertices store = new();
    int generation, version = -1;
    (nint Offset, uint Count)[] parts = [], shapes = [], fars = [];
    float farError;
    DrawElementsType indexType;

    /// <summary>The up-to-date copy of a mesh; null when the mesh cannot be drawn, which is logged once for each change.</summary>
    /// <param name="shades">Whether it will be drawn into shadow maps.</param>
    public static GpuMesh? Of(GL gl, Mesh mesh, bool shades = false)
    {
        if (!Known.TryGetValue(mesh, out var copy)) Known.Add(mesh, copy = new GpuMesh());
        // A copy first sent without shadow shapes is sent again in full once they are wanted. The
        // test for parts keeps a mesh that failed its check from being sent and logged again on
        // each call.
        if (!copy.Current(mesh) || (shades && copy.shapes.Length == 0 && copy.parts.Length > 0))
        {
            // This must precede Send, which sets generation and so would hide that the copy is new
            // to this context.
            if (copy.generation != Gpu.Generation) Gpu.Watch(mesh, copy);
            copy.Send(gl, mesh, shades);
        }
        return copy.parts.Length > 0 ? copy : null;
    }

    /// <summary>Whether the copy is up to date.</summary>
    public bool Current(Mesh mesh) => version == mesh.Version && generation == Gpu.Generation;

    /// <summary>Uploads positions and normals that differ from the mesh's own.</summary>
    public void Reshape(GL gl, Mesh mesh, ReadOnlySpan<Vector3> positions, ReadOnlySpan<Vector3> normals)
    {
        // The version stays as it is, so the new shape lasts until the mesh itself changes or is
        // sent again.
        if (!Current(mesh)) Send(gl, mesh, shades: true);
        if (parts.Length == 0) return;
        store.Open(gl);
        gl.BufferSubData(BufferTargetARB.ArrayBuffer, 0, positions);
        // Normals lie directly behind the positions, at 12 bytes a vertex: with 100 vertices they
        // begin at byte 1200. Both spans must be as long as the mesh's own arrays, or they run
        // into a neighbouring block.
        gl.BufferSubData(BufferTargetARB.ArrayBuffer, positions.Length * 12, normals);
    }

    internal override int Parts => parts.Length;
    internal override float FarError => farError;

    internal override void Bind(GL gl) => store.Bind(gl);

    /// <summary>
    /// The far ranges exist only for a mesh that has a Far version; without one the array is empty
    /// and the lookup throws.
    /// </summary>
    internal override void Draw(GL gl, int? part, bool far) => Draw(gl, far ? fars : parts, part);
    /// <summary>
    /// Needs a copy sent with shades, since the shapes are empty otherwise.
    /// </summary>
    internal override void DrawShape(GL gl, int? part) => Draw(gl, shapes, part);

    unsafe void Draw(GL gl, (nint Offset, uint Count)[] from, int? part)
    {
        // Without a part, one call draws them all: ranges of 6, 12 and 3 indices become 21 indices
        // from the first offset.
        var (offset, count) = from[part ?? 0];
        // The parts lie one behind the other in the index buffer.
        if (part is null)
            for (var i = 1; i < from.Length; i++) count += from[i].Count;
        if (count > 0) gl.DrawElements(PrimitiveType.Triangles, count, indexType, (void*)offset);
    }

    public void Free()
    {
        store.Free();
        // With a generation other than the current one, Of registers the copy anew and uploads it.
        generation = 0;
    }

    unsafe void Send(GL gl, Mesh mesh, bool shades)
    {
        // Noted before the check, so that a faulty mesh counts as current and is reported once,
        // not at each draw.
        version = mesh.Version;
        generation = Gpu.Generation;
        parts = [];
        shapes = [];
        if (Fault(mesh) is { } fault)
        {
            Log.Warning($"A mesh is not drawn: {fault}.", mesh);
            return;
        }
        var count = mesh.Positions.Length;
        if (count == 0) return;

        store.Open(gl);
        // Room for all arrays, present or not: 24 + 32 + 32 + 20 = 108 bytes a vertex, plus the
        // own points. Absent arrays take no space in the layout, so the end may stay unused.
        var size = count * (sizeof(Vector3) * 2 + sizeof(Vector4) * 2 + sizeof(Vector2) * 4 + sizeof(Packed)) + mesh.Own.Length * sizeof(OwnPoint);
        gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)size, null, BufferUsageARB.StaticDraw);
        nint offset = 0;
        // Positions and normals must stay first and second, because Reshape writes to these
        // places.
        Part<Vector3>(0, mesh.Positions, 3);
        Part<Vector3>(1, mesh.Normals, 3);
        Part<Vector4>(2, mesh.Tangents, 4);
        Part<Vector2>(3, mesh.Coordinates, 2);
        Part<Colour>(4, mesh.Colours, 4);
        Part<Vector2>(5, mesh.Coordinates2, 2);
        Part<Vector2>(8, mesh.Coordinates3, 2);
        Part<Vector2>(9, mesh.Coordinates4, 2);
        // An own point fills two places, 10 and 11, with four numbers each.
        Part<OwnPoint>(10, mesh.Own, 4, places: 2);
        // Comes last because it does not move the offset on. It fills places 6 and 7, which the
        // calls above leave out.
        Weights(mesh.Weights);

        var coarse = shades ? ShadowShape.Of(mesh) : [];
        // With 65535 vertices the highest index is 65534, which still fits into two bytes.
        var wide = count > 65535;
        indexType = wide ? DrawElementsType.UnsignedInt : DrawElementsType.UnsignedShort;
        var width = wide ? 4 : 2;
        // Must count just the lists that are uploaded below, as the buffer does not grow. Shadow
        // shapes that are the mesh's own parts are stored once and share their ranges.
        var total = Size(mesh.SubMeshes) + (ReferenceEquals(coarse, mesh.SubMeshes) ? 0 : Size(coarse)) + (mesh.Far is { } less ? Size(less.SubMeshes) : 0);
        gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(total * width), null, BufferUsageARB.StaticDraw);
        nint at = 0;
        // Each conversion moves the write position on, so the ranges of one list lie without gaps,
        // as Draw expects.
        parts = Array.ConvertAll(mesh.SubMeshes, Indices);
        shapes = ReferenceEquals(coarse, mesh.SubMeshes) ? parts : Array.ConvertAll(coarse, Indices);
        (fars, farError) = mesh.Far is { } far ? (Array.ConvertAll(far.SubMeshes, Indices), far.Error) : ([], 0);
        // The vertex array records index buffer and attribute changes while bound; unbinding keeps
        // later calls from altering this one.
        gl.BindVertexArray(0);

        static int Size(int[][] indices) => indices.Sum(static part => part.Length);

        (nint, uint) Indices(int[] part)
        {
            var offset = at;
            if (wide) gl.BufferSubData<int>(BufferTargetARB.ElementArrayBuffer, at, part);
            else gl.BufferSubData<ushort>(BufferTargetARB.ElementArrayBuffer, at, Array.ConvertAll(part, static index => (ushort)index));
            at += part.Length * width;
            return (offset, (uint)part.Length);
        }

        void Part<T>(uint place, T[] data, int numbers, int places = 1) where T : unmanaged
        {
            if (data.Length > 0) gl.BufferSubData<T>(BufferTargetARB.ArrayBuffer, offset, data);
            for (var i = 0; i < places; i++, place++)
            {
                if (data.Length == 0)
                {
                    // The vertex array remembers its attributes, so one enabled by an earlier
                    // upload must be switched off when its array has gone.
                    gl.DisableVertexAttribArray(place);
                    continue;
                }
                gl.EnableVertexAttribArray(place);
                // The stride is the whole element; for own points the second place begins 16 bytes
                // in.
                gl.VertexAttribPointer(place, numbers, VertexAttribPointerType.Float, false, (uint)sizeof(T), (void*)(offset + i * numbers * 4));
            }
            offset += data.Length * sizeof(T);
        }

        void Weights(BoneWeight[] weights)
        {
            if (weights.Length == 0)
            {
                gl.DisableVertexAttribArray(6);
                gl.DisableVertexAttribArray(7);
                return;
            }
            var packed = Array.ConvertAll(weights, static w => new Packed(w));
            gl.BufferSubData<Packed>(BufferTargetARB.ArrayBuffer, offset, packed);
            gl.EnableVertexAttribArray(6);
            // The integer form hands bone numbers to the shader as whole numbers, without
            // conversion to float.
            gl.VertexAttribIPointer(6, 4, VertexAttribIType.UnsignedByte, (uint)sizeof(Packed), (void*)offset);
            gl.EnableVertexAttribArray(7);
            gl.VertexAttribPointer(7, 4, VertexAttribPointerType.Float, false, (uint)sizeof(Packed), (void*)(offset + 4));
        }
    }

    static string? Fault(Mesh mesh)
    {
        var count = mesh.Positions.Length;
        if (!Fits(mesh.Normals) || !Fits(mesh.Tangents) || !Fits(mesh.Coordinates) || !Fits(mesh.Coordinates2) || !Fits(mesh.Coordinates3)
            || !Fits(mesh.Coordinates4) || !Fits(mesh.Colours) || !Fits(mesh.Weights) || !Fits(mesh.Own))
            return "its arrays differ in length";
        foreach (var part in mesh.SubMeshes)
        {
            if (part.Length % 3 != 0) return "its indices are no whole triangles";
            // As an unsigned number a negative index becomes huge (-1 is 4294967295), so one
            // comparison checks both ends.
            foreach (var index in part)
                if ((uint)index >= (uint)count) return $"index {index} is not among its {count} vertices";
        }
        // Without bind poses the limit is 1, so only bone 0 passes. The smallest number is tested
        // separately, because the maximum hides a negative one beside it.
        foreach (var weight in mesh.Weights)
            if ((uint)Math.Max(Math.Max(weight.Bone0, weight.Bone1), Math.Max(weight.Bone2, weight.Bone3))
                >= (uint)Math.Clamp(mesh.BindPoses.Length, 1, SkinnedRenderer.MostBones)
                || Math.Min(Math.Min(weight.Bone0, weight.Bone1), Math.Min(weight.Bone2, weight.Bone3)) < 0) return "a vertex is bound to a bone that it does not have";
        return null;

        bool Fits(Array array) => array.Length == 0 || array.Length == count;
    }

    /// <summary>
    /// The layout is fixed by the attribute pointers in Weights: four bone bytes, then four floats
    /// from byte 4.
    /// </summary>
    readonly struct Packed(BoneWeight weight)
    {
        public readonly byte Bone0 = (byte)weight.Bone0, Bone1 = (byte)weight.Bone1, Bone2 = (byte)weight.Bone2, Bone3 = (byte)weight.Bone3;
        public readonly Vector4 Weights = new(weight.Weight0, weight.Weight1, weight.Weight2, weight.Weight3);
    }
}
