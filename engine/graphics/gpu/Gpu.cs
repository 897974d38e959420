using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>The OpenGL context, which is created with the window and used by its thread only; it also frees graphics memory.</summary>
static class Gpu
{
    static readonly Queue<(GpuKind, uint)> AwaitingDeletion = new();
    static readonly List<(WeakReference<object> Owner, IGpuOwned Held)> Watched = [];

    static GL? gl;
    static int thread, next, freed;
    static bool sweepAll;

    /// <summary>The functions of the context; null on other threads, and when nothing can draw.</summary>
    public static GL? Gl => gl is not null && Environment.CurrentManagedThreadId == thread ? gl : null;

    /// <summary>The number of the context within this process. Objects of earlier contexts are gone.</summary>
    [field: KeptOnReset("numbers of contexts are never used twice")]
    public static int Generation { get; private set; }

    /// <summary>The number of graphics objects ever made. In steady play it must not grow.</summary>
    public static int Made { get; private set; }

    /// <summary>The number of graphics objects that exist now.</summary>
    public static int Count => Made - freed;

    /// <summary>The names that the driver gives the chip and its maker.</summary>
    public static string Chip { get; private set; } = "";
    public static string ChipMaker { get; private set; } = "";

    /// <summary>The highest anisotropic filtering; 1 when there is none.</summary>
    public static float MostAnisotropy { get; private set; }

    /// <summary>The most samples that a pixel can have.</summary>
    public static int MostSamples { get; private set; }

    public static void Open(GL functions)
    {
        gl = functions;
        thread = Environment.CurrentManagedThreadId;
        Generation++;
        MostAnisotropy = gl.IsExtensionPresent("GL_EXT_texture_filter_anisotropic") ? Math.Min(gl.GetFloat((GetPName)GLEnum.MaxTextureMaxAnisotropy), 8) : 1;
        MostSamples = gl.GetInteger(GLEnum.MaxSamples);
        (Chip, ChipMaker) = (gl.GetStringS(StringName.Renderer) ?? "", gl.GetStringS(StringName.Vendor) ?? "");
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        gl.FrontFace(FrontFaceDirection.CW);
        // The values for meshes without normals or colours.
        gl.VertexAttrib3(1, 0f, 1f, 0f);
        gl.VertexAttrib4(4, 1f, 1f, 1f, 1f);
    }

    public static uint Make(GpuKind kind)
    {
        Made++;
        return kind switch
        {
            GpuKind.Buffer => gl!.GenBuffer(),
            GpuKind.VertexArray => gl!.GenVertexArray(),
            GpuKind.Texture => gl!.GenTexture(),
            GpuKind.Framebuffer => gl!.GenFramebuffer(),
            GpuKind.Renderbuffer => gl!.GenRenderbuffer(),
            _ => gl!.CreateProgram(),
        };
    }

    /// <summary>Frees an object at the next frame. Callable from any thread, although only the context's own may delete it.</summary>
    public static void Free(GpuKind kind, uint name)
    {
        lock (AwaitingDeletion) AwaitingDeletion.Enqueue((kind, name));
    }

    /// <summary>Frees what an object holds once it is destroyed or collected, or its scene has gone.</summary>
    public static void Watch(object owner, IGpuOwned held)
    {
        if (owner is Asset { Owner.Ended: true } orphan) orphan.Owner = Scenes.ActiveOwner;
        Watched.Add((new WeakReference<object>(owner), held));
    }

    /// <summary>Makes the next sweep check all owners, because many have gone at once.</summary>
    public static void SweepAllSoon() => sweepAll = true;

    /// <summary>Frees what is due. Otherwise only a few owners are checked in each frame.</summary>
    public static void Sweep()
    {
        if (Gl is not { } gl) return;
        for (var i = sweepAll ? Watched.Count - 1 : -1; i >= 0; i--) FreeIfGone(i);
        sweepAll = false;
        for (var i = 0; i < 8 && Watched.Count > 0; i++) FreeIfGone(next = (next + 1) % Watched.Count);
        lock (AwaitingDeletion)
        {
            while (AwaitingDeletion.TryDequeue(out var doomed))
            {
                freed++;
                var (kind, name) = doomed;
                switch (kind)
                {
                    case GpuKind.Buffer: gl.DeleteBuffer(name); break;
                    case GpuKind.VertexArray: gl.DeleteVertexArray(name); break;
                    case GpuKind.Texture: gl.DeleteTexture(name); break;
                    case GpuKind.Framebuffer: gl.DeleteFramebuffer(name); break;
                    case GpuKind.Renderbuffer: gl.DeleteRenderbuffer(name); break;
                    default: gl.DeleteProgram(name); break;
                }
            }
        }
    }

    static void FreeIfGone(int index)
    {
        var (owner, held) = Watched[index];
        if (owner.TryGetTarget(out var alive) && EngineObject.Exists(alive) && alive is not Asset { Owner.Ended: true }) return;
        held.Free();
        Watched[index] = Watched[^1];
        Watched.RemoveAt(Watched.Count - 1);
    }

    internal static void Reset()
    {
        lock (AwaitingDeletion) AwaitingDeletion.Clear();
        Watched.Clear();
        gl = null;
        sweepAll = false;
        thread = next = Made = freed = 0;
        MostAnisotropy = MostSamples = 0;
        Chip = ChipMaker = "";
    }
}

enum GpuKind { Buffer, VertexArray, Texture, Framebuffer, Renderbuffer, Program }

/// <summary>Something that holds graphics memory.</summary>
interface IGpuOwned
{
    /// <summary>Frees the memory. It is allocated again when it is needed again.</summary>
    void Free();
}

/// <summary>An OpenGL object, created when it is first needed. It ends with its context.</summary>
sealed class GpuName(GpuKind kind) : IGpuOwned
{
    uint name;
    int generation;

    /// <summary>The object's OpenGL name; 0 while it does not exist.</summary>
    public uint Name => generation == Gpu.Generation ? name : 0;

    /// <summary>Creates the object if it is missing; true when it was.</summary>
    public bool Make()
    {
        if (Name != 0) return false;
        name = Gpu.Make(kind);
        generation = Gpu.Generation;
        return true;
    }

    public void Free()
    {
        if (Name != 0) Gpu.Free(kind, name);
        name = 0;
    }
}

/// <summary>A vertex array with its vertex and index buffers.</summary>
sealed class GpuVertices : IGpuOwned
{
    readonly GpuName array = new(GpuKind.VertexArray), vertices = new(GpuKind.Buffer), indices = new(GpuKind.Buffer);

    /// <summary>Binds the buffers for uploading. True when they are new and have no vertex layout yet.</summary>
    public bool Open(GL gl)
    {
        var fresh = array.Make() | vertices.Make() | indices.Make();
        gl.BindVertexArray(array.Name);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertices.Name);
        if (fresh) gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices.Name);
        return fresh;
    }

    /// <summary>Binds the buffers for drawing.</summary>
    public void Bind(GL gl) => gl.BindVertexArray(array.Name);

    public void Free()
    {
        array.Free();
        vertices.Free();
        indices.Free();
    }
}
