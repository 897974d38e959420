/*
 * Holds a multisampled framebuffer whose colour and depth lie in renderbuffers. Bind makes or
 * reuses them for drawing, and Resolve then copies the result into a surface with ordinary
 * textures. Resolve takes its size from the last Bind, so that has to come first.
 */
using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>Colour and depth with several samples a pixel (multisampling), which are averaged after drawing.</summary>
sealed class SampledSurface
{
    readonly GpuName frame = new(GpuKind.Framebuffer), colour = new(GpuKind.Renderbuffer), depth = new(GpuKind.Renderbuffer);
    int width, height, samples;
    InternalFormat format;

    public void Bind(GL gl, int toWidth, int toHeight, int toSamples, InternalFormat toFormat)
    {
        // Storage is made only together with a new frame, so one changed value, such as 4 samples
        // becoming 8, drops all three objects.
        if (width != toWidth || height != toHeight || samples != toSamples || format != toFormat) Free();
        var fresh = frame.Make();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame.Name);
        if (fresh)
        {
            // Attach reads these fields, so they are set before it runs.
            width = toWidth;
            height = toHeight;
            samples = toSamples;
            format = toFormat;
            Attach(colour, format, FramebufferAttachment.ColorAttachment0);
            // The same format as in DepthMap, since a depth blit needs equal formats on both
            // sides.
            Attach(depth, InternalFormat.DepthComponent24, FramebufferAttachment.DepthAttachment);
        }
        gl.Viewport(0, 0, (uint)width, (uint)height);

        void Attach(GpuName buffer, InternalFormat kind, FramebufferAttachment place)
        {
            buffer.Make();
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer.Name);
            gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)samples, kind, (uint)width, (uint)height);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer.Name);
        }
    }

    /// <summary>Averages the samples into a surface of the same size, which is bound afterwards.</summary>
    public void Resolve(GL gl, Surface into, DepthMap depths)
    {
        into.Bind(gl, width, height, depths);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, frame.Name);
        // OpenGL demands equal rectangles for a multisampled source, and Nearest whenever depth is
        // copied.
        gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit, BlitFramebufferFilter.Nearest);
        // Reading still points at the multisampled frame; this turns it back to the target too.
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, into.Frame);
    }

    /// <summary>
    /// The size fields stay, yet the next Bind rebuilds the storage, because Make reports a new
    /// frame.
    /// </summary>
    public void Free()
    {
        frame.Free();
        colour.Free();
        depth.Free();
    }
}
