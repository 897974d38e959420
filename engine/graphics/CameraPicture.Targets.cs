using Silk.NET.OpenGL;

namespace Toybox;

// Drawing into the targets of a render feature.
public sealed partial class CameraPicture
{
    /// <summary>Draws a material over a whole target. Its shader can read the depths as "sceneDepth".</summary>
    public void Draw(Material material, RenderTarget into)
    {
        into.Open(gl);
        FullScreen.Draw(gl, material, 0, Surfaces.Depth);
    }

    /// <summary>Copies the present picture, scaled to fit.</summary>
    public void CopyTo(RenderTarget target)
    {
        ApplyOcclusion();
        target.CopyFrom(gl, (lit ? Surfaces.Light : Surfaces.Shown).Frame, width, height);
    }

    /// <summary>
    /// Draws the opaque surfaces again into a G-buffer: four targets of the picture's size. Pixels without a surface keep their
    /// values.
    /// </summary>
    /// <param name="targets">The light; the tint of reflections; normal and smoothness; the strength of reflections, in red.</param>
    public void DrawGBuffer(ReadOnlySpan<RenderTarget> targets)
    {
        Span<DrawBufferMode> buffers = stackalloc DrawBufferMode[targets.Length];
        targets[0].Open(gl);
        for (var i = 0; i < targets.Length; i++) buffers[i] = DrawBufferMode.ColorAttachment0 + i;
        for (var i = 1; i < targets.Length; i++) Attach(FramebufferAttachment.ColorAttachment0 + i, targets[i].Ready(gl));
        Attach(FramebufferAttachment.DepthAttachment, Surfaces.Depth.Name);
        gl.DrawBuffers(buffers);
        Painter.DrawGBuffer(gl, Camera);
        gl.DrawBuffer(DrawBufferMode.ColorAttachment0);
        for (var i = 1; i < targets.Length; i++) Attach(FramebufferAttachment.ColorAttachment0 + i, 0);
        Attach(FramebufferAttachment.DepthAttachment, 0);
    }

    void Attach(FramebufferAttachment place, uint texture) =>
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, place, TextureTarget.Texture2D, texture, 0);
}
