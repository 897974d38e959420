using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>The drawing context: made with the window, used by its thread only.</summary>
static class Gpu
{
    public enum Thing { Buffer, VertexArray, Texture, Framebuffer, Renderbuffer, Program }

    [KeptOnReset("the list is emptied")] static readonly Queue<(Thing, uint)> Doomed = new();

    static GL? gl;
    static int thread;

    /// <summary>The functions of the context, or none when nothing can draw here.</summary>
    public static GL? Gl => gl is not null && Environment.CurrentManagedThreadId == thread ? gl : null;

    /// <summary>Counts the contexts of this process: what was uploaded to an earlier one is gone.</summary>
    [field: KeptOnReset("numbers of contexts are never used twice")]
    public static int Generation { get; private set; }

    /// <summary>How many graphics objects there are.</summary>
    public static int Count { get; private set; }

    /// <summary>How strongly textures can be kept sharp from the side; 1 when they cannot.</summary>
    public static float MostAnisotropy { get; private set; }

    public static void Open(GL functions)
    {
        gl = functions;
        thread = Environment.CurrentManagedThreadId;
        Generation++;
        MostAnisotropy = gl.IsExtensionPresent("GL_EXT_texture_filter_anisotropic") ? Math.Min(gl.GetFloat((GetPName)GLEnum.MaxTextureMaxAnisotropy), 8) : 1;
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        gl.FrontFace(FrontFaceDirection.CW);
    }

    public static uint Make(Thing thing)
    {
        Count++;
        return thing switch
        {
            Thing.Buffer => gl!.GenBuffer(),
            Thing.VertexArray => gl!.GenVertexArray(),
            Thing.Texture => gl!.GenTexture(),
            Thing.Framebuffer => gl!.GenFramebuffer(),
            Thing.Renderbuffer => gl!.GenRenderbuffer(),
            _ => gl!.CreateProgram(),
        };
    }

    /// <summary>Frees a graphics object at the next frame, from any thread.</summary>
    public static void Free(Thing thing, ref uint name, int generation)
    {
        if (name == 0) return;
        if (generation == Generation)
            lock (Doomed) Doomed.Enqueue((thing, name));
        name = 0;
    }

    public static void Sweep()
    {
        if (Gl is not { } gl) return;
        lock (Doomed)
        {
            while (Doomed.TryDequeue(out var doomed))
            {
                Count--;
                switch (doomed.Item1)
                {
                    case Thing.Buffer: gl.DeleteBuffer(doomed.Item2); break;
                    case Thing.VertexArray: gl.DeleteVertexArray(doomed.Item2); break;
                    case Thing.Texture: gl.DeleteTexture(doomed.Item2); break;
                    case Thing.Framebuffer: gl.DeleteFramebuffer(doomed.Item2); break;
                    case Thing.Renderbuffer: gl.DeleteRenderbuffer(doomed.Item2); break;
                    default: gl.DeleteProgram(doomed.Item2); break;
                }
            }
        }
    }

    internal static void Reset()
    {
        lock (Doomed) Doomed.Clear();
        gl = null;
        thread = 0;
        Count = 0;
        MostAnisotropy = 0;
    }
}
