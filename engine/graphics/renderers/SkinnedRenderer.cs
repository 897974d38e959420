using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>Draws a skinned mesh, which bends with its bones. These may be anywhere in the scene.</summary>
public sealed class SkinnedRenderer : Renderer
{
    /// <summary>The most bones that a mesh can have.</summary>
    public const int MostBones = 128;

    readonly Vector4[] rows = new Vector4[MostBones * 3];
    readonly GpuName buffer = new(GpuKind.Buffer);
    long sentIn = -1, boxOf = -1;
    Bounds box;

    [Authored] float[] blends = [];
    bool reshaped;
    GpuMesh? shape;
    Mesh? shapeOf, reachOf;
    float[] reaches = [];

    /// <summary>The poses of the bones that move any vertex, from when the bounds were last computed.</summary>
    Matrix4x4[] poses = [];

    Vector3[] positions = [], normals = [];

    public SkinnedRenderer() => ShadesGround = true;

    public Mesh? Mesh { get; set; }

    /// <summary>The bones in the order of the mesh's bind poses; a missing one counts as the renderer itself.</summary>
    public Transform[] Bones { get; set; } = [];

    /// <summary>The weight of one of the mesh's blend shapes, from 0 to 100; 0 for one that it does not have.</summary>
    public float GetBlend(int index) => index >= 0 && index < blends.Length ? blends[index] : 0;

    public void SetBlend(int index, float weight)
    {
        if (Mesh == null || index < 0 || index >= Mesh.BlendShapes.Length || GetBlend(index) == weight) return;
        if (index >= blends.Length) Array.Resize(ref blends, Mesh.BlendShapes.Length);
        blends[index] = weight;
        reshaped = true;
    }

    public override Bounds Bounds
    {
        get
        {
            if (Mesh == null) return new Bounds(Transform.DrawnPosition, Vector3.Zero);
            if (!Bends) return Around(Mesh.Bounds, Transform.DrawnMatrix);
            if (reachOf != Mesh || reaches.Length != Mesh.BindPoses.Length) Measure(Mesh);
            Vector3 least = new(float.MaxValue), most = new(float.MinValue);
            for (var i = 0; i < reaches.Length; i++)
            {
                if (reaches[i] == 0) continue;
                ref var pose = ref poses[i];
                pose = Pose(i);
                var reach = new Vector3(reaches[i] * MathF.Sqrt(Math.Max(pose.M11 * pose.M11 + pose.M12 * pose.M12 + pose.M13 * pose.M13,
                    Math.Max(pose.M21 * pose.M21 + pose.M22 * pose.M22 + pose.M23 * pose.M23, pose.M31 * pose.M31 + pose.M32 * pose.M32 + pose.M33 * pose.M33))));
                least = Vector3.Min(least, pose.Translation - reach);
                most = Vector3.Max(most, pose.Translation + reach);
            }
            return Bounds.Between(least, most);
        }
    }

    /// <summary>
    /// Writes the present pose into a mesh, blend shapes and scale included, in the space of the renderer's position and rotation.
    /// </summary>
    public void Bake(Mesh into)
    {
        if (Mesh == null) return;
        var present = new Matrix4x4[Mesh.BindPoses.Length];
        for (var i = 0; i < present.Length; i++) present[i] = Pose(i);
        var own = Matrix4x4.CreateFromQuaternion(Transform.DrawnRotation);
        own.Translation = Transform.DrawnPosition;
        Matrix4x4.Invert(own, out var toOwn);
        MeshBaker.Bake(Mesh, present, blends, toOwn, into);
        if (Bends) return;
        var scaled = Transform.DrawnMatrix * toOwn;
        for (var i = 0; i < into.Positions.Length; i++) into.Positions[i] = Vector3.Transform(into.Positions[i], scaled);
        into.RecalculateBounds();
    }

    /// <summary>Whether the mesh has bones; it may have only blend shapes.</summary>
    internal bool Bends => Mesh!.Weights.Length > 0 && Mesh.BindPoses.Length > 0;

    internal override void Collect(DrawList into)
    {
        if (Mesh == null || Gpu.Gl is not { } gl) return;
        var drawn = Mesh.BlendShapes.Length > 0 && Shape(gl) is { } own ? own : GpuMesh.Of(gl, Mesh, InShadowMaps);
        if (drawn is null) return;
        // All cameras of a drawing show the same pose.
        if (boxOf != Painter.Drawing) (box, boxOf) = (Bounds, Painter.Drawing);
        into.Add(this, drawn, Transform.DrawnMatrix, box);
    }

    /// <summary>Uploads the poses of the bones, once a drawing, and binds them.</summary>
    internal void BindBones(GL gl)
    {
        if (buffer.Make()) sentIn = -1;
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 2, buffer.Name);
        if (sentIn == Painter.Drawing) return;
        sentIn = Painter.Drawing;
        for (var i = 0; i < Math.Min(Mesh!.BindPoses.Length, MostBones); i++)
        {
            var pose = Mesh.BindPoses[i] * poses[i];
            rows[i * 3] = new Vector4(pose.M11, pose.M21, pose.M31, pose.M41);
            rows[i * 3 + 1] = new Vector4(pose.M12, pose.M22, pose.M32, pose.M42);
            rows[i * 3 + 2] = new Vector4(pose.M13, pose.M23, pose.M33, pose.M43);
        }
        gl.BufferData<Vector4>(BufferTargetARB.UniformBuffer, rows, BufferUsageARB.StreamDraw);
    }

    protected override void OnDestroyed()
    {
        buffer.Free();
        shape?.Free();
    }

    /// <summary>Measures how far each bone's vertices lie from it.</summary>
    void Measure(Mesh mesh)
    {
        reachOf = mesh;
        reaches = new float[mesh.BindPoses.Length];
        poses = new Matrix4x4[mesh.BindPoses.Length];
        for (var i = 0; i < mesh.Weights.Length; i++)
        {
            var weight = mesh.Weights[i];
            Reach(weight.Bone0, weight.Weight0);
            Reach(weight.Bone1, weight.Weight1);
            Reach(weight.Bone2, weight.Weight2);
            Reach(weight.Bone3, weight.Weight3);

            void Reach(int bone, float share)
            {
                if (share > 0 && (uint)bone < (uint)reaches.Length)
                    reaches[bone] = Math.Max(reaches[bone], Vector3.Transform(mesh.Positions[i], mesh.BindPoses[bone]).Length());
            }
        }
    }

    Matrix4x4 Pose(int bone) => (bone < Bones.Length && Bones[bone] != null ? Bones[bone] : Transform).DrawnMatrix;

    /// <summary>
    /// The mesh with its blend shapes applied, uploaded only when their weights have changed. Null until one is switched on.
    /// </summary>
    GpuMesh? Shape(GL gl)
    {
        if (shape is null && !reshaped) return null;
        if (shapeOf != Mesh)
        {
            shape?.Free();
            shape = new GpuMesh();
            shapeOf = Mesh;
            reshaped = true;
        }
        if (!reshaped && shape!.Current(Mesh!)) return shape;
        reshaped = false;
        if (positions.Length != Mesh!.Positions.Length) positions = new Vector3[Mesh.Positions.Length];
        if (normals.Length != Mesh.Normals.Length) normals = new Vector3[Mesh.Normals.Length];
        MeshBaker.Blend(Mesh, blends, positions, normals);
        shape!.Reshape(gl, Mesh, positions, normals);
        return shape;
    }
}
