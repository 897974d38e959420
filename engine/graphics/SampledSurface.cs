/*
 * Keeps a framebuffer with multisampled colour and depth renderbuffers, which are drawn into but
 * not read as textures. Bind makes or reuses them and directs drawing there; Resolve then copies
 * the result into an ordinary Surface. Bind must come first, since Resolve takes its size and
 * source from it.
 */
using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>Light and depth with several samples a pixel, to be drawn into and then averaged.</summary>
sealed class SampledSurface
{
    uint frame, colour, depth;
    int generation, width, height, samples;

    public void Bind(GL gl, int toWidth, int toHeight, int toSamples)
    {
        if (generation != Gpu.Generation || width != toWidth || height != toHeight || samples != toSamples)
        {
            // Runs before the fields change, because Free passes on the generation in which the
            // old names were made.
            Free();
            (generation, width, height, samples) = (Gpu.Generation, toWidth, toHeight, toSamples);
            frame = Gpu.Make(Gpu.Thing.Framebuffer);
            // Buffer attaches to whichever framebuffer is bound, so this one has to be bound
            // first.
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
            colour = Buffer(InternalFormat.Rgba16f, FramebufferAttachment.ColorAttachment0);
            depth = Buffer(InternalFormat.DepthComponent24, FramebufferAttachment.DepthAttachment);
        }
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.Viewport(0, 0, (uint)width, (uint)height);

        uint Buffer(InternalFormat format, FramebufferAttachment place)
        {
            var name = Gpu.Make(Gpu.Thing.Renderbuffer);
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, name);
            gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)samples, format, (uint)width, (uint)height);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, name);
            return name;
        }
    }

    /// <summary>Averages into a surface of the same size, which is bound afterwards.</summary>
    public void Resolve(GL gl, Surface into, DepthMap depths)
    {
        into.Bind(gl, width, height, depths);
        // Surface.Bind has bound the target for reading and drawing; redirecting the reading alone
        // makes the copy run from the samples into it.
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, frame);
        // Copying depth requires Nearest, and resolving samples requires equal sizes and matching
        // depth formats.
        gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit, BlitFramebufferFilter.Nearest);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, into.Frame);
    }

    public void Free()
    {
        Gpu.Free(Gpu.Thing.Framebuffer, ref frame, generation);
        Gpu.Free(Gpu.Thing.Renderbuffer, ref colour, generation);
        Gpu.Free(Gpu.Thing.Renderbuffer, ref depth, generation);
        generation = 0;
    }
}
