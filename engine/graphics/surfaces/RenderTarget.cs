using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>A texture of linear light in half floats, for the passes of a <see cref="RenderFeature"/>.</summary>
public sealed class RenderTarget : Texture
{
    readonly GpuName colour = new(GpuKind.Texture), frame = new(GpuKind.Framebuffer);

    /// <param name="mips">Adds mipmap levels, which stay empty until they are drawn.</param>
    public RenderTarget(int width, int height, bool smooth = true, bool mips = false) : base(width, height, mips: mips) =>
        (Smooth, Owner) = (smooth, null);

    /// <summary>Copies the whole picture into a target, or into one of its mipmap levels, scaled to fit.</summary>
    public void CopyTo(RenderTarget other, int mip = 0)
    {
        if (Gpu.Gl is not { } gl) return;
        Open(gl);
        other.CopyFrom(gl, frame.Name, Width, Height, mip);
    }

    internal void CopyFrom(GL gl, uint source, int width, int height, int mip = 0)
    {
        var (toWidth, toHeight) = Open(gl, mip);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, source);
        gl.BlitFramebuffer(0, 0, width, height, 0, 0, toWidth, toHeight, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Linear);
        // A level that stays attached could not be read.
        if (mip > 0) Open(gl);
    }

    /// <summary>Binds one level for drawing and gives its size.</summary>
    internal (int Width, int Height) Open(GL gl, int mip = 0)
    {
        var texture = Ready(gl);
        if (frame.Make()) Gpu.Watch(this, frame);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame.Name);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture, mip);
        var (width, height) = (Math.Max(Width >> mip, 1), Math.Max(Height >> mip, 1));
        gl.Viewport(0, 0, (uint)width, (uint)height);
        return (width, height);
    }

    internal unsafe uint Ready(GL gl)
    {
        if (!colour.Make()) return colour.Name;
        Gpu.Watch(this, colour);
        gl.BindTexture(TextureTarget.Texture2D, colour.Name);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba16f, (uint)Width, (uint)Height, 0, PixelFormat.Rgba, PixelType.Float, null);
        if (Mips) gl.GenerateMipmap(TextureTarget.Texture2D);
        Filter(gl, TextureTarget.Texture2D, Mips, Smooth, Wrap.Clamp);
        return colour.Name;
    }

    internal override void Bind(GL gl, int unit)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(TextureTarget.Texture2D, Ready(gl));
    }

    protected override void OnDestroyed() => Gpu.SweepAllSoon();
}
