using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>The drawing context: made with the window, used by its thread only.</summary>
static class Gpu
{
    static readonly Queue<(GpuKind, uint)> Doomed = new();
    static readonly List<(WeakReference<object> Owner, IGpuOwned Held)> Watched = [];

    static GL? gl;
    static int thread, next, freed;
    static bool sweepAll;

    /// <summary>The functions of the context, or null when nothing can draw here.</summary>
    public static GL? Gl => gl is not null && Environment.CurrentManagedThreadId == thread ? gl : null;

    /// <summary>Counts the contexts of this process: what was made in an earlier one is gone.</summary>
    [field: KeptOnReset("numbers of contexts are never used twice")]
    public static int Generation { get; private set; }

    /// <summary>How many graphics objects were ever made here. In steady motion there must be no new ones.</summary>
    public static int Made { get; private set; }

    /// <summary>How many of them there still are.</summary>
    public static int Count => Made - freed;

    /// <summary>The names that the driver gives the chip and its maker.</summary>
    public static string Chip { get; private set; } = "";
    public static string ChipMaker { get; private set; } = "";

    /// <summary>How strongly textures can be kept sharp from the side; 1 when they cannot.</summary>
    public static float MostAnisotropy { get; private set; }

    /// <summary>How many samples a pixel may have.</summary>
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
        // Meshes without normals or colours get these.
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

    /// <summary>Frees an object at the next frame; from any thread, since only the context's own may do it.</summary>
    public static void Free(GpuKind kind, uint name)
    {
        lock (Doomed) Doomed.Enqueue((kind, name));
    }

    /// <summary>Frees what an object holds once it is destroyed or collected, or its scene has gone.</summary>
    public static void Watch(object owner, IGpuOwned held)
    {
        if (owner is Asset { Owner.Ended: true } orphan) orphan.Owner = Scenes.ActiveOwner;
        Watched.Add((new WeakReference<object>(owner), held));
    }

    /// <summary>The next sweep looks at all owners, since many have gone at once.</summary>
    public static void SweepAllSoon() => sweepAll = true;

    /// <summary>Frees what is due; looks at a few owners a frame.</summary>
    public static void Sweep()
    {
        if (Gl is not { } gl) return;
        for (var i = sweepAll ? Watched.Count - 1 : -1; i >= 0; i--) FreeIfGone(i);
        sweepAll = false;
        for (var i = 0; i < 8 && Watched.Count > 0; i++) FreeIfGone(next = (next + 1) % Watched.Count);
        lock (Doomed)
        {
            while (Doomed.TryDequeue(out var doomed))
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
        lock (Doomed) Doomed.Clear();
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
    /// <summary>Gives the memory back; what is needed again is made again.</summary>
    void Free();
}

/// <summary>One graphics object, made when it is needed. It ends with its context.</summary>
sealed class GpuName(GpuKind kind) : IGpuOwned
{
    uint name;
    int generation;

    /// <summary>The object's name, 0 while there is none.</summary>
    public uint Name => generation == Gpu.Generation ? name : 0;

    /// <summary>Creates the object if it is missing; true when it did.</summary>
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
    readonly GpuName array = new(GpuKind.VertexArray), corners = new(GpuKind.Buffer), indices = new(GpuKind.Buffer);

    /// <summary>Binds all three for sending. True when they are new and the vertex layout has not been set yet.</summary>
    public bool Open(GL gl)
    {
        var fresh = array.Make() | corners.Make() | indices.Make();
        gl.BindVertexArray(array.Name);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners.Name);
        if (fresh) gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices.Name);
        return fresh;
    }

    /// <summary>Binds them for drawing.</summary>
    public void Bind(GL gl) => gl.BindVertexArray(array.Name);

    public void Free()
    {
        array.Free();
        corners.Free();
        indices.Free();
    }
}
