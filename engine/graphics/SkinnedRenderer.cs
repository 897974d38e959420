using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>Draws a mesh that bends with its bones, which may lie anywhere in the scene.</summary>
public sealed class SkinnedRenderer : Renderer
{
    /// <summary>How many bones a mesh may have.</summary>
    public const int MostBones = 128;

    readonly Vector4[] rows = new Vector4[MostBones * 3];
    uint buffer;
    int generation;
    long sentIn = -1;

    public SkinnedRenderer() => ShadesGround = true;

    public Mesh? Mesh { get; set; }

    /// <summary>The bones in the order of the mesh's bind poses.</summary>
    public Transform[] Bones { get; set; } = [];

    public override Bounds Bounds
    {
        get
        {
            if (Mesh == null) return new Bounds(Transform.DrawnPosition, Vector3.Zero);
            Vector3 least = new(float.MaxValue), most = new(float.MinValue);
            foreach (var bone in Bones)
            {
                if (bone == null) continue;
                var at = bone.DrawnPosition;
                least = Vector3.Min(least, at);
                most = Vector3.Max(most, at);
            }
            if (least.X > most.X) return Around(Mesh.Bounds, Transform.DrawnMatrix);
            // No point lies further from its bone than half the mesh at rest.
            var reach = new Vector3(Mesh.Bounds.Extents.Length() * 0.5f);
            return new Bounds((least + most) / 2, (most - least) / 2 + reach);
        }
    }

    internal override void Collect(DrawList into)
    {
        if (Mesh != null) into.Add(this, Mesh, Transform.DrawnMatrix);
    }

    /// <summary>Sends the bones' poses, once a frame, and binds them.</summary>
    internal void BindBones(GL gl)
    {
        if (generation != Gpu.Generation)
        {
            buffer = Gpu.Make(Gpu.Thing.Buffer);
            generation = Gpu.Generation;
            sentIn = -1;
        }
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 2, buffer);
        if (sentIn == Clock.Frame) return;
        sentIn = Clock.Frame;
        var count = Math.Min(Mesh!.BindPoses.Length, MostBones);
        for (var i = 0; i < count; i++)
        {
            var pose = Mesh.BindPoses[i] * (i < Bones.Length && Bones[i] != null ? Bones[i].DrawnMatrix : Transform.DrawnMatrix);
            rows[i * 3] = new Vector4(pose.M11, pose.M21, pose.M31, pose.M41);
            rows[i * 3 + 1] = new Vector4(pose.M12, pose.M22, pose.M32, pose.M42);
            rows[i * 3 + 2] = new Vector4(pose.M13, pose.M23, pose.M33, pose.M43);
        }
        gl.BufferData<Vector4>(BufferTargetARB.UniformBuffer, rows, BufferUsageARB.StreamDraw);
    }

    protected override void OnDestroyed() => Gpu.Free(Gpu.Thing.Buffer, ref buffer, generation);
}
