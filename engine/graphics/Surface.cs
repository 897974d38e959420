/*
 * Holds textures that are drawn into and later read by shaders. A Surface owns a framebuffer and
 * perhaps a colour texture, while a DepthMap owns a depth texture that several surfaces may share.
 * Both are built on demand, in Bind and Ready, and rebuilt when the size or Gpu.Generation
 * changes, so names should be fetched after that call and not kept.
 */
using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>A picture that can be drawn into: colour, depth, or both.</summary>
sealed class Surface(InternalFormat? colourFormat)
{
    uint frame, colour;
    int generation;

    public int Width { get; private set; }
    public int Height { get; private set; }

    public uint Colour => colour;
    public uint Frame => frame;

    /// <summary>Makes the surface ready for drawing at a size; what it held is lost when the size changes. The depth may belong to others.</summary>
    public unsafe void Bind(GL gl, int width, int height, DepthMap? depth)
    {
        var fresh = generation != Gpu.Generation;
        if (fresh || width != Width || height != Height)
        {
            Free();
            frame = Gpu.Make(Gpu.Thing.Framebuffer);
            generation = Gpu.Generation;
            (Width, Height) = (width, height);
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
            if (colourFormat is { } format)
            {
                colour = Gpu.Make(Gpu.Thing.Texture);
                gl.BindTexture(TextureTarget.Texture2D, colour);
                // Null reserves memory without filling it, so the contents are undefined until
                // cleared or drawn.
                gl.TexImage2D(TextureTarget.Texture2D, 0, format, (uint)width, (uint)height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
                Texture.Filter(gl, TextureTarget.Texture2D, false, true, Wrap.Clamp);
                gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, colour, 0);
            }
            else
            {
                // Without a colour texture, the framebuffer must be told that there is no colour
                // to write or read; it remembers this, so once is enough.
                gl.DrawBuffer(DrawBufferMode.None);
                gl.ReadBuffer(ReadBufferMode.None);
            }
        }
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        // Attached at every call, because Ready may have made a new texture and the caller may
        // pass another map; null detaches with name 0.
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, depth?.Ready(gl, width, height) ?? 0, 0);
        gl.Viewport(0, 0, (uint)width, (uint)height);
    }

    /// <summary>
    /// The depth map is left alone, as it may serve other surfaces.
    /// </summary>
    public void Free()
    {
        Gpu.Free(Gpu.Thing.Framebuffer, ref frame, generation);
        Gpu.Free(Gpu.Thing.Texture, ref colour, generation);
    }
}

/// <summary>Depths that shaders can read.</summary>
/// <param name="compare">Reading gives the share of points that lie behind a given depth: for shadows.</param>
sealed class DepthMap(bool compare)
{
    uint name;
    int generation, width, height;

    /// <summary>
    /// A name from another generation is not valid in this one, so 0, which is no texture, is given
    /// instead.
    /// </summary>
    public uint Name => generation == Gpu.Generation ? name : 0;

    public unsafe uint Ready(GL gl, int toWidth, int toHeight)
    {
        if (generation == Gpu.Generation && width == toWidth && height == toHeight) return name;
        Free();
        name = Gpu.Make(Gpu.Thing.Texture);
        generation = Gpu.Generation;
        (width, height) = (toWidth, toHeight);
        gl.BindTexture(TextureTarget.Texture2D, name);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)width, (uint)height, 0, PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        Texture.Filter(gl, TextureTarget.Texture2D, false, compare, Wrap.Clamp);
        if (!compare) return name;
        // A shader passes a depth and gets 1 where it is at most the stored one: with 0.4 stored,
        // 0.3 gives 1 and 0.5 gives 0.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareFunc, (int)GLEnum.Lequal);
        return name;
    }

    public void Free() => Gpu.Free(Gpu.Thing.Texture, ref name, generation);
}
