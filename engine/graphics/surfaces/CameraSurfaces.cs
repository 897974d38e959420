using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>The surfaces into which a camera draws.</summary>
sealed class CameraSurfaces : IGpuOwned
{
    /// <summary>Linear light, before tone mapping; the spare surface is for steps that read the picture while they replace it.</summary>
    public Surface Light = new(InternalFormat.Rgba16f), SpareLight = new(InternalFormat.Rgba16f);

    /// <summary>The surface with several samples a pixel, which is averaged into the light.</summary>
    public readonly SampledSurface Samples = new();

    public readonly DepthMap Depth = new(compare: false);

    /// <summary>A copy of the depths for transparent surfaces, which cannot read those that they are tested against.</summary>
    readonly DepthMap opaqueDepth = new(compare: false);

    /// <summary>The finished picture, with a spare surface for steps that read it while they replace it.</summary>
    public Surface Shown = new(InternalFormat.Rgba8), Spare = new(InternalFormat.Rgba8);

    /// <summary>The ambient occlusion, at half the size.</summary>
    public readonly Surface Occlusion = new(InternalFormat.RG16f);

    /// <summary>The blurred pictures: for the distance, for the bloom of bright things, for the game behind menus.</summary>
    public readonly BlurChain Far = new(InternalFormat.Rgba16f), Glow = new(InternalFormat.Rgba16f), Behind = new(InternalFormat.Rgba8);

    public readonly AntialiasingPasses Outlines = new();

    public void Swap(bool light)
    {
        if (light) (Light, SpareLight) = (SpareLight, Light);
        else (Shown, Spare) = (Spare, Shown);
    }

    /// <summary>Copies light and depths at this point, for surfaces that read them as "source" and "sceneDepth".</summary>
    public void KeepOpaque(GL gl, int width, int height)
    {
        Light.Bind(gl, width, height, Depth);
        SpareLight.Bind(gl, width, height, opaqueDepth);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, Light.Frame);
        DrawState.Set(gl, 1, 0, true, 2);
        const ClearBufferMask both = ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit;
        gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, both, BlitFramebufferFilter.Nearest);
        FullScreen.Read(gl, TextureUnit.Texture3, opaqueDepth.Name);
        FullScreen.Read(gl, TextureUnit.Texture4, SpareLight.Colour);
    }

    /// <summary>Enlarges the picture and the depths of smaller surfaces into these.</summary>
    public void Enlarge(GL gl, CameraSurfaces smaller, int fromWidth, int fromHeight, int width, int height)
    {
        smaller.Shown.Bind(gl, fromWidth, fromHeight, smaller.Depth);
        Shown.Bind(gl, width, height, Depth);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, smaller.Shown.Frame);
        DrawState.Set(gl, 1, 0, true, 2);
        Copy(ClearBufferMask.DepthBufferBit, BlitFramebufferFilter.Nearest);
        if (PictureSettings.Upscaling == Upscaling.Smooth)
        {
            Copy(ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Linear);
            return;
        }
        Shown.Bind(gl, width, height, null);
        FullScreen.Draw(gl, FullScreen.Of("Sharpen"), smaller.Shown.Colour);

        void Copy(ClearBufferMask what, BlitFramebufferFilter filter) =>
            gl.BlitFramebuffer(0, 0, fromWidth, fromHeight, 0, 0, width, height, what, filter);
    }

    public unsafe Picture? Read(int width, int height)
    {
        if (Gpu.Gl is not { } gl) return null;
        var pixels = new byte[width * height * 4];
        Shown.Bind(gl, width, height, null);
        fixed (byte* first = pixels) gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, first);
        return new Picture(width, height, pixels);
    }

    public void Free()
    {
        Samples.Free();
        Light.Free();
        SpareLight.Free();
        Depth.Free();
        opaqueDepth.Free();
        Shown.Free();
        Spare.Free();
        Occlusion.Free();
        Outlines.Free();
        Far.Free();
        Glow.Free();
        Behind.Free();
    }
}
