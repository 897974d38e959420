using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>A framebuffer with its colour texture; without a colour format it holds only depths.</summary>
sealed class Surface(InternalFormat? format)
{
    /// <summary>The colour format. Changing it drops the content.</summary>
    public InternalFormat? Format
    {
        get => format;
        set
        {
            if (format != value) Free();
            format = value;
        }
    }

    readonly GpuName frame = new(GpuKind.Framebuffer), colour = new(GpuKind.Texture);
    int width, height;

    public uint Colour => colour.Name;
    public uint Frame => frame.Name;

    /// <summary>
    /// Binds the surface for drawing at a size. A change of size drops the content. The depths may belong to another surface.
    /// </summary>
    public unsafe void Bind(GL gl, int toWidth, int toHeight, DepthMap? depth)
    {
        if (toWidth != width || toHeight != height) Free();
        var fresh = frame.Make();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame.Name);
        if (fresh)
        {
            (width, height) = (toWidth, toHeight);
            if (format is { } kind)
            {
                colour.Make();
                gl.BindTexture(TextureTarget.Texture2D, colour.Name);
                gl.TexImage2D(TextureTarget.Texture2D, 0, kind, (uint)width, (uint)height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
                Texture.Filter(gl, TextureTarget.Texture2D, false, true, Wrap.Clamp);
                gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, colour.Name, 0);
            }
            else
            {
                gl.DrawBuffer(DrawBufferMode.None);
                gl.ReadBuffer(ReadBufferMode.None);
            }
        }
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, depth?.Ready(gl, width, height) ?? 0, 0);
        gl.Viewport(0, 0, (uint)width, (uint)height);
    }

    public void Free()
    {
        frame.Free();
        colour.Free();
    }
}

/// <summary>A depth texture that shaders can read.</summary>
/// <param name="compare">Reading gives the share of points that lie behind a given depth, as shadows need it.</param>
sealed class DepthMap(bool compare)
{
    readonly GpuName texture = new(GpuKind.Texture);
    int width, height;

    public uint Name => texture.Name;

    public unsafe uint Ready(GL gl, int toWidth, int toHeight)
    {
        if (width != toWidth || height != toHeight) Free();
        if (!texture.Make()) return Name;
        (width, height) = (toWidth, toHeight);
        gl.BindTexture(TextureTarget.Texture2D, Name);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)width, (uint)height, 0, PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        Texture.Filter(gl, TextureTarget.Texture2D, false, compare, Wrap.Clamp);
        if (!compare) return Name;
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareFunc, (int)GLEnum.Lequal);
        return Name;
    }

    public void Free() => texture.Free();
}
